/*
 * Plays whole visits to the pack through its real scenes and checks what the child, the host and
 * the saved progress get to see. MathVisit starts a variant, then plays it by taps and drags:
 * AwaitTurn() waits until something can be done, Move() does it, and Solve() repeats the two until
 * the level is done. The right answers are read from the level's config, so the tests go on
 * working when levels are changed. Time passes only when a test plays it, so the pauses between
 * the steps are part of what is tested.
 */
#include "engine/base/Strings.h"
#include "games/math/Games.h"
#include "games/math/level/HintLamp.h"
#include "games/math/level/LevelController.h"
#include "games/math/level/NumbersGame.h"
#include "games/math/level/StickerGames.h"
#include "games/math/map/MapController.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/testing/FireflyTest.h"
#include <map>
#include <set>

using namespace engine;
using namespace math;
using testing::ElementsAre;

namespace {

// Holds no state of its own beyond the base's; the helpers look up the running scene's components
// anew at each call, since a new level or a return to the map may replace them.
struct MathVisit : shared::FireflyTest {
    MathVisit() : FireflyTest(Games().front()) {}

    // moreParams is pasted in after the "params" array, so it has to begin with a comma, as in ,
    // "gameMapLevel": 2, and becomes a neighbour of "params". The parameters must be in the host's
    // record before host->Start().
    void Start(const std::string& type, const std::string& moreParams = "") {
        const std::string params = R"({ "params": [{ "name": "type", "value": { "text": ")" + type + "\" } }]" + moreParams + "}";
        host->record.Find("webgame")->Set("gameParams", *Json::Parse(params));
        host->Start();
        game.Play(1.2f);
    }
    // Gives all four variants the same level and nothing else. The missing fields are left to the
    // game to fill in.
    void SetSavedLevels(int level) {
        const std::string one = Format(R"({{"levelProgress":{0}}})", level);
        host->SetProgress(R"({"minigamesProgreses":[)" + Join({one, one, one, one}, ",") + "]}");
    }
    // The index is the variant's number: 0 for the main game, 1 for the first single one.
    int SavedLevel(int variant) {
        return int(host->Progress()["minigamesProgreses"].Items().at(variant)["levelProgress"].AsInteger());
    }
    // Planets are taken in the order of FindAll(), which the tests use as the order of levels. A
    // failed ASSERT leaves this helper but not the test, so callers in a loop wrap it in
    // ASSERT_NO_FATAL_FAILURE.
    void OpenPlanet(int level) {
        ASSERT_TRUE(game.PlayUntil([&] { return bool(game.Find<MapController>()); }, 10));
        game.Play(1);
        game.Tap(*game.FindAll<MapPlanet>().at(level)->object);
        game.Play(1.2f);
    }
    const LevelContext& Context() { return game.Find<LevelController>()->Context(); }
    int Sent(const std::string& event) { return int(std::ranges::count(host->Events(), event)); }

