/*
 * Plays the game from outside, on a test host: the tests tap, drag and press back as a child
 * would, then check the scenes, the sounds, the saved progress and the messages sent. The steps of
 * the fixture build on one another. Once a level is there, Assemble lays its pieces with the help
 * of Offered and SlotOf, and TapPhoto then picks a card. Waits run in game time and have a limit,
 * so a step that does not come fails the test and does not hang it.
 */
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "games/mosaic/Games.h"
#include "games/mosaic/level/GameCycle.h"
#include "games/mosaic/level/LivingFigure.h"
#include "games/mosaic/level/VictoryCard.h"
#include "games/mosaic/map/MapSlot.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/testing/AwaitScene.h"
#include "games/shared/testing/GameTest.h"
#include "games/shared/touch/Draggable.h"
#include "games/shared/tuning/DeveloperButtons.h"

using namespace engine;
using namespace mosaic;
using testing::ElementsAre;

namespace {

// Sets up the first game that Games() lists. The helpers look the scene's objects up anew at each
// call, because map and level replace each other and a kept reference would not outlive the swap.
struct MosaicVisit : shared::GameTest {
    MosaicVisit() : GameTest(Games().front()) {}

    // Goes straight into a level, counted from 1: level 2 is the second figure, the Mushroom.
    void StartFromGameMap(int level) {
        AskForMapLevel(level);
        host->Start();
        Await<GameCycle>();
    }
    template <class Scene> void Await() { shared::AwaitScene<Scene>(game); }
    // Waits up to 3 seconds for a piece in the tray whose Draggable is running; one found sooner
    // could not be dragged yet. When time runs out, the result may be empty.
    Ref<mosaic::Piece> Offered() {
        Ref<mosaic::Piece> offered;
        game.PlayUntil(
            [&] {
                return bool(offered = At("Tray").FindBelow<mosaic::Piece>()) &&
                       offered->object->Get<shared::Draggable>().Running();
            },
            3);
        return offered;
    }
    Vector SlotOf(const mosaic::Piece& piece) {
        // The place of the slot's contour, in the screen coordinates that Drag and Move take.
        return OnScreen(*game.Find<MosaicFigure>()->GetSlotForPiece(piece.GetShape()).contour->object);
    }
    void Assemble() {
        const auto& slots = game.Find<MosaicFigure>()->slots;
        for (int placed = 1; placed <= std::ssize(slots); ++placed) {
            const Ref<mosaic::Piece> piece = Offered();
            const Figure& face = *piece->Face();
            // A face that is shown must be more than 0.3 units wide; a hidden one may have any
            // size.
            EXPECT_TRUE(!face.shown || face.WorldBounds().Size().x > 0.3f) << piece->GetShape().name << " has a speck for a face";
            // Dropped 12 pixels off on both axes, so that a slot has to accept a near hit as well
            // as an exact one.
            game.Drag(OnScreen(*piece->object), SlotOf(*piece) + Vector{12, -12}, 0.2f);
            // Each drag must fill exactly one more slot. A failure ends the helper here, before
            // the next round waits for a piece that will not come.
            ASSERT_EQ(std::ranges::count_if(slots, [](const FigureSlot& slot) { return bool(slot.piece); }), placed);
        }
    }
    // A piece that looks right for a slot must not be turned away from it.
    void ExpectNoNearTwins() {
        const auto& slots = game.Find<MosaicFigure>()->slots;
        // Each pair comes up in both orders, so Fits is asked from either side.
        for (const FigureSlot& one : slots)
            for (const FigureSlot& other : slots) {
                const PieceShape &a = one.shape, &b = other.shape;
                // Sizes of (2, 2) and (2.3, 2) are 0.3 apart and must fit each other; (2, 2) and
                // (2.5, 2) are 0.5 apart and may differ.
                if (a.type == b.type && a.turn == b.turn && a.mirrored == b.mirrored && Distance(a.size, b.size) < 0.4f)
                    EXPECT_TRUE(a.Fits(b)) << NameOf(a.type);
            }
    }
    // Its parts are where the pieces were laid, and one of them looks out.
    void ExpectAlive() {
        std::optional<Box> laid;
        for (const FigureSlot& slot : game.Find<MosaicFigure>()->slots) {
            const Box own = slot.contour->WorldBounds();
            // The first contour starts the box and the others stretch it, so it ends up around the
            // whole figure.
            laid = laid.value_or(own).With(own.min).With(own.max);
        }
        ASSERT_TRUE(game.PlayUntil([&] { return bool(game.Find<LivingFigure>()); }, 3));
        game.Play(1);
        const Box now = game.Find<LivingFigure>()->object->Get<Figure>().WorldBounds();
        // The two corners share one allowance: 0.2 off at each passes, 0.3 off at each fails.
        EXPECT_LT(Distance(now.min, laid->min) + Distance(now.max, laid->max), 0.5f);
        EXPECT_EQ(game.Find<LivingFigure>()->object->FindAllBelow<Figure>().size(), 2u);
    }
    void TapPhoto(const std::string& figure, bool right) {
        Ref<VictoryCard> wanted;
        const auto dealt = [&] {
            // The comparison with right turns the test round: true looks for the figure's own
            // card, false for one of the others. Locked cards are passed over.
            for (const Ref<VictoryCard>& card : game.FindAll<VictoryCard>())
                if (!card->locked && (card->figureName == figure) == right) wanted = card;
            return bool(wanted);
        };
        // Stops here if no card was found, since wanted is then null.
        ASSERT_TRUE(game.PlayUntil(dealt, 10));
        game.Tap(*wanted->object);
    }
    Object& Slot(const std::string& figure) { return At("Strip/Content/" + figure); }
    SlotState State(const std::string& figure) { return Slot(figure).Get<MapSlot>().State(); }
    bool HandShown() { return game.Find<shared::Hand>()->Shown(); }
};

}

