/*
 * Plays visits to the cats against a test host, with real drags and taps on the screen. The
 * fixture chooses a variant in the record, starts from a given saved progress, feeds the cats and
 * waits for the next level; the tests then look at the states of the cats, the events, the
 * progress and the sounds. Two tests bring a configuration of their own, which must be in the
 * search path before Start, and two others load the configuration directly to compare the game
 * with it.
 */
#include "devserver/DevServer.h"
#include "engine/base/Strings.h"
#include "engine/sound/Mixer.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "games/cats/Games.h"
#include "games/cats/level/CatsLevel.h"
#include "games/cats/sound/SpeakQueue.h"
#include "games/shared/sound/RemoteSounds.h"
#include "games/shared/testing/Eyes.h"
#include "games/shared/testing/GameTest.h"
#include "kit/InitializeDto.h"

using namespace engine;
using namespace cats;
using State = Monster::State;
using testing::ElementsAre;

namespace {

struct CatsVisit : shared::GameTest {
    CatsVisit() : GameTest(Games().front()) {}

    // Writes the type into the record in the nested form in which LoadConfig looks for it, so it
    // has to be called before the host starts.
    void Choose(const std::string& type) {
        const std::string params = R"([{ "name": "type", "value": { "text": ")" + type + R"(" } }])";
        host->record.Set("webgame", *Json::Parse(R"({ "id": "cats_3", "gameParams": { "params": )" + params + "} }"));
    }
    // The levels are a JSON array with one place for each variant, in the order shapes, numbers,
    // letters: in "[4, 0, 9]" the numbers stand at 0.
    void Start(const std::string& type, const std::string& levels) {
        Choose(type);
        host->SetProgress(R"({ "minigamesProgresses": )" + levels + "}");
        host->Start();
        // AwaitBubbles dereferences the level, so it must exist first.
        ASSERT_TRUE(game.WaitUntil([&] { return bool(Level()); }));
        AwaitBubbles();
    }
    // The bubbles may come later than the level itself. An ASSERT that fails here ends only this
    // helper, not the test that called it.
    void AwaitBubbles() {
        const auto there = [&] { return !Level()->Bubbles().empty(); };
        ASSERT_TRUE(game.PlayUntil(there, 4) || game.WaitUntil(there));
    }
    Ref<CatsLevel> Level() const { return game.Find<CatsLevel>(); }
    Monster& Cat(int place = 0) const { return *Level()->Monsters().at(place); }
    // Compact writes no spaces, so the tests compare with "[4,1,9]".
    std::string Saved() const { return host->Progress()["minigamesProgresses"].Compact(); }

    // Waits until the cat has finished asking and the bubble is free, for only then is a wrong
    // bubble refused.
    void Offer(const Bubble& bubble, Monster& cat) {
        ASSERT_TRUE(game.PlayUntil([&] { return cat.GetState() == State::Idle && !bubble.Locked(); }));
        game.Drag(OnScreen(*bubble.object), OnScreen(cat.View().GetCenterPosition()));
    }
    // The level must have a bubble that the cat does not want, for the result of the search is
    // used unchecked.
    void OfferWrong(Monster& cat) {
        const auto& all = Level()->Bubbles();
        Offer(**std::ranges::find_if(all, [&](auto one) { return !one->Info().Satisfies(cat.BubbleToEat()->Info()); }), cat);
    }
    // Goes over a copy of the list, so a change to the level's own cannot disturb the loop. Three
    // meals are the limit for each cat; one that is deactivated earlier gets no more.
    void FeedAll() {
        for (const Ref<Monster>& cat : std::vector(Level()->Monsters()))
            for (int meals = 0; meals < 3 && !cat->Deactivated(); ++meals) {
                Offer(*cat->BubbleToEat(), *cat);
                // The next turn asks for the cat's new wish, so the meal and the growing have to
                // be over.
                game.PlayUntil([&] { return cat->GetState() != State::Eat && cat->GetState() != State::GrowFat; });
            }
    }
    void AwaitNextLevel() {
        const Ref<CatsLevel> old = Level();
        // The old Ref turns false when its level is destroyed. Without this wait, the bubbles of
        // the level just won would pass for those of the next.
        ASSERT_TRUE(game.PlayUntil([&] { return !old; }));
        AwaitBubbles();
    }
};

struct CatsVariant : testing::WithParamInterface<std::pair<std::string, std::string>>, CatsVisit {};
// Only the letters have levels of their own for each language, so only they are played in both.
INSTANTIATE_TEST_SUITE_P(Cats, CatsVariant,
                         testing::Values(std::pair("shapes", "rus"), std::pair("numbers", "eng"), std::pair("letters", "rus"),
                                         std::pair("letters", "eng")));

}

