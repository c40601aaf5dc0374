/*
 * Plays whole visits the way a child would, with touches, drags and the back button, and checks
 * what the host receives: saved progress, reported events and properties, and the way out. Each
 * test prepares the host's record or progress first, then calls Start, because the game reads them
 * as it begins. Time passes when the test plays frames or awaits something, so the waits between
 * touches are part of what is tested. ComeAgain separates visits within a test, while the host's
 * saved progress can carry over.
 */
#include "engine/base/Strings.h"
#include "engine/canvas/Button.h"
#include "games/alphabet/map/StandaloneMapController.h"
#include "games/alphabet/testing/Child.h"

using namespace engine;
using namespace alphabet;
using testing::ElementsAre;

namespace {

const std::string recommend = "game.bi.show_recommend_without_catalog_btn", toMap = "game.bi.exit_in_map_from_game";

// Adds shortcuts for preparing and reading the host to the fixture that acts as the child.
struct AlphabetVisit : Child {
    // Reads what has reached the host and not the game's memory, so an expectation on it also
    // proves that the progress was saved.
    Json Saved(const std::string& counters, const std::string& letter) const { return host->Progress()[counters][letter]; }
    void Develop() { host->record.Set("dev", true); }
    // So many letters are played, and the next one waits at the quiz.
    void SetPlayed(int letters) {
        // Letter ids count from 1 and level indices from 0, so SetPlayed(3) marks "1" to "3" as
        // played and makes index 3, which is letter "4", the furthest. Its stage 4 is the quiz, so
        // CompleteWords alone finishes it. The doubled braces are Format's way of writing a single
        // one.
        Json plays;
        for (int id = 1; id <= letters; ++id) plays.Set(std::to_string(id), 1);
        host->SetProgress(Format(R"({{ "maxLevelIdx": {0}, "lastPlayedLevelIdx": {0}, "symbolPlays": {1}, "symbolReplays": {1},
                                       "symbolProgress": {{ "{2}": 4 }} }})",
                                 letters, plays.Compact(), letters + 1));
    }
    // The message to the map must already be there, as the search result is used unchecked; wait
    // for Left() before asking.
    Json MapSuccess() const {
        return (
            *std::ranges::find_if(host->messages, [](const Json& message) { return message["m"] == Json(toMap); }))["success"];
    }
};

}

TEST_F(AlphabetVisit, TheFirstLetterFromItsLeavesToItsTrophy) {
    Start();
    Await([&] { return game.Find<shared::Hand>()->Shown(); }, 5);
    // Item 1 is still locked, so this tap opens nothing, yet it is reported: it is the first of
    // the two LevelTap events below.
    Touch(Item(1).object->position);
    ChooseOnMap(0);

    RubLeaves();
    // The wrong key on purpose. It is the one miss that Omissions_LeavesKeys counts at the end.
    TouchKey(false);
    game.Play(2);
    TouchKey(true);
    // The saved number names the stage to go on with, so finishing the leaves stores 2 for
    // tracing, then 3 for the doors and 4 for the quiz.
    EXPECT_EQ(Saved("symbolProgress", "1"), 2);
    TraceAll();
    EXPECT_EQ(Saved("symbolProgress", "1"), 3);
    RideWell();
    OpenDoors();
    EXPECT_EQ(Saved("symbolProgress", "1"), 4);
    RideWell();
    CompleteWords();
    // Back to 0, so that the letter's next round begins with the leaves again.
    EXPECT_EQ(Saved("symbolProgress", "1"), 0);
    EXPECT_EQ(Saved("symbolPlays", "1"), 1) << "before the show";
    EXPECT_EQ(host->Progress()["minecartLevelIdx"], 2);
    EXPECT_EQ(host->properties["Count_Stages"], 6);
    EXPECT_EQ(host->properties["Omissions_LeavesKeys"], 1);
    EXPECT_EQ(host->properties["Omissions_Tracing"], 0);

    EXPECT_FALSE(Item(1).locked);
    EXPECT_TRUE(Item(0).played);
    EXPECT_EQ(TimesPlayed("reading_quiz_final_2"), 1);
    EXPECT_EQ(host->Count("game.bi.on_progress_changed"), 1);
    // ElementsAre compares the whole list in order, so a report that is added, repeated or moved
    // in any stage of the letter shows up here.
    EXPECT_THAT(host->Events(),
                ElementsAre("GameMetaScreenStart", "LevelTap", "LevelTap", "GameStart", "Achieved 1100", "Achieved 1200",
                            "Achieved 1300", "Achieved 2100", "Achieved 2200", "Achieved 2300", "Achieved 2400", "Achieved 2500",
                            "Achieved 2600", "Achieved 3100", "Achieved 3200", "Achieved 3300", "Achieved 3400", "Achieved 2600",
                            "Achieved 4100", "Achieved 4200", "Achieved 4300", "GameEnd", "Victory", "GameMetaScreenStart"));

    ChooseOnMap(0);
    EXPECT_EQ(host->properties["LevelMode"], "Additional") << "the small letter comes next, wherever it is tapped";
}