    // With equal set to false it taps the first button that shows some other number.
    void TapButton(int value, bool equal = true) {
        for (const Ref<FrameButton>& button : game.FindAll<FrameButton>())
            if ((button->Value() == value) == equal) return game.Tap(*button->object);
        FAIL() << "no such button: " << value;
    }
    // None once it has been taken.
    Ref<NumbersGameTile> Tile(int value) {
        const auto tiles = game.FindAll<NumbersGameTile>();
        const auto tile = std::ranges::find(tiles, value, &NumbersGameTile::Value);
        return tile != tiles.end() ? *tile : nullptr;
    }
    // The answer comes from the level's file, not from the game.
    void AnswerRound() {
        // FliesCount is the number of rounds already won, so it is also the index of the current
        // round, counted through the three stages in turn. With one round of numbers and two of
        // counting, a count of 3 becomes 3 - 1 = 2, which is past the counting rounds, and then 2
        // - 2 = 0, the first addition.
        const LevelConfig& level = Context().Config;
        std::size_t round = Context().FliesCount;
        if (round < level.stage1Configs.size()) {
            const Stage1Config config = level.stage1Configs[round];
            // A reversed row of 3 is tapped as 3, 2, 1, any other as 1, 2, 3. Tiles already taken
            // are skipped.
            for (int i = 1; i <= config.count; ++i)
                if (const auto tile = Tile(config.reverced == "ИСТИНА" ? config.count + 1 - i : i)) game.Tap(*tile->object);
        } else if (round -= level.stage1Configs.size(); round < level.stage2Configs.size())
            TapButton(std::stoi(level.stage2Configs[round].buttons));
        else {
            // The round was already reduced by the first stage's size in the condition above, even
            // though that condition failed.
            const Stage3Config& config = level.stage3Configs.at(round - level.stage2Configs.size());
            TapButton(config.sum1 + config.sum2);
        }
    }
    // An unlocked lamp is taken as the sign that a task is waiting for its answer. At the camp
    // fire this is false, which is how Move() tells the two apart.
    bool Asks() { return game.Find<HintLamp>() && !game.Find<HintLamp>()->locked; }
    // Waits up to 5 seconds for a task or for a firefly that can be carried, then lets one more
    // second pass. False means that neither came, which ends the callers' loops.
    bool AwaitTurn() {
        const bool comes = game.PlayUntil([&] { return Asks() || (game.Find<shared::Firefly>() && !Wandering().empty()); }, 5);
        if (comes) game.Play(1);
        return comes;
    }
    void Move() {
        if (Asks()) AnswerRound();
        else Carry(*Wandering().at(0), Board().FreeSlotsFor("").at(0)->object->WorldPosition());
    }
    // Up to the level's last move.
    void Solve(bool withPicture) {
        // With the picture a level is done when no part is left unlit; without it, when there are
        // as many fireflies as rounds.
        const auto done = [&] {
            return withPicture ? Board().UnlitParts() == 0 : Context().FliesCount == Context().Config.CountAllStages();
        };
        // The limit of 40 moves keeps a level that makes no headway from running forever; the
        // check after the loop then fails.
        for (int move = 0; move < 40 && !done() && AwaitTurn(); ++move) Move();
        ASSERT_TRUE(done());
    }
    // Compares with the number of starts at the time of the call, so it has to be called before
    // the next level has started.
    void AwaitNextLevel() {
        const int started = Sent("GameStart");
        ASSERT_TRUE(game.PlayUntil([&] { return Sent("GameStart") > started; }, 5));
    }
};

}

// Follows one visit from the map through a won level, into a second one and out again, and
// compares the whole saved record and the whole list of events.
TEST_F(MathVisit, AFirstPlanetHasAllStagesAndTwoVisitsToThePicture) {
    Start("Main-Game");
    // The second planet is still closed: the list of events below has no GameStart for this tap.
    game.Tap(*game.FindAll<MapPlanet>()[1]->object);
    OpenPlanet(0);
    Solve(true);
    const std::string untouched = R"({"levelProgress":0,"playedStageTutorialFlags":[false,false,false,false,false]})";
    EXPECT_EQ(host->Progress().Compact(),
              R"({"gameVersion":1,"metaTutorialPlayed":false,"levelTutorialPlayed":false,"metaScreenIterations":0,)"
              R"("minigamesProgreses":[{"levelProgress":1,"playedStageTutorialFlags":[true,true,true,true,true]},)" +
                  Join({untouched, untouched, untouched}, ",") + R"(],"currentGameId":0,"levels":[]})");
    // Winning the first planet has opened this one. The first back leads to the map, the second
    // out of the game.
    OpenPlanet(1);
    PressBack();
    game.Play(1.2f);
    PressBack();

    // Achieved 350 stands between the second and the third stage: that is the return from the
    // first visit to the fire. The second visit completes the picture, so GameEnd follows instead.
    EXPECT_THAT(host->Events(),
                ElementsAre("GameMetaScreenStart", "GameStart", "Achieved 1100", "Achieved 1200", "Achieved 2100",
                            "Achieved 2200", "Achieved 350", "Achieved 3100", "Achieved 3200", "GameEnd", "Victory",
                            "GameMetaScreenStart", "GameStart", "ExitToGameMetaScreen", "GameMetaScreenStart", "Exit"));
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.show_recommend_without_catalog_btn"));
    EXPECT_EQ(host->properties["GameName"], "main-game");
    // The map was shown three times, but its tutorial is heard once.
    EXPECT_EQ(TimesPlayed("math_tutorial_levelmap"), 1);
}

// Goes through the planets in order within a single visit. Back is pressed as soon as the last
// part is lit, while the show is still running.
TEST_F(MathVisit, EveryPlanetCanBeWonAndBackDuringItsShowKeepsTheWin) {
    host->record.Set("language", "rus");
    Start("main-game");
    for (int level = 0, count = int(game.FindAll<MapPlanet>().size()); level < count; ++level) {
        SCOPED_TRACE(level);
        ASSERT_NO_FATAL_FAILURE(OpenPlanet(level));
        ASSERT_NO_FATAL_FAILURE(Solve(true));
        // Each round earns one firefly and each firefly lights one part, so a level's picture
        // needs as many parts as the level has rounds.
        EXPECT_EQ(Board().LitParts(), Context().Config.CountAllStages());
        PressBack();
        // Stops at the first failure, because the next planet opens only after this win has been
        // saved.
        ASSERT_EQ(SavedLevel(0), level + 1);
    }
}