TEST_F(CatsVisit, TheTutorialFeedsOnceAndTheChildGoesOnFromThere) {
    // The first request outlasts the two seconds that a cat speaks.
    const auto longClip = ReadFile(PackagedRoot() / "games/cats/remote/ambient/ambient_cats_ambient.ogg");
    host->Content().Serve("/sounds-storage/cats/voice/en/cats/want_the_number_1.ogg", *longClip);
    // The capital letter is meant to be accepted, as the variant is found regardless of case.
    Start("Numbers", "[4, 0, 9]");
    game.Tap(*Level()->Bubbles()[0]->object);
    EXPECT_THAT(host->Events(), ElementsAre("GameStart")) << "it is locked until the lesson is over";
    // Nobody has dragged anything yet: the first meal is given by the lesson itself.
    ASSERT_TRUE(game.PlayUntil([&] { return Cat().GetState() == State::Eat; }, 15));
    FeedAll();
    // One more frame, in which the end of the level is stored and reported.
    game.Frame();
    EXPECT_EQ(Saved(), "[4,1,9]") << "saved before the show";
    EXPECT_EQ(host->Events().back(), "GameEnd");
    AwaitNextLevel();
    PressBack();
    // The second level was begun but not won, so its GameStart is followed by Exit, with no
    // GameEnd.
    EXPECT_THAT(host->Events(), ElementsAre("GameStart", "Achieved 1200", "Achieved 1300", "GameEnd", "GameStart", "Exit"));
    // Level 1, the game name "numbers" and 1 step, joined into one text.
    EXPECT_EQ(host->properties["Level"].Plain() + host->properties["GameName"].Plain() + host->properties["Steps"].Plain(),
              "1numbers1");
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.show_recommend_without_catalog_btn"));
}

TEST_F(CatsVisit, TheLessonUnlocksEveryBubble) {
    Choose("shapes");
    const TemporaryFolder own;
    // A single level with two coloured bubbles. Without a MinimumRandomLevel the default 0 holds,
    // which is a valid index in a list of one.
    ASSERT_TRUE(WriteFile(own.Path() / "CatsMinigames/shapes_config.json",
                          R"({ "Levels": [{ "LevelType": "Color", "Bubbles": [{ "ColorId": 1 }, { "ColorId": 2 }] }] })"));
    // Before Start, because the configuration is read only once, at the beginning of the visit.
    host->scope->resources.SearchFirst(own.Path());
    Start("shapes", "[0]");
    // Again no drag: the cat is fed by the lesson, and afterwards the bubble that was not needed
    // must be free too.
    ASSERT_TRUE(game.PlayUntil([&] { return Cat().GetState() == State::GrowFat; }, 20));
    for (const Ref<Bubble>& bubble : Level()->Bubbles()) EXPECT_FALSE(bubble->Locked());
}

TEST_F(CatsVisit, TwoRefusalsBringHelp) {
    Start("shapes", "[1, 0, 0]");
    OfferWrong(Cat());
    EXPECT_EQ(Cat().GetState(), State::RefuseToEat);
    // One refusal is not yet enough for the cloud that shows the wish.
    EXPECT_FALSE(Cat().View().Cloud().Shown());
    OfferWrong(Cat());
    EXPECT_TRUE(Cat().View().Cloud().Shown());
    // Two refusals have been reported as one omission.
    EXPECT_EQ(host->properties["Omissions"].AsInteger(), 1);
    FeedAll();
    game.Frame();
    EXPECT_EQ(Saved(), "[2,0,0]");
}