// A first visit from the catalog, from the map through one level and back to it, with each
// message, event and sound in its place.
TEST_F(MosaicVisit, AFigureIsLaidItsPhotoFoundAndTheNextOneOpens) {
    host->Start();
    Await<MapSlot>();
    EXPECT_THAT(host->Ids(),
                ElementsAre("lc.w.js_ready", "game.bi.game_initialized", "game.bi.load_progress", "game.bi.game_started",
                            "game.bi.hide_back_button", "game.bi.set_analytics_properties", "game.bi.send_analytics_event"));
    EXPECT_EQ(host->messages.back()["parameters"], "null");
    // This slot is still locked, so the tap must not start a level; the second tap on the Hat must
    // not start another.
    game.Tap(Slot("Mushroom"));
    game.Tap(Slot("Hat"));
    game.Tap(Slot("Hat"));
    Await<GameCycle>();
    // The progress is empty, so the level begins with its tutorial.
    EXPECT_TRUE(game.PlayUntil([&] { return HandShown() && TimesPlayed("tutor") == 1; }, 5));
    Assemble();
    // The wrong photo first, which is why 2 stars are saved below and not 3.
    TapPhoto("Hat", false);
    TapPhoto("Hat", true);
    EXPECT_EQ(host->Progress().Compact(),
              R"({"CompletedLevels":[{"Name":"Hat","Stars":2}],"LastPlayedLevelName":"Hat","IntroTutorCompleted":true})");

    Await<MapSlot>();
    EXPECT_EQ(State("Hat"), (SlotState{SlotState::Completed, 2}));
    EXPECT_EQ(State("Mushroom").kind, SlotState::Opened);
    EXPECT_EQ(TimesPlayed("hat"), 1);
    EXPECT_EQ(TimesPlayed("unlockSlot"), 1);
    EXPECT_THAT(host->Events(), ElementsAre("GameMetaScreenStart", "GameStart", "Achieved 200", "Achieved 300", "Achieved 350",
                                            "Achieved 400", "Achieved 450", "GameEnd", "Victory", "GameMetaScreenStart"));
    // Play times differ from run to run, so one is checked roughly and both are taken out before
    // the exact comparison.
    Json properties = host->properties;
    EXPECT_GT(properties["GamePlayTime"].AsInteger(), 8);
    for (const char* time : {"GamePlayTime", "TotalGamePlayTime"}) properties.Remove(time);
    EXPECT_EQ(properties, *Json::Parse(R"({ "Status": "Finished", "Screen": "GameMetaScreen", "Level": 1, "LevelName": "Hat",
        "GameLoop": 1, "GameLoopsFinished": 1, "GameStartedFrom": "GameMetaScreen", "LaunchedFrom": "catalog", "StarsCount": 2,
        "CheckPoint": 600 })"));

    game.Tap(Slot("Mushroom"));
    Await<GameCycle>();
    PressBack();
    // The second press comes while the level is already being left. It must not carry over to the
    // map and end the visit.
    PressBack();
    Await<MapSlot>();
    EXPECT_EQ(host->Events().back(), "ExitToGameMetaScreen");
    EXPECT_FALSE(Left());
    // Run asks for the next back only after the map is uncovered, so the press that leaves has to
    // wait for that.
    game.Play(1);
    PressBack();
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.show_recommend_without_catalog_btn"));
}