// The main variant at index 0 is left out, as the test above plays it.
TEST_F(MathVisit, EveryLevelOfEachSingleVariantCanBeWonAndThenTheyRepeat) {
    for (const Variant& variant : std::span(variants).subspan(1)) {
        const GameConfig config = *GameConfig::Load(host->scope->resources, variant);
        const int count = int(config.levels.size());
        EXPECT_THAT(config.Validate(host->scope->resources), testing::IsEmpty());
        // Repeats are drawn from firstToRepeat up to, but not including, the last level, so this
        // difference is the number of different levels on offer. At least six are asked for.
        EXPECT_GT(count - 1 - variant.firstToRepeat, 5) << "a child soon knows by heart what comes after the last level";
        Start(variant.name);
        // Runs one step past the last level to play a repeat as well. With 12 levels that makes 13
        // rounds of the loop, and the saved level stays at 12 after the last of them.
        for (int level = 0; level <= count; ++level) {
            SCOPED_TRACE(Format("{0} {1}", variant.name, level));
            ASSERT_NO_FATAL_FAILURE(Solve(false));
            ASSERT_EQ(SavedLevel(variant.number), std::min(level + 1, count));
            AwaitNextLevel();
        }
        ComeAgain();
    }
}

// The first half answers while the hint is still counting, the second asks for a hint once the
// answer has been given.
TEST_F(MathVisit, AHintCountsAloudAndHoldsTheButtonsButNoneIsGivenAfterTheRightAnswer) {
    Start("addition"); // one and one
    game.Tap(At("MiniGames/HintLamp"));
    TapButton(2);
    game.Tap(At("MiniGames/HintLamp"));
    game.Play(6);
    // One and one are counted as two numbers in all. The second tap on the lamp started no second
    // count, and the button pressed meanwhile earned nothing.
    EXPECT_EQ(TimesPlayed("math_count_1") + TimesPlayed("math_count_2"), 2);
    EXPECT_EQ(Context().FliesCount, 0);

    TapButton(2);
    game.Tap(At("MiniGames/HintLamp"));
    TapButton(2);
    // Still the one hint from before, and the second press of the right button has not earned a
    // second firefly.
    EXPECT_EQ(Context().hintCount, 1);
    EXPECT_EQ(Context().FliesCount, 1);
}

// Three variants with three tapping speeds make nine visits.
TEST_F(MathVisit, WhoTapsOnThroughTheShowMakesNoMistakeInTheNextTask) {
    for (const char* variant : {"numbers", "counting", "addition"})
        for (const float pause : {0.3f, 0.5f, 0.9f}) {
            SCOPED_TRACE(Format("{0} {1}", variant, pause));
            Start(variant);
            std::vector<Vector> places;
            // Places are noted before the answer, because tiles are gone once they are taken. The
            // taps then go to where the next task's tiles or buttons will appear.
            for (const Ref<NumbersGameTile>& tile : game.FindAll<NumbersGameTile>()) places.push_back(OnScreen(*tile->object));
            for (const Ref<FrameButton>& button : game.FindAll<FrameButton>()) places.push_back(OnScreen(*button->object));
            AnswerRound();
            // Taps for about 3.5 seconds whatever the pause: 12 taps at 0.3 seconds, 4 at 0.9.
            for (int taps = 0; float(taps) * pause < 3.5f; ++taps) {
                game.Tap(places[taps % places.size()]);
                game.Play(pause);
            }
            EXPECT_TRUE(Asks());
            EXPECT_EQ(Context().errorCount, 0);
            // A second without taps comes before the real answer, which must then count.
            game.Play(1);
            AnswerRound();
            EXPECT_EQ(Context().FliesCount, 2) << "who has looked up is not held up";
            ComeAgain();
        }
}

// The counterpart of the test above: ignoring stray taps must not go so far that a quick but right
// answer is lost.
TEST_F(MathVisit, WhoCountsAlongAsSoonAsTheTilesComeIsHeard) {
    Start("numbers");
    AnswerRound();
    game.PlayUntil([&] { return Asks(); }, 5);
    // Much shorter than the full second that AwaitTurn() would let pass.
    game.Play(0.2f);
    AnswerRound();
    EXPECT_EQ(Context().FliesCount, 2);
}