TEST_F(CatsVisit, ACatEatsARightBallWhileItStillAsksAndAWrongOneIsNoMistakeThen) {
    Start("shapes", "[1, 0, 0]");
    Monster& cat = Cat();
    const auto& all = Level()->Bubbles();
    // Unlike Offer, this does not wait for the cat to be idle, and it drags within 0.1 seconds, so
    // that the bubble arrives while the cat is still asking.
    const auto drag = [&](const Bubble& bubble) {
        ASSERT_TRUE(game.PlayUntil([&] { return !bubble.Locked(); }));
        game.Drag(OnScreen(*bubble.object), OnScreen(cat.View().GetCenterPosition()), 0.1f);
    };
    // Two rounds, because the cat asks again after its first meal and the rule must hold then as
    // well.
    for (const char* wish : {"its first wish", "the next"}) {
        ASSERT_TRUE(game.PlayUntil([&] { return cat.GetState() == State::DeclareRequirement; })) << wish;
        drag(**std::ranges::find_if(all, [&](auto one) { return !one->Info().Satisfies(cat.BubbleToEat()->Info()); }));
        EXPECT_NE(cat.GetState(), State::RefuseToEat) << wish;
        drag(*cat.BubbleToEat());
        EXPECT_EQ(cat.GetState(), State::Eat) << wish;
    }
}

TEST_F(CatsVisit, ATapIsAnsweredAndAnIdleChildIsSpokenTo) {
    host->Content().Misbehave("*", {.status = 503}); // nothing to wait for
    Start("shapes", "[1, 0, 0]");
    // Being idle is not enough: the cat must have spoken too, or its request could still add to
    // the counts below.
    const auto becomesIdle = [&] { return game.PlayUntil([&] { return Cat().GetState() == State::Idle && Cat().HasSpoken(); }); };
    ASSERT_TRUE(becomesIdle());
    const AnimatedAudioClip wanted = Cat().BubbleToEat()->Info().clip;
    // The ids in the configuration may contain "cats/", which is taken out before the clip is
    // looked for among those played.
    const auto heard = [&](const std::string& id) { return TimesPlayed(Replace(id, "cats/", "")); };
    // The cat has asked already, so only the difference made by the tap counts.
    const int asked = heard(wanted.IdCat);
    game.Tap(OnScreen(Cat().View().GetCenterPosition()));
    EXPECT_EQ(heard(wanted.IdCat), asked + 1);
    ASSERT_TRUE(becomesIdle());
    const Vector bubble = OnScreen(*Cat().BubbleToEat()->object);
    // The finger moves 70 away before it lets go, which makes this a drag.
    game.Drag(bubble, bubble + Vector{0, 70});
    EXPECT_EQ(heard(wanted.Id), 0) << "that was no tap";
    game.Play(1);
    game.Tap(bubble);
    EXPECT_EQ(heard(wanted.Id), 1);

    // Either of two phrases may be chosen, so both are counted together.
    const auto idlePhrases = [&] { return TimesPlayed("Downtime_Cats_1") + TimesPlayed("Downtime_Cats_3"); };
    // Silence for 14 seconds and one phrase within the next 2: the phrase comes 14 to 16 seconds
    // after this point.
    game.Play(14);
    EXPECT_EQ(idlePhrases(), 0);
    game.Play(2);
    EXPECT_EQ(idlePhrases(), 1);
}

TEST_F(CatsVisit, WithoutTheListOrWithoutItsClipsTheCatsStillAsk) {
    // First every request fails, the one for the list included, and then only those for the clips.
    for (const std::string dead : {"*", "/sounds-storage/*"}) {
        host->Content().Misbehave(dead, {.status = 503});
        Start("shapes", "[1, 0, 0]");
        const auto hears = [&](std::string clip) { return Contains(Join(game.Get<Mixer>().Sounding(), " "), clip); };
        EXPECT_TRUE(game.PlayUntil([&] { return hears("want_"); })) << dead;
        EXPECT_TRUE(game.WaitUntil([&] { return hears("music_cats_music"); })) << dead;
        EXPECT_EQ(host->Count("game.bi.show_connection_error_popup"), 0) << "nothing is missing";
        // The second case needs a visit that has loaded nothing yet.
        ComeAgain();
    }
}