// Wins the figures one after the other in the order of the database, where each win opens the next
// slot.
TEST_F(MosaicVisit, EveryFigureCanBeWonAndTheLastEndsTheVisit) {
    // A screen of 4:3, on which pieces and slots must still be within reach.
    game.screenSize = {1024, 768};
    host->Start();
    const Database database = *LoadRecord<Database>(*host->scope, "Database");
    for (const std::string& figure : database.Figures) {
        SCOPED_TRACE(figure);
        Await<MapSlot>();
        EXPECT_TRUE(Database::GetFigurePhoto(*host->scope, figure));
        game.Tap(Slot(figure));
        Await<GameCycle>();
        ExpectNoNearTwins();
        // An ASSERT inside a helper ends the helper alone; this wrapper ends the test as well.
        ASSERT_NO_FATAL_FAILURE(Assemble());
        ASSERT_NO_FATAL_FAILURE(ExpectAlive());
        TapPhoto(figure, true);
        // No wrong photo was tapped, so the win is worth all 3 stars.
        ASSERT_EQ(host->Progress()["CompletedLevels"].Items().back()["Stars"], 3);
    }
    EXPECT_TRUE(game.PlayUntil([&] { return Left(); }, 10));
    EXPECT_EQ(host->properties["GameLoopsFinished"], int(database.Figures.size()));

    // Each slot is completed by now, so Run picks the greeting for a child who has nothing new.
    // Several visits are made because the recording may differ between them.
    for (int visit = 0; visit < 8; ++visit) {
        ComeAgain();
        host->Start();
        Await<MapSlot>();
    }
    EXPECT_EQ(TimesPlayed("game_start_1") + TimesPlayed("game_start_2"), 8);
    EXPECT_EQ(TimesPlayed("game_start_3"), 0) << "there are no new pictures";
}

// Whether it was held through a pause or dropped beside its slot, the piece must return to the
// exact place in the tray from which it came.
TEST_F(MosaicVisit, APieceThatMissesOrIsHeldThroughAPauseFliesBack) {
    // With the tutorial done, a hand that shows up can only be the help after misses.
    host->SetProgress(R"({ "IntroTutorCompleted": true })");
    StartFromGameMap(4);
    const Ref<mosaic::Piece> piece = Offered();
    const Vector tray = OnScreen(*piece->object);
    game.Press(tray);
    game.Move(SlotOf(*piece));
    // The pause comes while the piece hangs over its own slot, so the release afterwards must not
    // lay it there.
    host->SetPaused(true);
    game.Play(1);
    host->SetPaused(false);
    game.Release();
    // The hand must be absent after the pause and after the first missed drag, and be there after
    // the second.
    for (int misses = 1; misses < 3; ++misses) {
        game.Play(0.7f);
        EXPECT_EQ(OnScreen(*piece->object), tray);
        EXPECT_FALSE(HandShown());
        game.Drag(tray, tray + Vector{0, -200});
    }
    game.Play(0.7f);
    EXPECT_TRUE(HandShown());
    // The tray has dealt no second piece in the meantime.
    EXPECT_EQ(game.FindAll<mosaic::Piece>().size(), 1u);
}

// Back is pressed once before anything is laid and once during the celebration. The second must
// still report success, since PlayLevel counts the win before it celebrates.
TEST_F(MosaicVisit, TheGameMapHearsOneOutcomeAndAWinStaysAWin) {
    for (const bool wins : {false, true}) {
        StartFromGameMap(2);
        if (wins) {
            Assemble();
            TapPhoto("Mushroom", true);
        }
        PressBack();
        // Long enough for a second outcome to turn up, if one were sent.
        game.Play(10);
        EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.exit_in_map_from_game"));
        EXPECT_EQ(host->messages.back()["success"], wins ? "true" : "false");
        ComeAgain();
    }
}