// Level 3 is the lowest that can be lost, and three mistakes are just enough for it.
TEST_F(MathVisit, ThreeMistakesBringAnEasierLevel) {
    SetSavedLevels(3);
    Start("numbers");
    for (int i = 0; i < 3; ++i) {
        // The count does not begin with 2, so each tap is a mistake and the tile stays where it
        // is.
        game.Tap(*Tile(2)->object);
        game.Play(0.5f);
    }
    Solve(false);
    // The loss lowers the saved level from 3 to 2 as soon as the last round is solved.
    EXPECT_EQ(SavedLevel(1), 2);
    AwaitNextLevel();
    // Levels are reported counting from 1, so the level with index 2 is sent as 3.
    EXPECT_EQ(host->properties["Level"], 3);
    // The lost level sends Victory like any other, and it counts among the two iterations below.
    EXPECT_EQ(Sent("Victory"), 1);
    Solve(false);
    EXPECT_EQ(host->Progress()["metaScreenIterations"], 2);
}

// Back is pressed right after the last round, or before any answer at all. The message to the game
// map has to tell the two apart.
TEST_F(MathVisit, TheGameMapHearsOfAWinEvenIfTheChildLeavesDuringItsShow) {
    for (const bool wins : {true, false}) {
        Start("counting", R"(, "gameMapLevel": 2)");
        if (wins) Solve(false);
        PressBack();
        EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.exit_in_map_from_game"));
        EXPECT_EQ(host->messages.back()["success"].Plain(), wins ? "true" : "false");
        // The game map's own number is reported, and nothing is written to the saved progress in
        // this mode.
        EXPECT_EQ(host->properties["Level"], 2);
        EXPECT_TRUE(host->Progress().IsNull());
        ComeAgain();
    }
}

// Replaces a level's stages and its picture to cover uneven combinations. A move is either a
// solved round or a carried firefly: all three stages with one firefly make 3 + 1 = 4 moves, with
// three fireflies 3 + 3 = 6. The picture has three slots, so only the last case fills it and sends
// GameEnd, yet Victory comes once in each case.
TEST_F(MathVisit, ALevelEndsWhateverItsStagesAndFirefliesAre) {
    const std::string
        numbers = R"("stage1Configs": [{ "count": 3, "reverced": "%D0%98%D0%A1%D0%A2%D0%98%D0%9D%D0%90", "back": "snow" }])",
        counting = R"("stage2Configs": [{ "sprite": "star", "buttons": "2-1-3" }])",
        addition = R"("stage3Configs": [{ "sprite1": "star", "sprite2": "fish", "sum1": 1, "sum2": 2, "buttons": "4-3" }])";
    const std::string all = Join({numbers, counting, addition}, ",");
    const struct {
        std::string stages, colors;
        bool threeVisits;
        int moves, gameEnds;
    } cases[] = {{R"("stage1Configs": [])", "red", false, 0, 0},
                 {addition, "red", false, 2, 0},
                 {all, "red", false, 4, 0},
                 {all, "red,red,red", true, 6, 1}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.stages + one.colors);
        ReplaceJson(Resource("maingame_config"),
                    R"({ "levels": [{ "levelData": [{ "constructorconfig": "own", "planet": "ice" }], )" + one.stages + "}] }");
        // The colours of the slots and of the fireflies differ on purpose of the check: the stage
        // clears the slots' colours, so a red firefly fits here too.
        ReplaceJson(Resource("Constructor/Constructor_Config/own"),
                    R"([{ "fireflycolors": ")" + one.colors + R"(", "slot": "1,1,blue,0,10,50" },
                                                           { "slot": "2,0,blue,0,50,50" }, { "slot": "3,0,blue,0,90,50" }])");
        if (one.threeVisits) {
            // Adds a visit to the fire after the numbers. Together with the scene's own two, each
            // stage is then followed by one.
            const std::string scene = *host->scope->resources.Text("Math_GameScene");
            ReplaceJson("Math_GameScene", Replace(scene, R"("MiniGames/Numbers",)", R"("MiniGames/Numbers", "Constructor",)"));
        }
        Start("main-game");
        OpenPlanet(0);
        int moves = 0;
        // Ends when no turn comes within 5 seconds. The limit of 10 lies well above the 6 moves
        // expected at most.
        for (; moves < 10 && AwaitTurn(); ++moves) Move();
        game.Play(3);
        EXPECT_EQ(moves, one.moves);
        EXPECT_EQ(Sent("GameEnd"), one.gameEnds);
        EXPECT_EQ(Sent("Victory"), 1);
        ComeAgain();
    }
}

