#include "devserver/DevServer.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"
#include "games/mirror/Games.h"
#include "games/mirror/level/Dodge.h"
#include "games/mirror/level/Spider.h"
#include "games/mirror/level/Sponge.h"
#include "games/mirror/map/LevelPoint.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/testing/GameTest.h"

using namespace engine;
using namespace mirror;
using testing::ElementsAre;

namespace {

// The last two are indices of levels and not numbers of spiders: level 2 must have a spider, and
// level 4 two of them.
constexpr int levelCount = 12, oneSpider = 2, twoSpiders = 4;

// The steps that the tests share. An ASSERT that fails in one of these helpers ends only the
// helper, and the test goes on after it.
struct MirrorVisit : shared::GameTest {
    MirrorVisit() : GameTest(Games().front()) {}

    // At level 0 nothing is stored, so the host begins without any progress, as for a new child.
    void StartAt(int level) {
        if (level > 0) host->SetProgress(Json(Json::Members{{"CurrentLevelIndex", level}, {"RunCount", 1}}).Compact());
        host->Start();
        AwaitMap();
    }
    void AwaitMap() {
        ASSERT_TRUE(game.PlayUntil([&] { return bool(game.Find<LevelPoint>()); }, 20));
        game.Play(1);
    }
    Object& Point(int level) { return At("Strip/Content/Level" + std::to_string(level)); }
    // Done as soon as the level's sponge exists, which is before its content has come. Tests of
    // slow or failing downloads therefore use this and not Enter.
    void Open(int level) {
        game.Tap(Point(level));
        ASSERT_TRUE(game.PlayUntil([&] { return bool(game.Find<Sponge>()); }, 2));
    }
    // Goes on until the child can wipe. The sound is counted from before the tap, or a second
    // visit to a level would be satisfied by the sound of the first. After it come 0.5 seconds of
    // zoom and up to 2.2 of descending spiders, well within the 5.
    void Enter(int level) {
        const int before = TimesPlayed("levelStart");
        Open(level);
        ASSERT_TRUE(game.WaitUntil([&] { return TimesPlayed("levelStart") > before; }));
        ASSERT_TRUE(game.PlayUntil([&] { return Playing(); }, 5));
    }
    // The map has no sponge, so that is asked first. In a level the sponge runs from StartGame
    // until the win.
    bool Playing() { return game.Find<Sponge>() && game.Find<Sponge>()->Running(); }
    // To and fro, row by row, with no eye for spiders.
    void WipeUntilWon() {
        // Five rows, at y = 3.2, 1.6, 0, -1.6 and -3.2, are gone over up to 16 times, because
        // spiders may throw dust on what was clean. Five is odd, so a row is wiped the other way
        // on the next round. The limit makes a level that can't be won fail and not hang.
        for (int row = 0; row < 80 && Playing(); ++row) {
            const float y = 3.2f - 1.6f * float(row % 5), x = row % 2 ? 5.6f : -5.6f;
            game.Drag(OnScreen({x, y}), OnScreen({-x, y}), 1);
        }
        ASSERT_FALSE(Playing());
    }
    shared::Terrain& Dust() { return *game.Find<shared::Terrain>(); }
    // The same share that MainGameManager holds against MinCleanArea.
    float Cleaned() { return 1 - Dust().SolidShare(); }
    // Counts requests, failed ones too, so it shows whether something was fetched again.
    int Asked(const std::string& folder) { return host->Content().Count("/main-cdn/mirror/" + folder + "/*"); }
};

// The parameter is the index of the level.
struct MirrorLevel : MirrorVisit, testing::WithParamInterface<int> {};

}

TEST_F(MirrorVisit, TheFirstMirrorIsWipedSavedAndTheNextOneOpens) {
    StartAt(0);
    EXPECT_EQ(host->Count("game.bi.migrate_progress"), 1);
    // The host had nothing stored, so this is what the game itself wrote at its start, with the
    // first run already counted.
    EXPECT_EQ(host->Progress(), *Json::Parse(R"({"Version": null, "CurrentLevelIndex": 0, "RunCount": 1})"));
    // Level 1 is still locked: the tap makes a sound and opens nothing.
    game.Tap(Point(1));
    EXPECT_EQ(TimesPlayed("lockedLevelClick"), 1);
    Enter(0);
    EXPECT_TRUE(game.Find<shared::Hand>()->Shown());
    // One stroke over the whole width takes a quarter of the dust away.
    game.Drag(OnScreen({-8, 0}), OnScreen({8, 0}));
    EXPECT_NEAR(Cleaned(), 2.f / 8, 0.005f);
    WipeUntilWon();
    EXPECT_EQ(host->Progress()["CurrentLevelIndex"], 1);
    // The sound belongs to the map's return, and must not come with the win.
    EXPECT_EQ(TimesPlayed("finalIntro"), 0);
    AwaitMap();
    EXPECT_EQ(TimesPlayed("finalIntro"), 1);
    // The list is matched whole and in order, so an event too many fails as well. The map is shown
    // before and after the level, hence the same event at both ends.
    EXPECT_THAT(host->Events(), ElementsAre("GameMetaScreenStart", "GameStart", "Achieved 200", "Achieved 300", "Achieved 400",
                                            "GameEnd", "Victory", "GameMetaScreenStart"));
    EXPECT_EQ(Point(1).Get<LevelPoint>().status, shared::LevelStatus::Current);

    // A replay: level 0 is no longer the current one, which is 1, so the win adds nothing.
    Enter(0);
    WipeUntilWon();
    AwaitMap();
    EXPECT_EQ(host->Progress()["CurrentLevelIndex"], 1);
    PressBack();
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.show_recommend_without_catalog_btn"));
}