TEST_F(AlphabetVisit, ALetterGoesOnWhereItStoppedAndBackTakesNoStarAway) {
    // Four letters, each stopped at a different stage, so that one loop covers every place to go
    // on from.
    host->SetProgress(R"({ "maxLevelIdx": 3, "symbolProgress": { "1": 1, "2": 2, "3": 3, "4": 4 } })");
    Start();
    const char* phases[] = {"LeavesKeys", "Tracing", "Puzzle", "Quiz"};
    for (int level = 0; level < 4; ++level) {
        game.Play(1);
        ChooseOnMap(level);
        game.Play(0.5f);
        EXPECT_EQ(host->properties["Stage"], phases[level]);
        // Stage 1 counts as a fresh start and reports 0; the others report their own number, for
        // instance 3 for level 2.
        EXPECT_EQ(host->properties["PhaseContinues"], level == 0 ? 0 : level + 1);
        PressBack();
        EXPECT_EQ(host->Events().back(), "ExitToGameMetaScreen");
        EXPECT_EQ(Saved("symbolProgress", std::to_string(level + 1)), level + 1);
        // Stars lag behind the stages: stopping at 1, 2, 3 and 4 gives 0, 0, 1 and 2 stars.
        EXPECT_EQ(Settings().progress->Stars(std::to_string(level + 1)), std::max(0, level - 1));
    }
    Await<MapController>();
    game.Play(1);
    PressBack();
    EXPECT_THAT(host->WaysOut(), ElementsAre(recommend));
}

TEST_F(AlphabetVisit, OnceBothFormsAreWrittenTheChildTapsWhichToPlay) {
    host->SetProgress(
        R"({ "maxLevelIdx": 1, "symbolPlays": { "1": 2 }, "symbolReplays": { "1": 2 }, "symbolSmallplays": { "1": 1 } })");
    Start();
    // Leaving by back finishes nothing, so the second round finds the same choice of forms as the
    // first.
    for (const bool small : {false, true}) {
        const MapItem& item = Item(0);
        game.Play(1);
        Touch(small ? item.smallLetter->object->WorldPosition() : item.object->position);
        Await<LeavesController>();
        EXPECT_EQ(Settings().capitalization, small ? Capitalization::Small : Capitalization::Capital);
        PressBack();
    }
}

TEST_F(AlphabetVisit, ThePagesLastLetterOpensTheChestAndItsPortalTurnsThePage) {
    // Index 4 is the last letter of the first page, and it waits at its quiz. Completing the words
    // is thus enough to open the chest.
    SetPlayed(4);
    Start();
    ChooseOnMap(4);
    CompleteWords();
    MapObject& end = Await<MapController>().object->At("End")->Get<MapObject>();
    EXPECT_EQ(end.Type(), MapObjectType::Chest);
    Touch(Item(0).object->position); // not while it opens
    game.Play(4);
    Touch(end.object->position); // as the view clears, and on
    game.Play(0.7f);
    EXPECT_EQ(end.Type(), MapObjectType::PortalEnd);
    Touch(end.object->position);
    game.Play(1);
    // Index 5 lies on the page the portal leads to. It is open because letter 4 was just finished,
    // while 6 has to wait for 5.
    EXPECT_FALSE(Item(5).locked);
    EXPECT_TRUE(Item(6).locked);
    EXPECT_EQ(end.object->At("Chest")->Get<Figure>().Playing(), "Idle") << "the next page's is still shut";
}

