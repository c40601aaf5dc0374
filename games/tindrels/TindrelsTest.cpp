/*
 * Plays whole visits through a test host, with taps, drags and the back button, and checks the
 * screens, the stored progress and the events sent. The fixture's helpers build on each other:
 * StartAt stores a progress and starts, Enter opens a device, and Solve follows the board's hints
 * through Trace. Sent and PropertiesAt read the host's messages back. Time passes only when a test
 * plays it, so the order of presses and waits is part of what is tested.
 */
#include "common/widgets/HintPointer.h"
#include "engine/drawing/Camera.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/testing/GameTest.h"
#include "games/tindrels/Games.h"
#include "games/tindrels/NavigationController.h"

using namespace engine;
using namespace tindrels;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct TindrelsVisit : shared::GameTest {
    TindrelsVisit() : GameTest(Games().front()) {}

    // The text in more is pasted in before the closing brace, so it has to begin with a comma.
    void StartAt(int stage, const std::string& more = "") {
        host->SetProgress(R"({ "GameplayTutorialCompleted": true, "CurrentStage": )" + std::to_string(stage) + more + "}");
        host->Start();
        game.Play(3);
    }
    State Screen() const { return game.Find<NavigationController>()->Current(); }
    // The state changes before the doors close, so being in it does not yet mean that the screen
    // is there.
    bool Reach(State state) {
        const bool reached = game.PlayUntil([&] { return Screen() == state; });
        game.Play(1); // the doors
        return reached;
    }
    Object& Slot(int number) const { return At("Map/" + std::to_string(number)); }
    // The camera is moved over the slot first, as a tap outside the screen would miss it. A failed
    // ASSERT leaves this helper, not the test that called it.
    void Enter(int slot) {
        game.Play(3);
        Camera::Main()->object->position.x = Slot(slot).position.x;
        game.Frame();
        game.Tap(Slot(slot));
        ASSERT_TRUE(Reach(State::Game));
    }
    GameController& Level() const { return *game.Find<GameController>(); }
    // The finger stays down.
    void Trace(const NodeSequence& nodes) {
        game.Press(OnScreen(Level().WorldPosition(nodes.front())));
        for (const GridNode node : nodes) game.Move(OnScreen(Level().WorldPosition(node)));
    }
    // By its hints.
    void Solve() {
        // Extends the path so far, one hint at a time, until it ends on the board's end node. The
        // comparison after the release shows that the level took exactly this way.
        const Board& board = Level().GetBoard();
        NodeSequence way = Level().Path();
        while (way.back() != board.end) way.push_back(board.Hint(way).value());
        Trace(way);
        game.Release();
        ASSERT_EQ(Level().Path(), way);
    }
    PlayerProgressData Saved() const { return *FromJsonText<PlayerProgressData>(host->Progress().Compact()); }
    // "PointStart 200", "BadDot 3:1 blocked"
    std::vector<std::string> Sent(const std::set<std::string>& names = {}) const {
        std::vector<std::string> sent;
        for (const Json& message : host->messages) {
            std::string line = message["eventName"].AsText();
            const Result<Json> read = Json::Parse(message["parameters"].AsText());
            const Json parameters = read ? *read : Json();
            // Without names, the events that carry a CheckPoint are listed; with names, just
            // those, whether they carry one or not.
            if (names.empty() ? !parameters.Find("CheckPoint") : !names.contains(line)) continue;
            for (const auto& [name, value] : parameters.Entries()) line += " " + value.Plain();
            sent.push_back(line);
        }
        return sent;
    }
    // As the host knew them when this event came first.
    Json PropertiesAt(const std::string& event) const {
        // Gathers the property messages sent before the event, later values going over earlier
        // ones. An event that never came gives an empty Json, so a comparison with it fails.
        Json known;
        for (const Json& message : host->messages) {
            if (message["eventName"] == event) return known;
            if (message["m"] != "game.bi.set_analytics_properties") continue;
            known.Merge(*Json::Parse(message["data"].AsText()));
        }
        return Json();
    }
};

}