TEST_P(MirrorLevel, HasItsContentAndIsWonByPlainWiping) {
    const int level = GetParam();
    // Odd levels take the Russian voice and even ones the English, so both kinds of address are
    // used.
    host->record.Set("language", level % 2 ? "rus" : "eng");
    // Levels 3, 6 and 9 are played on a 4:3 screen, the others on 16:9.
    game.screenSize = level % 3 ? Vector{1280, 720} : Vector{1024, 768};
    StartAt(level);
    ASSERT_EQ(std::ssize(game.FindAll<LevelPoint>()), levelCount);
    EXPECT_TRUE(Point(level).Get<LevelPoint>().painting);
    Enter(level);
    const Ref<Figure> guests = At("Guests").Find<Figure>();
    EXPECT_FALSE(guests->shown);
    WipeUntilWon();
    EXPECT_EQ(host->Progress()["CurrentLevelIndex"], level + 1);
    EXPECT_TRUE(game.PlayUntil([&] { return guests->Playing() == "Joy"; }, 8));
    const Vector photo = At("Photo").Get<SpriteRenderer>().size;
    // The list holds copies, so setting the screen's size inside the loop doesn't change what it
    // goes through.
    for (const Vector size : {game.screenSize, Vector{1024, 768}, Vector{1680, 720}}) {
        game.screenSize = size;
        game.Play(0.1f);
        // What is seen less the picture, for width and height. A smaller value below 0 would mean
        // that the picture is cut off, and one above 0 that it could be larger.
        const Vector beyond = Camera::Main()->WorldBounds().Size() - photo;
        EXPECT_NEAR(std::min(beyond.x, beyond.y), 0, 0.01f) << "the whole picture is seen, and no corner beyond it";
    }
    // After the last level the game leaves by itself, with no press on back.
    if (level == levelCount - 1) EXPECT_TRUE(game.PlayUntil([&] { return Left(); }, 20));
}
// The end of the range is left out, so this runs levels 1 to 11; level 0 has its own test above.
INSTANTIATE_TEST_SUITE_P(All, MirrorLevel, testing::Range(1, levelCount));

TEST_F(MirrorVisit, AFailedDownloadKeepsWhatCameAndLeavingDuringOneIsHarmless) {
    // Only the first request fails. Caps are third in the order of GetContent, so both pictures
    // are there by then and the voice hasn't been asked for.
    host->Content().Misbehave("/main-cdn/mirror/caps/*", {.status = 503, .times = 1});
    StartAt(0);
    Open(0);
    ASSERT_TRUE(game.WaitUntil([&] { return host->Count("game.bi.show_connection_error_popup") == 1; }));
    AwaitMap();

    // Now the last of the four downloads hangs, which holds the level in the middle of loading.
    host->Content().Misbehave("/main-cdn/mirror/voice/*", {.never = true});
    Open(0);
    ASSERT_TRUE(game.WaitUntil([&] { return Asked("voice") == 1; }));
    // Both pictures were kept from the first try. The cap was asked for twice, once in vain.
    EXPECT_THAT((std::vector{Asked("paintings"), Asked("blurry"), Asked("caps")}), ElementsAre(1, 1, 2));
    PressBack();
    AwaitMap();
    host->Content().Behave();
    Enter(0);
    // Still the one from the failed cap: going back during a download doesn't count as an error.
    EXPECT_EQ(host->Count("game.bi.show_connection_error_popup"), 1);
    // The opening that was left must not start its level later on.
    EXPECT_EQ(TimesPlayed("levelStart"), 1);
}

TEST_F(MirrorVisit, ADoubleTapOnBackLeavesOnlyTheLevel) {
    StartAt(0);
    Enter(0);
    game.Tap(*Back());
    // Short enough for the second tap to fall into the way back to the map, where it must not
    // leave the game.
    game.Play(0.15f);
    game.Tap(*Back());
    game.Play(1);
    EXPECT_FALSE(Left());
    EXPECT_THAT(host->Events(), ElementsAre("GameMetaScreenStart", "GameStart", "ExitToGameMetaScreen", "GameMetaScreenStart"));
    PressBack();
    EXPECT_TRUE(Left());
}