TEST_F(AlphabetVisit, WhoTapsOnWhileThePageComesChoosesNothingThere) {
    // Different rhythms make the taps fall at different moments of the page's arrival; four taps
    // last from 1.2 to 2.8 seconds.
    for (const float pause : {0.3f, 0.5f, 0.7f}) {
        SCOPED_TRACE(pause);
        const auto tapFourTimes = [&](Vector place) {
            for (int taps = 0; taps < 4; ++taps) {
                Touch(place);
                game.Play(pause);
            }
            game.Play(1.2f);
            // A fatal assertion leaves just the lambda, which is why each call is wrapped in
            // ASSERT_NO_FATAL_FAILURE to end the test as well.
            ASSERT_TRUE(game.Find<MapController>()) << "a letter was chosen";
        };
        SetPlayed(13);
        Start();
        ASSERT_NO_FATAL_FAILURE(tapFourTimes(Item(13).object->position));
        // Indices 12 and 13 lie on either side of a page break, so finding one and then the other
        // shows that four taps on a portal turned a single page.
        for (const auto& [portal, letterThere] : {std::pair{"Start", 12}, {"End", 13}}) {
            ASSERT_NO_FATAL_FAILURE(tapFourTimes(game.Find<MapController>()->object->At(portal)->position));
            EXPECT_NO_THROW(Item(letterThere)) << "one page on";
        }
        ComeAgain();
    }
}

// The win is saved before the celebration begins, so back during the show still unlocks index 3.
// Victory belongs to the show and is therefore missing.
TEST_F(AlphabetVisit, LeavingTheShowKeepsTheLetter) {
    SetPlayed(2);
    Start();
    ChooseOnMap(2);
    CompleteWords();
    PressBack();
    EXPECT_FALSE(Item(3).locked);
    EXPECT_EQ(host->Progress()["maxLevelIdx"], 3);
    EXPECT_FALSE(Heard("Victory"));
}

TEST_F(AlphabetVisit, TheVeryLastLetterBloomsTooAndTheMascotHopsOnToIt) {
    // Index 24 is the last but one of 26, so finishing it unlocks the final letter, 25.
    SetPlayed(24);
    Start();
    ChooseOnMap(24);
    CompleteWords();
    Await<MapController>();
    const Vector before = At("Gravik").position;
    game.Play(4);
    EXPECT_GT(Distance(At("Gravik").position, before), 1);
    EXPECT_FALSE(Item(25).locked);
}

TEST_F(AlphabetVisit, TheLastLetterOpensTheTreasureForAllLettersAndTheNextVisitStays) {
    SetPlayed(25);
    Start();
    ChooseOnMap(25);
    CompleteWords();
    EXPECT_TRUE(Item(25).played);
    Await<Parade>();
    game.Play(2.5f);
    Touch({0, 2}); // while letters still fly out
    // The long limit leaves time for the whole alphabet to be called out, letter by letter.
    Await([&] { return TimesPlayed("reading_alphabet_more") == 1; }, 120);
    EXPECT_EQ(TimesPlayed("reading_alphabet_done"), 1);
    EXPECT_EQ(TimesPlayed("m"), 1) << "each letter is called";
    MapObject& chest = Await<MapController>().object->At("End")->Get<MapObject>();
    EXPECT_EQ(chest.Type(), MapObjectType::Treasure);
    Touch(chest.object->position);
    Await<Parade>();
    // That the alphabet was finished is remembered for one visit. On the next one, leaving the
    // last letter leads to the map and not out of the game.
    ComeAgain();
    Start();
    ChooseOnMap(25);
    PressBack();
    Await<MapController>();
    game.Play(2);
    EXPECT_FALSE(Left());
}