TEST_F(TindrelsVisit, AChildMendsTheWholeTownAndBeginsAgain) {
    host->Start();
    // The slots run on through the stages, and the comics between them play out while the loop
    // waits for the next map.
    for (int slot = 1; slot <= 12; ++slot) {
        SCOPED_TRACE(slot);
        game.Frame();
        ASSERT_TRUE(game.PlayUntil([&] { return game.Find<NavigationController>() && Screen() == State::Map; }));
        Enter(slot);
        // Any of the first four may be a child's first.
        if (slot <= 4) EXPECT_FALSE(Level().GetBoard().TutorialPath().empty());
        Solve();
    }
    ASSERT_TRUE(Reach(State::End));
    // Twelve levels are played, yet a checkpoint comes once: the second PointStart is 900, and
    // later ones carry none.
    EXPECT_THAT(Sent(), ElementsAre("GameStart 100", "PointStart 200", "LevelStart 300", "DotTap 0:0 400", "FirstConnection 500",
                                    "LevelEnd 600", "GameEnd Finished 700", "PointStart 900"));
    EXPECT_EQ(Sent({"CutsceneEnd"}).size(), 4u);
    // Three loops end but two start, because the first map follows no won stage.
    EXPECT_THAT(Sent({"GameLoopStart", "GameLoopEnd", "GameCompleted", "GameError", "BadDot", "DeadEnd"}),
                ElementsAre("GameLoopEnd", "GameLoopStart", "GameLoopEnd", "GameLoopStart", "GameLoopEnd", "GameCompleted"));
    // The whole text is compared, so a renamed, added or reordered member in Describe fails here.
    // Both tutorial flags outlive the new playthrough; the stage and the played levels do not.
    EXPECT_EQ(
        host->Progress().Compact(),
        R"({"firstSession":true,"GameCompletions":1,"LastCompletedLevel":0,"CurrentStage":0,"playedLevels":[],)"
        R"("SuccessLevel":null,"onboardingTutorialPlayed":false,"MapTutorialCompleted":true,"GameplayTutorialCompleted":true})");
    game.Tap(At("Camera/Screens/End/Holder/Restart"));
    EXPECT_TRUE(Reach(State::Cutscene));
}

TEST_F(TindrelsVisit, AMistakeKeepsThePathAndADeadEndClearsIt) {
    StartAt(3);
    Enter(6);
    // 2:1 is no node, so the path keeps its two: the start and 1:1.
    Trace({{0, 1}, {1, 1}, {2, 1}});
    game.Release();
    EXPECT_EQ(Level().Path().size(), 2u);

    // Goes on from 1:1, where the path was left. 3:2 is a dead end, which takes the path back to
    // the start alone, and the finger must be lifted before it can draw again.
    Trace({{1, 1}, {1, 2}, {2, 2}, {3, 2}, {1, 1}}); // the last is not heeded
    game.Release();
    EXPECT_EQ(Level().Path().size(), 1u);
    EXPECT_THAT(Sent({"BadDot", "DeadEnd"}), ElementsAre("BadDot 2:1 notanode", "DeadEnd 3:2"));

    EXPECT_TRUE(game.PlayUntil([&] { return Level().object->FindBelow<shared::Hand>()->Shown(); }, 2));
    Solve();
    game.Play(3);
    EXPECT_EQ(game.Find<HeroViewController>()->object->position, Level().GetBoard().end.Place());
    // Three of the win's four seconds are over. The two played next complete them although the
    // host is paused, since that wait counts real time.
    host->SetPaused(true); // a win does not wait for that
    game.Play(2);
    EXPECT_EQ(Screen(), State::Victory);
}

TEST_F(TindrelsVisit, AMapThatWasFlickedAwayComesBackToADeviceBeforeTheHandPoints) {
    StartAt(1);
    const Ref<shared::Hand> hand = At("Map").FindBelow<shared::Hand>();
    const auto wait = [&] { return game.PlayUntil([&] { return hand->Shown(); }, 20); };
    ASSERT_TRUE(wait());
    // The first round drags from 0.9 of the width to 0.1, the second the other way, so the map is
    // flicked away towards both ends.
    for (const Vector to : {game.screenSize * Vector{0.1f, 0.5f}, game.screenSize * Vector{0.9f, 0.5f}}) {
        for (int flick = 0; flick < 4; ++flick) game.Drag(game.screenSize - to, to, 0.1f);
        ASSERT_TRUE(wait());
        game.Play(1);
        const Ref<Object> pointer = hand->object->FindBelow<common::HintPointer>()->object;
        EXPECT_TRUE(Box({}, game.screenSize).Contains(OnScreen(*pointer)));
    }
}