// Nothing is touched at the fire until the hand appears; then a tap near the corner, away from any
// firefly, must hide it.
TEST_F(MathVisit, AtTheCampFireAnIdleChildIsShownWhereAFireflyGoes) {
    Start("main-game");
    OpenPlanet(0);
    // AwaitTurn() comes before Asks(), so the loop stops at the first turn that is a firefly's and
    // leaves that firefly alone.
    for (int move = 0; move < 10 && AwaitTurn() && Asks(); ++move) Move();
    EXPECT_TRUE(game.PlayUntil([&] { return game.Find<shared::Hand>()->Shown(); }, 10));
    game.Tap(Vector{5, 5});
    EXPECT_FALSE(game.Find<shared::Hand>()->Shown());
}

// The first type is no known variant; the second is known, but its list of levels has been
// emptied.
TEST_F(MathVisit, ALaunchWithoutAKnownVariantOrWithoutLevelsEndsTheGame) {
    for (const char* type : {"division", "numbers"}) {
        ReplaceJson(Resource("minigame1_config"), R"({ "levels": [] })");
        Start(type);
        EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.exit_game")) << type;
        ComeAgain();
    }
}

TEST_F(MathVisit, TheLogTellsNothingOfTheFamily) {
    host->record.Merge(Json::Members{{"authTokenParent", "very-secret"}, {"childName", "Sasha"}});
    Start("numbers");
    // This line shows that the log was being written at all; without it the zero below would prove
    // little.
    EXPECT_EQ(game.Logged("Integration language eng"), 1);
    EXPECT_EQ(game.Logged("very-secret") + game.Logged("Sasha"), 0);
}

// Two checks: over a variant's rounds the right answer is the smallest, the middle and the largest
// number about equally often, and on screen it turns up in all three places.
TEST_F(MathVisit, TheRightAnswerHasNoUsualRankAndNoUsualPlace) {
    const auto expectEven = [](const auto& rounds, const auto& rightOf, const char* what) {
        int ranks[3] = {};
        for (const auto& round : rounds) {
            const std::vector<std::string> buttons = Split(round.buttons, "-");
            // The number of smaller buttons is the rank. For "2-1-3" the right answer is 2 and
            // only 1 is smaller, so the rank is 1, the middle.
            const auto smaller = [&](const std::string& button) { return std::stoi(button) < rightOf(round); };
            ASSERT_EQ(std::set<std::string>(buttons.begin(), buttons.end()).size(), 3u) << round.buttons;
            ASSERT_EQ(std::ranges::count(buttons, std::to_string(rightOf(round))), 1) << round.buttons;
            ++ranks[std::ranges::count_if(buttons, smaller)];
        }
        const auto [fewest, most] = std::ranges::minmax(ranks);
        // Ten rounds may split into 3, 3 and 4, but not into 2, 4 and 4. A variant without such
        // rounds gives three zeros and passes.
        EXPECT_LE(most - fewest, 1) << what;
    };
    for (const Variant& variant : variants) {
        const GameConfig config = *GameConfig::Load(host->scope->resources, variant);
        std::vector<Stage2Config> counting;
        std::vector<Stage3Config> adding;
        for (const LevelConfig& level : config.levels) {
            counting.insert(counting.end(), level.stage2Configs.begin(), level.stage2Configs.end());
            adding.insert(adding.end(), level.stage3Configs.begin(), level.stage3Configs.end());
        }
        // stoi stops at the first dash, so it reads the first number listed, which is the right
        // one in a counting round.
        expectEven(counting, [](const Stage2Config& round) { return std::stoi(round.buttons); }, variant.name);
        expectEven(adding, [](const Stage3Config& round) { return round.sum1 + round.sum2; }, variant.name);
    }

    Start("counting");
    constexpr int draws = 300;
    std::map<float, int> places;
    for (int draw = 0; draw < draws; ++draw) {
        // The numbers are shuffled at each call, so counting where 1 lands shows how even the
        // shuffle is.
        game.Find<FrameController>()->ConfigureButtons({1, 2, 3}, {});
        for (const Ref<FrameButton>& button : game.FindAll<FrameButton>())
            if (button->Value() == 1) ++places[button->object->position.x];
    }
    ASSERT_EQ(places.size(), 3u);
    // About 100 of the 300 draws are expected per place, and 50 more or fewer are allowed, so
    // chance alone hardly fails the test.
    for (const auto& [place, times] : places) EXPECT_NEAR(times, draws / 3, draws / 6) << place;
}