TEST_F(AlphabetVisit, QuizDrops) {
    AskForMapLevel(2);
    Start("quiz");
    // Held as Ref and not as plain references, because a stone can vanish during the test: the
    // wrong one is expected to be gone after its miss.
    const Ref<QuizSymbol> right = Stone(true), wrong = Stone(false);
    const Vector origin = right->object->position;
    game.Press(OnScreen(origin));
    game.Move(OnScreen({6, 0}));
    // The pause comes while the stone is held away from its gap. The release that follows must not
    // count as a drop.
    host->SetPaused(true);
    game.Release();
    host->SetPaused(false);
    game.Play(1);
    EXPECT_EQ(host->properties["Omissions_Quiz"], 0) << "a pause took it out of the hand";

    Drop(*right, {0, 2.2f});
    game.Play(1.6f);
    EXPECT_EQ(right->object->position, origin) << "too far from the gap";

    Drop(*wrong);
    Drop(*right);
    EXPECT_EQ(right->object->position, origin) << "the stones rest after a miss";
    game.Play(1.5f);
    EXPECT_FALSE(wrong);

    QuizSymbol& other = Stone(false);
    // A drop 1.2 beside the middle is accepted, while the one 2.2 above it was refused, so the
    // gap's reach lies between the two.
    Drop(*right, {1.2f, 0});
    game.Play(1.6f);
    EXPECT_EQ(right->state, QuizSymbolState::Constant);
    Drag(other.object->position, {});
    // Two misses fit the drop too far away and the wrong stone. The stone moved during the rest
    // and the one after the word was finished add nothing.
    EXPECT_EQ(host->properties["Omissions_Quiz"], 2) << "nobody is told off for a finished word";
}

// The start of the hint's path stands for the place of the row still to be moved, so the test
// follows the row by reading it.
TEST_F(AlphabetVisit, ADoorsRowsLockOnlyWhereTheyRest) {
    AskForMapLevel(2);
    Start("puzzle");
    PuzzlePhase& door = Await<PuzzlePhase>();
    Await([&] { return !door.HintPath().empty(); });
    const Vector band = door.HintPath()[0];
    Drag({band.x, -2}, {0, -2});
    EXPECT_EQ(door.HintPath()[0], band) << "the lower row is fixed";
    // The finger crosses the middle and sinks to the lower row's height. The row must neither lock
    // on the way nor let go, so it ends at x = -2.
    Drag(band, {-2, -2});
    game.Play(1);
    EXPECT_NEAR(door.HintPath().at(0).x, -2, 0.05) << "it only passed the middle, and held on when the finger strayed";
    OpenDoors();
    Await([&] { return Left(); });
    EXPECT_EQ(MapSuccess(), "true");
}

TEST_F(AlphabetVisit, HoweverARowWasPushedTheHintBringsItHomeFromWhereItIsSeen) {
    // The hint's starting point has to stay between these two x positions, where the child can see
    // it and take hold.
    const float mascot = -4.1f, wall = 6.7f;
    // One narrow screen, 4:3, and one wide, 21:9, since the visible width decides where a hint may
    // end.
    for (const Vector screen : {Vector{1024, 768}, Vector{1680, 720}}) {
        game.screenSize = screen;
        AskForMapLevel(2);
        Start("puzzle");
        for (std::size_t opened = 0; opened < GameConfig::doors; ++opened) {
            Await([&] { return !game.Find<PuzzlePhase>()->HintPath().empty(); });
            PuzzlePhase& door = *game.Find<PuzzlePhase>();
            while (!door.Solved()) {
                const float height = door.HintPath()[0].y;
                for (int push = 0; push < 11; ++push) { // once round, and on until it is hidden
                    Drag({-1.5f, height}, {1.5f, height});
                    EXPECT_GT(door.HintPath()[0].x, mascot);
                    EXPECT_LT(door.HintPath()[0].x, wall);
                    EXPECT_TRUE((Box{{}, screen}.Contains(OnScreen(door.HintPath()[1]))));
                }
                // Following the hint once must bring the row home: either the door is solved or
                // the next hint starts at another height.
                Drag(door.HintPath()[0], door.HintPath()[1]);
                game.Play(0.6f);
                ASSERT_TRUE(door.Solved() || door.HintPath()[0].y != height) << "that row is home";
            }
        }
        ComeAgain();
    }
}