// The screen is resized with the level already open, so the units must be worked out again for the
// new shape.
TEST_F(TindrelsVisit, ANodeCatchesAFingerThatPassesSomeWayBesideIt) {
    StartAt(3);
    Enter(6);
    game.screenSize = {1024, 768};
    game.Frame();
    const Vector start = OnScreen(Level().WorldPosition({0, 1})), next = OnScreen(Level().WorldPosition({1, 1}));
    // The two nodes lie side by side, so the offset is upright: for nodes 100 pixels apart the
    // finger passes 35 beside them.
    const Vector beside{0, -0.35f * Distance(start, next)};
    game.Press(start + beside);
    game.Move(next + beside);
    EXPECT_EQ(Level().Path().back(), (GridNode{1, 1}));
}

TEST_F(TindrelsVisit, APalmOnTheScreenDoesNotTakeTheWireAway) {
    StartAt(3);
    Enter(6);
    Trace({{0, 1}, {1, 1}});
    // A second finger comes and goes while the first, still down since Trace, holds the wire. The
    // move after it must carry on from 1:1.
    game.Press(game.screenSize * 0.9f, 1);
    game.Release(1);
    game.Move(OnScreen(Level().WorldPosition({1, 0})));
    EXPECT_EQ(Level().Path().back(), (GridNode{1, 0}));
}

TEST_F(TindrelsVisit, ATestersPanelWinsSkipsAndResetsAndStaysOpenMeanwhile) {
    // Has to be set before the start, since the buttons are added only for a record with dev.
    host->record.Set("dev", true);
    StartAt(1);
    const auto press = [&](const std::string& button) {
        game.Tap(At("QAButtons(Clone)/" + button));
        game.Play(3);
    };
    Enter(1);
    press("QA");
    press("Panel/Row/Finish level");
    // The win is stored while its show is still running.
    EXPECT_THAT(Saved().PlayedLevels, ElementsAre("1"));
    press("Panel/Row/Next");
    EXPECT_EQ(Saved().CurrentStage, 2);
    // Next loaded the scene anew, so this asks a new controller. The buttons pressed from here on
    // are reached without opening the panel again.
    EXPECT_EQ(Screen(), State::Cutscene);
    press("Panel/Row/Reset");
    EXPECT_THAT(Saved().PlayedLevels, IsEmpty());
    press("QA");
}

TEST_F(TindrelsVisit, AWinCountsOnceAndForItsOwnDeviceHoweverItIsHurried) {
    StartAt(1);
    game.Tap(Slot(1));
    // Comes right after the first tap and must not change the device: the win below is stored for
    // level 1.
    game.Tap(Slot(2));
    PressBack(); // the doors are moving
    ASSERT_TRUE(Reach(State::Game));
    Solve();
    EXPECT_THAT(Saved().PlayedLevels, ElementsAre("1"));
    game.Play(1);
    // One second into the four of the win's show, back goes straight on to the victory screen.
    PressBack();
    EXPECT_EQ(Screen(), State::Victory);
    game.Play(1);
    PressBack();
    ASSERT_TRUE(Reach(State::Map));
    game.Tap(Slot(1)); // mended, and about to go
    EXPECT_EQ(Screen(), State::Map);

    game.Tap(Slot(2));
    game.Play(6);
    EXPECT_EQ(Screen(), State::Game);
    PressBack();
    ASSERT_TRUE(Reach(State::Map));
    // Back in a level led to the map; on the map it leaves the game. Level 2 was entered but not
    // won, so it is neither stored nor given a GameEnd.
    PressBack();
    EXPECT_THAT(Saved().PlayedLevels, ElementsAre("1"));
    EXPECT_THAT(Sent({"GameEnd", "ExitToGameMetaScreen", "Exit"}),
                ElementsAre("GameEnd Finished 700", "ExitToGameMetaScreen", "Exit"));

    ComeAgain();
    host->Start();
    game.Play(3);
    // In the next visit the mended device is gone from its slot and the one that was left is still
    // there.
    EXPECT_FALSE(Slot(1).Get<MapItemView>().device);
    EXPECT_TRUE(Slot(2).Get<MapItemView>().device);
}