TEST_P(CatsVariant, EveryLevelCanBeWon) {
    const auto [type, language] = GetParam();
    host->record.Set("language", language);
    Choose(type);
    const auto config = LoadConfig(host->scope->resources, *FromJson<kit::InitializeDto>(host->record), language);
    // The number of the variant is also its place in the saved progress.
    const int count = int(config->minigameData.levels.size()), variant = int(config->minigameData.Name);
    EXPECT_GE(count, 15);

    const TemporaryFolder own; // the same levels, of which good play skips none
    const std::string file = "CatsMinigames/" + type + "_config" + (type == "letters" ? "_" + language : "");
    const std::string levels = host->scope->resources.Text(file).value();
    // With skipping on, good play could move on by more than one level, and the check for exactly
    // one more after each level would fail.
    ASSERT_TRUE(WriteFile(own.Path() / (file + ".json"), Replace(levels, R"("SkipLevels": true)", R"("SkipLevels": false)")));
    host->scope->resources.SearchFirst(own.Path());
    host->Content().Misbehave("*", {.status = 503}); // nothing to wait for
    host->scope->frameRate = 15;
    Start(type, "[0, 0, 0]");
    for (int level = 0; level < count; ++level) {
        FeedAll();
        game.Frame();
        // Checked before the next level comes: after the last one the stored number equals the
        // count, and SetLevel soon replaces it with a random one.
        ASSERT_EQ(host->Progress()["minigamesProgresses"].Items()[variant].AsInteger(), level + 1);
        AwaitNextLevel();
    }
}

TEST_F(CatsVisit, AfterTheLastLevelPlayGoesOnByChanceFromTheMiddle) {
    // 17 is the last index of the letters, so this win leads past the end.
    Start("letters", "[0, 0, 17]");
    game.Tap(At("Buttons/Question"));
    EXPECT_TRUE(Cat().View().Cloud().Shown());
    FeedAll();
    AwaitNextLevel();
    const auto next = host->Progress()["minigamesProgresses"].Items()[2].AsInteger();
    // The number past the end has been replaced by one from 10 to 17, and it was saved.
    EXPECT_TRUE(next >= 10 && next < 18) << next;
}

TEST_F(CatsVisit, SpeakersTakeTurnsAndOneThatIsGoneIsPassedOver) {
    Start("shapes", "[11, 0, 0]");
    shared::RemoteSounds::Of(*Level()).Play(shared::Channel::Voice, "Kotik_41"); // unless a cat is speaking
    std::string spoken;
    for (const std::string name : {"a", "b", "c"}) {
        auto& speaker = Level()->object->Add(name).Add<Slot>();
        // These three enter after the cats, so when any of them gets its turn, the third cat must
        // have begun to speak at least.
        SpeakQueue::Of(speaker).Enter(speaker, [&, name] {
            EXPECT_TRUE(Cat(2).View().Speaking() || Cat(2).HasSpoken());
            spoken += name;
        });
    }
    // Gone while it waits in the queue; its turn must neither come nor hold up "c".
    At("b").Destroy();
    ASSERT_TRUE(game.WaitUntil([&] { return Cat(0).View().Speaking() || Cat(0).HasSpoken(); }));
    game.Play(15);
    // The order of entering is kept, with "b" left out.
    EXPECT_EQ(spoken, "ac");
}

TEST_F(CatsVisit, EveryLevelHasAllItsBubblesAndTheyCanBeHeard) {
    for (const std::string language : {"rus", "eng"})
        for (const char* type : {"shapes", "numbers", "letters"}) {
            Choose(type);
            // Needs no visit: the configuration is read straight from the resources, for both
            // languages and all three variants.
            const auto config = LoadConfig(host->scope->resources, *FromJson<kit::InitializeDto>(host->record), language);
            ASSERT_TRUE(config) << config.Why();
            const std::string listed = *ReadFile(PackagedRoot() / "devserver/hosts/main-cdn/audio" / (language + ".json"));
            // The bubbles are partly drawn by chance, so each level is generated 20 times to meet
            // rare combinations too.
            for (int round = 0; round < 20; ++round)
                for (const CatsMinigameLevelConfig& level : config->minigameData.levels) {
                    const auto bubbles = GenerateBubbles(*config, level);
                    // One bubble for each that the level describes; a missing one could leave a
                    // cat without its meal.
                    ASSERT_EQ(bubbles.size(), level.Bubbles.size()) << type << " " << level.levelIndex;
                    // Only bubbles that stand for a colour are compared, for there the child has
                    // nothing else to go by.
                    std::vector<Color> colors;
                    for (const CatsBubbleInfo& bubble : bubbles)
                        if (bubble.Type == BubbleType::Color) colors.push_back(bubble.Color);
                    shared::ExpectAllToldApart(colors);
                    // Both clips of a bubble must be listed. They are looked for with their
                    // quotes, or a name ending in 1 would also be found within one ending in 10.
                    for (const CatsBubbleInfo& bubble : bubbles)
                        for (const std::string& clip : {bubble.clip.Id, bubble.clip.IdCat})
                            ASSERT_TRUE(Contains(listed, '"' + clip + '"')) << clip;
                }
        }
}