TEST_F(MosaicVisit, WhoTapsOnWhileThePhotosAreDealtMakesNoMistakeAndTheRightOneAnswersAtOnce) {
    // Different rhythms let the taps fall at different moments of the dealing.
    for (const float pause : {0.3f, 0.4f, 0.5f, 0.9f}) {
        SCOPED_TRACE(pause);
        StartFromGameMap(2);
        Assemble();
        ASSERT_TRUE(game.PlayUntil([&] { return game.FindAll<VictoryCard>().size() == 3; }, 10));
        std::vector<Ref<VictoryCard>> cards = game.FindAll<VictoryCard>();
        // Puts the two wrong cards at 0 and 1 and the right one at 2; the taps below go to the
        // first two in turn.
        std::ranges::partition(cards, [](const Ref<VictoryCard>& card) { return card->figureName != "Mushroom"; });
        // A pause of 0.3 gives seven taps, the last at 1.8 seconds; one of 0.9 gives three.
        for (int taps = 0; float(taps) * pause < 2; ++taps) { // the last is down after half a second
            game.Press(OnScreen(*cards[taps % 2]->object));
            game.Play(0.1f);
            game.Release();
            game.Play(pause - 0.1f);
        }
        for (const Ref<VictoryCard>& card : cards) EXPECT_FALSE(card->locked);
        game.Tap(*cards[2]->object);
        EXPECT_TRUE(cards[2]->locked) << "it is chosen";
        game.Play(10);
        // The taps on the wrong cards have cost no star.
        EXPECT_EQ(host->properties["StarsCount"], 3);
        ComeAgain();
    }
}

// Progress that cannot be read must count as none, and must not keep the map from opening.
TEST_F(MosaicVisit, ADeveloperUnlocksAndResetsOverBrokenProgress) {
    host->SetProgress("{ broken");
    host->record.Set("dev", true);
    host->Start();
    Await<MapSlot>();
    game.Tap(*game.Find<shared::DeveloperButtons>()->object->At("UnlockNext"));
    // The button completes the current slot as a win with 3 stars would.
    EXPECT_EQ(State("Hat"), (SlotState{SlotState::Completed, 3}));
    game.Tap(*game.Find<shared::DeveloperButtons>()->object->At("ResetProgress"));
    EXPECT_EQ(State("Mushroom").kind, SlotState::Locked);
    // The reset is also saved, so the broken text is replaced by an empty record.
    EXPECT_EQ(host->Progress().Compact(), R"({"CompletedLevels":[],"LastPlayedLevelName":null,"IntroTutorCompleted":false})");
}

TEST_F(MosaicVisit, ATestLevelComesAgainAndAgainAndIsNeverSaved) {
    const TemporaryFolder folder;
    // A scene that builds on the real one and changes nothing but the two switches.
    ASSERT_TRUE(WriteFile(folder / "Trial.json", R"({ "uses": "mosaic", "template": "Mosaic_scene",
        "GameManager": { "switches": { "UseTestLevel": true, "ImageNameTest": "Mushroom" } } })"));
    played.folders.push_back(folder.Path());
    played.scene = "Trial";
    ComeAgain();
    // Level 1 would be the Hat, but the switch puts the Mushroom in its place.
    StartFromGameMap(1);
    Assemble();
    TapPhoto("Mushroom", true);
    game.Play(8);
    // After the celebration PlayLevel has called itself, so a second round is counted without a
    // tap.
    EXPECT_EQ(host->properties["GameLoop"], 2);
    // CompleteAndSave returns early on a test level, so not even the win is sent.
    EXPECT_THAT(host->Ids(), testing::Not(testing::Contains("game.bi.save_progress")));
    EXPECT_FALSE(Left());
}

// Show and Hide are called by their names as text, so renaming either breaks this without an error
// from the compiler.
TEST_F(MosaicVisit, TheDecorationsComeAndGoByName) {
    StartFromGameMap(1);
    // Remembered before anything moves, as the place to which the leaves must return.
    const Vector corner = At("Leaves/Top/Right").WorldPosition();
    EXPECT_FALSE(At("GravikWin/Figure").Active());
    At("GravikWin").Call("Show");
    At("Leaves").Call("Hide");
    game.Play(3);
    EXPECT_EQ(At("GravikWin/Figure").Get<Figure>().Playing(), "dance");
    EXPECT_GT(At("Leaves/Top/Right").WorldPosition().y, corner.y + 4);
    At("Leaves").Call("Show");
    // One frame is enough, as Show puts the leaves back at once, while Hide was given 3 seconds to
    // lift them more than 4 units.
    game.Frame();
    EXPECT_LT(Distance(At("Leaves/Top/Right").WorldPosition(), corner), 0.01f);
}