TEST_F(TindrelsVisit, EveryEventTellsWhereTheChildIsAndForHowLong) {
    StartAt(3, R"(, "firstSession": false)");
    Enter(6);
    // Together 5.7 seconds, which are reported as 6.
    game.Play(5.2f); // and the half second that the doors took to open
    PressBack();
    EXPECT_EQ(PropertiesAt("ExitToGameMetaScreen").Compact(),
              R"({"GamePlayTime":6,"TotalGamePlayTime":6,"Screen":"Game","PointID":6,"LevelID":6,"LevelStatus":"NotFinished",)"
              R"("GameLoopStatus":null,"GameLoopID":2,"GameCompletions":0,"LaunchedFrom":"catalog","FirstSession":false})");
    ASSERT_TRUE(Reach(State::Map));
    Enter(5);
    Solve();
    // The second level counts from its own start, without the six seconds of the one left before.
    EXPECT_EQ(PropertiesAt("LevelEnd")["GamePlayTime"], 0);
    ASSERT_TRUE(Reach(State::Victory));
    EXPECT_EQ(PropertiesAt("GameEnd")["LevelStatus"], "Finished");
}

TEST_F(TindrelsVisit, ASkippedComicPassesOneStageOnly) {
    // Back is pressed near the beginning, after a sound from the middle of the comic, and after
    // its end was reported but before the screen changed. The last is where a stage could be
    // passed twice.
    const std::function<bool()> moments[] = {[] { return true; }, [&] { return TimesPlayed("trouble_2") > 0; },
                                             [&] { return !Sent({"CutsceneEnd"}).empty(); }};
    for (const auto& moment : moments) {
        // Progress is emptied for each moment, or the later rounds would start beyond the first
        // comic.
        host->SetProgress("{}");
        host->Start();
        game.Play(0.2f);
        ASSERT_TRUE(game.PlayUntil(moment));
        PressBack();
        game.Play(15);
        EXPECT_EQ(Screen(), State::Map);
        EXPECT_EQ(Saved().CurrentStage, 1);
        EXPECT_THAT(Sent({"CutsceneSkip"}), testing::SizeIs(1));
        ComeAgain();
    }
}

TEST_F(TindrelsVisit, StoredProgressThatFitsNoStageIsPassedOver) {
    // With its four levels already played, stage 1 has no device left to choose. The map refuses
    // it, an error is reported and stage 2 follows.
    StartAt(1, R"(, "playedLevels": ["1", "2", "3", "4"])");
    EXPECT_THAT(Sent({"GameError", "CutsceneStart"}), ElementsAre("GameError", "CutsceneStart"));
    EXPECT_EQ(Saved().CurrentStage, 2);
    ComeAgain();
    // Lies beyond the list, so the game starts over at stage 0 and counts one completion.
    StartAt(99);
    EXPECT_EQ(Screen(), State::Cutscene);
    EXPECT_EQ(Saved().GameCompletions, 1);
}

TEST_F(TindrelsVisit, StagesWithNothingToPlayAreTriedOnceEach) {
    StartAt(0);
    const Ref<NavigationController> navigation = game.Find<NavigationController>();
    PlayerProgress progress;
    progress.InjectClient(nullptr);
    navigation->object->Destroy();
    const Ref<NavigationController> other = host->scope->AddScene("Tindrels_MainScene")->Find<NavigationController>();
    // A map without objects and a type that Run does not know: both come out invalid, each in its
    // own way.
    other->Initialize(progress, {.Stages = {{.Type = "map"}, {.Type = "quiz"}}});
    const Task<> run = other->Run();
    game.Frame();
    // One error for each stage, after which Run waits for back instead of trying them again.
    EXPECT_THAT(Sent({"GameError"}), testing::SizeIs(2));
}

TEST_F(TindrelsVisit, ADragThatBeginsOnADeviceMovesTheMapWhichGlidesOn) {
    StartAt(3);
    const Object& camera = *Camera::Main()->object;
    const Vector from = OnScreen(Slot(5));
    // The finger goes left, so the camera goes right and passes the device by more than a unit.
    game.Drag(from, from - Vector{200, 0});
    const float letGoAt = camera.position.x;
    EXPECT_GT(letGoAt, Slot(5).position.x + 1);
    game.Play(0.5f);
    // No finger is down any more, so this further unit comes from the glide. The missing
    // PointStart shows that the drag was not taken for a tap.
    EXPECT_GT(camera.position.x, letGoAt + 1);
    EXPECT_THAT(Sent({"PointStart"}), IsEmpty());
}