// Unlike a failure on level 0, which leads back to the map, one on the last level ends the visit,
// and the progress stays at 11.
TEST_F(MirrorVisit, WithoutItsContentTheLastLevelLeavesTheGameUnwon) {
    host->Content().Misbehave("/main-cdn/mirror/*", {.status = 503});
    StartAt(levelCount - 1);
    game.Tap(Point(levelCount - 1));
    game.Play(1.1f);
    ASSERT_TRUE(game.WaitUntil([&] { return Left(); }));
    EXPECT_EQ(host->Count("game.bi.show_connection_error_popup"), 1);
    EXPECT_EQ(host->Progress()["CurrentLevelIndex"], levelCount - 1);
}

TEST_F(MirrorVisit, ASpiderHoldsTheSpongeOffAndThrowsItsDustBack) {
    StartAt(oneSpider);
    Enter(oneSpider);
    Spider& spider = *game.Find<Spider>();
    Sponge& sponge = *game.Find<Sponge>();

    // Beside it, on the line from the middle through the finger.
    spider.object->position = {4, 0};
    // The finger is 2.5 from the spider, which is far enough to wipe without startling it.
    game.Press(OnScreen({1.5f, 0}));
    EXPECT_TRUE(sponge.Wiping());
    EXPECT_EQ(spider.GetState(), Spider::State::Moving);

    // Into it; the finger stays down, and goes on elsewhere.
    game.Move(OnScreen(spider.object->position - Vector{1.2f, 0}));
    EXPECT_FALSE(sponge.Wiping());
    const float before = Cleaned();
    game.Move(OnScreen({-4, 0}));
    // Longer than the 0.2 seconds between the fright and the dust. The finger has moved on, but
    // the sponge is still held off and cleans nothing there.
    game.Play(0.25f);
    EXPECT_LT(Cleaned(), before);
    // 0.4 seconds in all: the sponge is back under a finger that was never lifted.
    game.Play(0.15f);
    EXPECT_TRUE(sponge.Wiping());
    game.Release();

    // On it; the finger is lifted before the sponge may come back.
    const float untouched = Cleaned();
    game.Tap(OnScreen(*spider.object));
    // Longer than the 0.4 seconds above, yet the sponge stays away, since no finger is down.
    game.Play(0.5f);
    EXPECT_FALSE(sponge.Wiping());
    EXPECT_LE(Cleaned(), untouched);
    EXPECT_EQ(host->properties["SpiderAct"], "2");

    // This spot was wiped above, so the press itself cleans next to nothing. What counts is the
    // move, which must not wipe while the host is paused.
    game.Press(OnScreen({-4, 0}));
    host->SetPaused(true);
    game.Move(OnScreen({-4, 3}));
    EXPECT_LE(Cleaned(), untouched + 1e-4f);
    game.Release();
    host->SetPaused(false);
    PressBack();
    // Leaving the level disables EnemiesManager, which must end the running sound.
    EXPECT_FALSE(shared::Sounds::Of(*host->scope).IsPlaying("spiderRun"));
}

TEST_F(MirrorVisit, SpidersKeepToTheDustAndLeaveWhenTheyCollideOrRunOutOfRoom) {
    StartAt(twoSpiders);
    Enter(twoSpiders);
    std::vector<Ref<Spider>> spiders = game.FindAll<Spider>();
    // On the same spot the two collide as soon as the spiders are stepped.
    spiders.at(1)->object->position = spiders[0]->object->position;
    game.Play(20);
    EXPECT_EQ(host->properties["SpidersCollide"], "1");
    std::erase_if(spiders, [](const Ref<Spider>& spider) { return !spider->OnTheGlass(); });
    ASSERT_EQ(spiders.size(), 1u);

    const Vector at = spiders[0]->object->position;
    // Leaves an island of dust of diameter 2 in a bare ring, too small for the spider to stay.
    Dust().ExecuteClip(shared::ClipShape{}.At(at, 6), shared::ClipType::Sub);
    Dust().ExecuteClip(shared::ClipShape{}.At(at, 2), shared::ClipType::Add);
    game.Play(1);
    EXPECT_EQ(spiders[0]->GetState(), Spider::State::Gone);
    // The one time is from the collision. ForceDie plays this sound and Die doesn't, so a second
    // would mean that the dust vanished under the spider.
    EXPECT_EQ(TimesPlayed("disgruntledSpider"), 1); // it left of its own accord
}

TEST(MirrorDodge, ASpiderNeverTurnsIntoTheWayOfOneThatRunsBesideIt) {
    // At a meeting angle of 10 degrees a candidate needs more than 45 from the other's way; in
    // steps of ten the nearest is 50.
    for (const Vector direction : DodgeDirections(Vector::Towards(10), {1, 0})) EXPECT_GT(std::abs(direction.Angle()), 44.9f);
    const std::vector<Vector> left = DodgeDirections(Vector::Towards(175), {1, 0});
    ASSERT_FALSE(left.empty());
    // Coming from just above the other's line it may only turn below it, and the next check is the
    // mirror image.
    for (const Vector direction : left) EXPECT_LT(direction.y, 0.01f);
    for (const Vector direction : DodgeDirections(Vector::Towards(-175), {1, 0})) EXPECT_GT(direction.y, -0.01f);
}