TEST_F(AlphabetVisit, TheRowOfLettersLeadsToTracingAndRemembersTheLetter) {
    host->record.Set("language", "rus");
    Start("Tracing");
    // A swipe over most of the width moves the row well away from its first letters, so that the
    // remembered index can be told from the default.
    game.Drag(game.screenSize * Vector{0.9f, 0.5f}, game.screenSize * Vector{0.1f, 0.5f});
    game.Play(3);
    game.Tap(game.screenSize / 2 + Vector{100, 0});
    game.Tap(game.screenSize / 2 - Vector{100, 0});
    TraceAll();
    const int chosen = int(host->Progress()["lastPlayedStandaloneTracingIdx"].AsInteger());
    EXPECT_GT(chosen, 1);
    Await<StandaloneMapController>();
    EXPECT_EQ(TimesPlayed("reading_trophy"), 1);
    EXPECT_TRUE(Heard("GameEnd") && Heard("Victory"));
    // Tracing from the catalog is a game of its own and adds no play to the letter in the full
    // game.
    EXPECT_EQ(Saved("symbolPlays", Letter()), 0);

    ComeAgain();
    Start("tracing");
    game.Play(1);
    game.Tap(game.screenSize / 2);
    // No swipe this time: the tap in the middle hits the remembered letter, because the row opens
    // there.
    EXPECT_EQ(host->properties["Level"], chosen);
}

TEST_F(AlphabetVisit, TheGameMapsLevelIsALetterAndAnyOtherNumberARandomOne) {
    // Letters count from 1 to 26, so 3 is the third letter and the others lie below or above the
    // range. They must still lead to a playable letter.
    for (const int number : {3, 0, -7, 27}) {
        AskForMapLevel(number);
        Start("tracing");
        ASSERT_TRUE(game.Find<TracingController>());
        if (number == 3) EXPECT_EQ(Letter(), "3");
        game.Play(1);
        PressBack();
        Await([&] { return Left(); });
        EXPECT_EQ(MapSuccess(), "false");
        ComeAgain();
    }
}

TEST_F(AlphabetVisit, TheRideAlone) {
    // The stored 99 must not survive: after one ride the saved index is 1.
    host->SetProgress(R"({ "standaloneMinecartLevelIdx": 99 })");
    Start("wagon");
    RideWell();
    Await([&] { return Left(); });
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.show_recommend_with_catalog_btn"));
    EXPECT_THAT(host->Events(), ElementsAre("GameStart", "Achieved 2500", "Achieved 2600", "GameEnd", "Victory"));
    EXPECT_EQ(host->Progress()["standaloneMinecartLevelIdx"], 1);
    EXPECT_EQ(host->properties["Omissions_Wagon"], 0);
    EXPECT_EQ(TimesPlayed("rollercoaster"), 1);
    EXPECT_EQ(TimesPlayed("reading_wagon_tutor_1"), 1);
}

TEST_F(AlphabetVisit, ADeveloperUnlocksLettersAndSkipsStages) {
    Develop();
    Start();
    game.Play(1.5f);
    // The developer buttons are added to the map after its other parts, so they are found as its
    // last child.
    game.Tap(*game.Find<MapController>()->object->Children().back()->At("UnlockNext"));
    ChooseOnMap(1);
    game.Play(1.5f);
    // One skip for each of the letter's six steps, rides included. A skipped stage counts as won,
    // so the furthest index goes from 1 to 2.
    for (int stages = 0; stages < 6; ++stages) {
        game.Tap(*game.Find<Stage>()->object->FindBelow<Button>()->object);
        game.Play(2.5f);
    }
    EXPECT_FALSE(Item(2).locked);
    EXPECT_EQ(host->Progress()["maxLevelIdx"], 2);
}
