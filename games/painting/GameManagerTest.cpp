/*
 * Plays whole visits to the colouring game against a simulated host: a test fills the host's
 * record, starts it, opens a picture from the map, paints with simulated touches and then looks at
 * pixels, sounds, messages and saved progress. PaintingVisit holds the steps that the tests share.
 * Their order matters: the record is set before host->Start(), and AwaitPart comes before
 * painting, because a part takes time to come and a stroke made too early leaves no mark.
 * ComeAgain begins a further visit within one test, for what has to outlast the first.
 */
#include "games/painting/GameManager.h"
#include "devserver/DevServer.h"
#include "engine/animator/Animator.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/storage/Preferences.h"
#include "engine/touch/TouchRouter.h"
#include "games/painting/Games.h"
#include "games/painting/map/MapController.h"
#include "games/painting/screen/ToolButton.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/testing/AwaitScene.h"
#include "games/shared/testing/GameTest.h"
#include "games/shared/tuning/DeveloperButtons.h"

using namespace engine;
using namespace painting;
using testing::ElementsAre;

namespace {

// A default Color is white, the same as an unpainted canvas, so the last one needs no value.
constexpr Color red = Color::Hex(0xF4604F), green = Color::Hex(0x7ED04E), white;

MATCHER_P(Is, color, "") {
    return std::abs(arg.r - color.r) + std::abs(arg.g - color.g) + std::abs(arg.b - color.b) < 0.2f; // crayons have a grain
}

struct PaintingVisit : shared::GameTest {
    PaintingVisit() : GameTest(Games().front()) {
        game.screenSize = {640, 480};
        // Paintings kept by an earlier test would otherwise show on the map where a test expects
        // white.
        std::filesystem::remove_all(PrivateFolder() / "paintings");
    }

    template <class Scene> void Await() { shared::AwaitScene<Scene>(game); }
    // The strip has to jump to the picture first, so that its slot is on the screen when it is
    // tapped. On return the GameLoop exists, but its first part may still be on its way.
    void Open(const std::string& image) {
        Await<MapController>();
        game.Find<MapController>()->MoveTo(image);
        game.Tap(At("Strip/Content/" + image));
        Await<GameLoop>();
    }
    GameLoop& Loop() { return *game.Find<GameLoop>(); }
    bool AwaitPart(int index) {
        // Part() is empty between two parts, and an empty optional equals no index, so the wait
        // goes on through the gap.
        return game.PlayUntil([&] { return Loop().Part() == index; }, 8);
    }
    Color Seen(Vector point) { return game.Get<Screen>().ColorAt(OnScreen(point)); }
    Color SeenOnMap(const std::string& image, Vector point) {
        // The point is in the picture's own coordinates and is converted through the small copy,
        // so one constant such as `forehead` serves both the map and the opened picture.
        return Seen(At("Strip/Content/" + image + "/Nail/Image").ToWorld(point));
    }
    bool NextShown() { return At("Screen/Next").Active(); }

    // To and fro over the whole part, and leaves the finger down.
    void Scribble() {
        // Needs a current part, since Part() is dereferenced without a check; call AwaitPart
        // first.
        const Box box = Loop().Image().BoundsOf(*Loop().Part());
        game.Press(OnScreen(box.Centre()));
        // The extra 0.3 puts the last row within 0.3 of the top edge, on either side. For a part
        // from 0 to 1 the rows are 0, 0.6 and 1.2.
        for (float y = box.min.y; y < box.max.y + 0.3f; y += 0.6f)
            for (const float x : {box.min.x, box.max.x}) game.Move(OnScreen({x, y}));
    }
    // Only where this part is seen, and so far from its edge.
    void ScribbleInside(int part, float off, const std::vector<Pixels>& masks) {
        const auto& contours = Loop().Image().Contours();
        // Finds the contour that is on top at a point, or -1 where no mask covers it. The highest
        // SortOrder wins, and of equals the later one: orders 1, 3, 3 give index 2. The masks must
        // be in the order of Contours(), as one index serves both.
        const auto seen = [&](Vector at) {
            int top = -1;
            for (int i = 0; i < std::ssize(contours); ++i)
                if (IsInside(masks[i], contours[i].art->Bounds(), at) &&
                    (top < 0 || contours[i].description.SortOrder >= contours[top].description.SortOrder))
                    top = i;
            return top;
        };
        const Box box = Loop().Image().BoundsOf(part);
        for (float y = box.min.y; y < box.max.y; y += 0.35f) {
            bool down = false;
            for (float x = box.min.x; x < box.max.x; x += 0.35f) {
                const int own = seen({x, y});
                bool free = own >= 0 && contours[own].part == part;
                // Looks in eight directions at the distance `off`. Each must show the very same
                // contour, not just the same part, so the finger also keeps away from lines
                // between two contours of one part.
                for (int angle = 0; free && angle < 360; angle += 45)
                    free = seen(Vector{x, y} + Vector::Towards(float(angle)) * off) == own;
                if (free && !down) game.Press(OnScreen({x, y}));
                else if (free) game.Move(OnScreen({x, y}));
                else if (down) game.Release();
                // Remembers whether the finger is down, so that each free stretch becomes a stroke
                // of its own: pressed where it begins and released at the first point that is not
                // free. Without the release, the next move would draw a line across whatever lies
                // between.
                down = free;
            }
            // A row can end while still free; the next row then has to start with a press and not
            // with a line from here.
            if (down) game.Release();
        }
    }
    void ColourAll() {
        for (int part = 0; part < std::ssize(Loop().Image().Parts()); ++part) {
            ASSERT_TRUE(AwaitPart(part));
            Scribble();
            // The finger must be lifted before the check, because the next button does not appear
            // while the painting finger is down.
            game.Release();
            ASSERT_TRUE(NextShown()) << "part " << part;
            game.Tap(At("Screen/Next"));
        }
    }
    void Finish(const std::string& button) {
        // Lets the picture's show run on before one of the finish buttons is tapped.
        game.Play(4);
        game.Tap(At("Screen/Finish/" + button));
    }
};

constexpr Vector forehead{0, 2.6f}; // the koala's

}

// The height stays at 480 while the width drops from 1120 to 640, so a part framed for the wide
// window needs a larger camera size to fit across the narrow one.
TEST_F(PaintingVisit, TheCameraStepsBackFromAPartInANarrowerWindow) {
    game.screenSize = {1120, 480};
    host->Start();
    Open("Koala");
    ASSERT_TRUE(AwaitPart(0));
    const float before = Camera::Main()->size;
    game.screenSize = {640, 480};
    game.Play(1);
    EXPECT_GT(Camera::Main()->size, before);
}

TEST_F(PaintingVisit, APictureIsColouredAndKeepsItsColoursOnTheMap) {
    host->Start();
    Await<MapController>();
    // ElementsAre fixes both the number and the order of the messages, so a message added to the
    // start of the visit has to be added here too.
    EXPECT_THAT(host->Ids(),
                ElementsAre("lc.w.js_ready", "game.bi.game_initialized", "game.bi.load_progress", "game.bi.hide_back_button",
                            "game.bi.game_started", "game.bi.set_analytics_properties", "game.bi.send_analytics_event"));
    EXPECT_THAT(SeenOnMap("Koala", forehead), Is(white));
    Open("Koala");
    // LastPlayedLevel is saved as soon as the picture is opened, before anything is painted.
    EXPECT_EQ(host->Progress().Compact(),
              R"({"CompletedLevels":[],"LastPlayedLevel":"Koala","AnyLevelCompleted":false,"Version":2})");
    EXPECT_TRUE(game.PlayUntil([&] { return game.Find<shared::Hand>()->Shown(); }, 5));
    // The second tap on the eraser does not count: EraserTap is 1 further down, while the two
    // crayons make PaintTap 2. The last crayon is the green that the map must show afterwards.
    for (const char* tool : {"Eraser", "Eraser", "Palette/Right/Color2", "Palette/Right/Color4"})
        game.Tap(At(std::string("Screen/") + tool));
    EXPECT_EQ(TimesPlayed("color_selected"), 1);
    ColourAll();
    game.Play(1);
    // The picture counts as completed once its last part is done, before the finish button is
    // tapped.
    EXPECT_EQ(host->Progress()["CompletedLevels"].Compact(), R"(["Koala"])");
    EXPECT_EQ(TimesPlayed("tap_next"), 1);
    for (int taps = 0; taps < 8; ++taps) { // on through the show
        game.Play(0.4f);
        game.Tap(At("Screen/Finish/Complete"));
    }
    Finish("Complete");
    EXPECT_EQ(host->messages.back().Compact(), R"({"m":"game.bi.on_progress_changed","progress":"1"})");

    Await<MapController>();
    EXPECT_THAT(SeenOnMap("Koala", forehead), Is(green));
    EXPECT_THAT(host->Events(), ElementsAre("GameMetaScreenStart", "GameStart", "Achieved 200", "Achieved 300", "Achieved 400",
                                            "GameEnd", "Victory", "GameMetaScreenStart"));
    Json properties = host->properties;
    // Remove tells whether the time was there and also takes it out, so the remaining properties
    // can be compared as a whole without depending on how long the run took.
    for (const char* time : {"GamePlayTime", "TotalGamePlayTime"}) EXPECT_TRUE(properties.Remove(time));
    EXPECT_EQ(properties, *Json::Parse(R"({ "Status": "Finished", "Screen": "GameMetaScreen", "Level": "Koala", "GameLoop": 1,
        "GameLoopsFinished": 1, "EraserTap": 1, "PaintTap": 2, "CheckPoint": 600 })"));
    PressBack();
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.show_recommend_without_catalog_btn"));

    // The child has to be set between ComeAgain and Start, so that the new visit begins with it.
    const auto seenNextTime = [&](int child) {
        ComeAgain();
        host->record.Set("childId", child);
        host->Start();
        Await<MapController>();
        return SeenOnMap("Koala", forehead);
    };
    EXPECT_THAT(seenNextTime(1), Is(green));
    EXPECT_THAT(seenNextTime(2), Is(white));
    // The file name begins with the child's id, here 1. A file that is no picture must leave the
    // koala white and not stop the map from coming up.
    ASSERT_TRUE(WriteFile(PrivateFolder() / "paintings/1_VL_Koala_p0_c0.png", "spoilt"));
    EXPECT_THAT(seenNextTime(1), Is(white));
}

TEST_F(PaintingVisit, EveryPictureCanBeFinishedWithEachPartClearOfTheTools) {
    host->Start();
    const auto images = LoadRecord<ImagesDatabase>(*host->scope, "ImagesDatabase")->ImagesInfo;
    for (const std::string& image : images) {
        SCOPED_TRACE(image);
        Open(image);
        for (int part = 0; part < std::ssize(Loop().Image().Parts()); ++part) {
            ASSERT_TRUE(AwaitPart(part));
            const Box box = Loop().Image().BoundsOf(part);
            // In the window of 640 by 480 the tools leave the columns from 80 to 513 free. Two
            // opposite corners inside that area are enough to prove that the whole part is inside.
            const Box free{{80, 0}, {513, 480}};
            EXPECT_TRUE(free.Contains(OnScreen(box.min)) && free.Contains(OnScreen(box.max))) << "part " << part;
            Scribble();
            game.Release();
            game.Tap(At("Screen/Next"));
        }
        Finish("Complete");
    }
    // The count runs on over all pictures of one visit and does not start again with each.
    EXPECT_EQ(host->properties["GameLoopsFinished"], int(images.size()));
}

TEST_F(PaintingVisit, APictureLeftDuringItsShowKeepsItsColoursAndSoDoesOneOfBeforeAccountsWereToldApart) {
    // What is painted under the id -1 must later show for a child with a real id. That id,
    // 3,000,000,000, is above 2,147,483,647, so a signed 32-bit number could not hold it.
    host->record.Set("childId", -1);
    host->Start();
    Open("Koala");
    ColourAll();
    game.Play(0.5f);
    // Leaves without touching a finish button, so the colours must have been kept by the show or
    // by leaving.
    PressBack();
    Await<MapController>();
    EXPECT_THAT(SeenOnMap("Koala", forehead), Is(red));

    ComeAgain();
    host->record.Set("childId", 3'000'000'000);
    host->Start();
    Await<MapController>();
    EXPECT_THAT(SeenOnMap("Koala", forehead), Is(red));
}

// As a small finger does: it keeps off all lines by 3 mm of a phone, and paints no other part.
TEST_F(PaintingVisit, WhoeverColoursWhatIsSeenFinishesEveryPart) {
    host->Start();
    for (const std::string& image : LoadRecord<ImagesDatabase>(*host->scope, "ImagesDatabase")->ImagesInfo) {
        Open(image);
        // Read once for each picture, because ScribbleInside asks for up to nine places at each
        // point of its grid.
        std::vector<Pixels> masks;
        for (const auto& contour : Loop().Image().Contours()) masks.push_back(contour.art->Mask());
        for (int part = 0; part < std::ssize(Loop().Image().Parts()); ++part) {
            ASSERT_TRUE(AwaitPart(part));
            // Takes the screen as 65 mm high and the camera's size as half the height it sees: a
            // size of 6.5 shows 13 units, so a millimetre is 0.2 units. It is worked out anew for
            // each part because the camera frames each one differently.
            const float millimetre = 2 * Camera::Main()->size / 65;
            // Starts with the most careful finger and comes closer to the lines only while the
            // next button is still missing.
            for (const float off : {2.5f, 1.5f, 0.5f}) { // a narrow part leaves less room
                ScribbleInside(part, off * millimetre, masks);
                if (NextShown()) break;
            }
            EXPECT_TRUE(NextShown()) << image << " " << part << ": " << Loop().CompletenessAmount();
            game.Tap(At("Screen/Next"));
        }
        Finish("Complete");
    }
}

TEST_F(PaintingVisit, APicturesOwnShowPlaysWhenItIsFinishedButNotOnTheMap) {
    host->Start();
    Open("Cat");
    ColourAll();
    // The Animator is absent right after the last part and present two seconds into the show, so
    // it is the show that brings it.
    EXPECT_FALSE(Loop().Image().object->FindBelow<Animator>());
    game.Play(2);
    EXPECT_EQ(Loop().Image().object->FindBelow<Animator>()->State(), "Complete");
    Finish("Complete");
    Await<MapController>();
    EXPECT_FALSE(At("Strip/Content/Cat").FindBelow<Animator>());
}

TEST_F(PaintingVisit, TheNextButtonWaitsForTheFingerAndGoesWhenTooMuchIsErased) {
    host->Start();
    Open("Koala");
    ASSERT_TRUE(AwaitPart(0));
    Scribble();
    EXPECT_FALSE(NextShown());
    game.Release();
    game.Press(OnScreen(forehead));
    // Once the button is up, a finger put down later does not take it away.
    EXPECT_TRUE(NextShown());
    game.Release();
    EXPECT_EQ(TimesPlayed("partComplete"), 1);

    game.Tap(At("Screen/Eraser"));
    Scribble();
    game.Release();
    EXPECT_FALSE(NextShown());
    // The eraser stays chosen until a crayon is tapped; without this tap the next scribble would
    // erase again.
    game.Tap(At("Screen/Palette/Left/Color1"));
    Scribble();
    game.Release();
    EXPECT_EQ(TimesPlayed("partComplete"), 2);
}

TEST_F(PaintingVisit, TheHandThatShowsHowToPaintKeepsOffTheEyes) {
    host->Start();
    Open("Koala");
    ASSERT_TRUE(AwaitPart(0));
    const Ref<shared::Hand> hand = game.Find<shared::Hand>();
    ASSERT_TRUE(game.PlayUntil([&] { return hand->Shown(); }, 8));
    // Checks frame by frame until the hand hides, because it moves and a single look could miss
    // the moment it crosses the eyes.
    for (; hand->Shown(); game.Frame())
        ASSERT_FALSE(Loop().Image().EyesArea().Contains(hand->object->At("Pointer")->WorldPosition()));
}

TEST_F(PaintingVisit, TheHandScribblesWhereColourIsMissing) {
    host->Start();
    Open("Fish");
    const auto& body = *Loop().Image().Contours().front().art; // the fins lie half under it
    const Pixels mask = body.Mask();
    for (int part = 0; part < 2; ++part) {
        ASSERT_TRUE(AwaitPart(part));
        Scribble();
        game.Release();
        game.Tap(At("Screen/Next"));
    }
    const Ref<shared::Hand> hand = game.Find<shared::Hand>();
    ASSERT_TRUE(game.PlayUntil([&] { return hand->Shown(); }, 12));
    // The pointer's place is checked only after the hand has faded in.
    game.Play(hand->fadeTime);
    for (; hand->Shown(); game.Frame()) ASSERT_FALSE(IsInside(mask, body.Bounds(), hand->object->At("Pointer")->WorldPosition()));
}

TEST_F(PaintingVisit, AFingerThatLandsSevenMillimetresBesideACrayonTakesNoOther) {
    host->Start();
    Open("Koala");
    ASSERT_TRUE(AwaitPart(0));
    // Takes the screen as 136 mm high: 480 * 7 / 136 is about 25 pixels to each side of the
    // crayon.
    const float off = game.screenSize.y * 7 / 136; // on a tablet
    for (const Ref<ToolButton>& crayon : At("Screen/Palette").FindAllBelow<ToolButton>())
        for (const Vector way : {Vector{0, off}, {0, -off}, {off, 0}, {-off, 0}}) {
            const auto under = game.Get<TouchRouter>().Under(game.ScreenPointOf(*crayon->object) + way).drawable;
            EXPECT_TRUE(under && under->object == crayon->object) << crayon->object->name << " " << way.x << ", " << way.y;
        }
}

TEST_F(PaintingVisit, WhoeverWaitsWithTheEraserIsOfferedACrayon) {
    host->Start();
    Open("Koala");
    ASSERT_TRUE(AwaitPart(0));
    game.Tap(At("Screen/Eraser"));
    game.Play(7);
    // Which of the three sounds is played is left open, so their sum is checked: exactly one
    // offer, and no hand beside it.
    EXPECT_EQ(TimesPlayed("colorPick1") + TimesPlayed("colorPick2") + TimesPlayed("colorPick3"), 1);
    EXPECT_FALSE(game.Find<shared::Hand>()->Shown());
}

TEST_F(PaintingVisit, APalmOnTheScreenNeitherTakesTheBrushNorHoldsBackTheNextButton) {
    host->Start();
    Open("Koala");
    ASSERT_TRUE(AwaitPart(0));
    game.Press(OnScreen(forehead - Vector{1.2f, 0}));
    game.Play(0.3f);
    // The palm is a second finger with the index 1. It is not lifted again, so the scribble and
    // the next button further down must work while it still rests there.
    game.Press(OnScreen({0, -1.5f}), 1);
    game.Play(0.3f);
    for (float x = -1; x < 1.2f; x += 0.2f) game.Move(OnScreen(forehead + Vector{x, 0}));
    game.Release();
    game.Play(1); // the sparks are gone
    EXPECT_THAT(Seen(forehead), Is(red));
    // This point lies on the straight line from the forehead at y 2.6 to the palm at y -1.5, so it
    // would be red if the two touches were taken for one stroke.
    EXPECT_THAT(Seen({0, 0.1f}), Is(white)); // no line joins the two
    Scribble();
    game.Release();
    game.Play(0.3f);
    EXPECT_TRUE(NextShown());
}

TEST_F(PaintingVisit, APartThatAlsoCompletesByItselfSkipsNoOther) {
    host->Start();
    Open("Penguin");
    Loop().autoComplete = true;
    Loop().autoCompleteTimeout = 3; // longer than the next part takes to come
    ASSERT_TRUE(AwaitPart(0));
    Scribble();
    game.Release();
    game.Tap(At("Screen/Next"));
    // Longer than the timeout of 3, so a countdown left over from the first part would have ended
    // by now and skipped the second.
    game.Play(8);
    ASSERT_EQ(Loop().Part(), 1);
    Scribble();
    game.Release();
    game.Play(1);
    // This tap starts the wait afresh. Without it 1 + 2.5 = 3.5 would exceed the timeout of 3, and
    // the part would already be over at the next check.
    game.Tap(OnScreen({}));
    game.Play(2.5f);
    EXPECT_EQ(Loop().Part(), 1);
    EXPECT_TRUE(AwaitPart(2));
}

TEST_F(PaintingVisit, StrokesOutOfTurnLeaveNoMarkWhateverThePauses) {
    // Pausing and resuming must not switch painting on when no part is waiting for it, so the
    // stroke across the forehead follows at once.
    const auto pauseAndStroke = [&] {
        host->SetPaused(true);
        host->SetPaused(false);
        game.Drag(OnScreen(forehead - Vector{1, 0}), OnScreen(forehead + Vector{1, 0}), 0.1f);
    };
    host->Start();
    Open("Koala");
    pauseAndStroke();
    ASSERT_TRUE(AwaitPart(0));
    // The stroke begins before the pause and ends within it; neither the move nor the release may
    // leave paint behind after resuming.
    game.Press(OnScreen({-4, 0}));
    host->SetPaused(true);
    game.Move(OnScreen(forehead));
    game.Release();
    host->SetPaused(false);
    EXPECT_EQ(Loop().CompletenessAmount(), 0);

    ColourAll();
    game.Play(1);
    pauseAndStroke();
    Finish("Restart");
    EXPECT_EQ(host->Events().back(), "Restart");
    ASSERT_TRUE(AwaitPart(0));
    EXPECT_THAT(Seen(forehead), Is(white));

    Scribble();
    game.Release();
    game.Tap(At("Screen/Next"));
    // No part is current at this moment, yet the colours of the part already done must reach the
    // map.
    PressBack(); // while the next part is still to come
    Await<MapController>();
    EXPECT_EQ(host->Events().back(), "ExitToGameMetaScreen");
    EXPECT_THAT(SeenOnMap("Koala", forehead), Is(red));
}

TEST_F(PaintingVisit, TheConfigurationIsAskedForThriceAndThenTakenFromThePackage) {
    // Starts a visit with this address and returns the share of a part that must be painted.
    // ComeAgain at the end gives the next call a fresh visit.
    const auto shareNeeded = [&](const std::string& url) {
        host->record.Set("configUrl", url);
        host->record.Set("childAge", "AGE_0_3");
        host->Start();
        EXPECT_TRUE(game.WaitUntil([&] { return bool(game.Find<MapController>()); }));
        const float threshold = game.Find<GameManager>()->Threshold();
        ComeAgain();
        return threshold;
    };
    const TemporaryFolder folder;
    // The entry for the child's age wins over the one without an age, although it comes second,
    // and "age_0_3" matches "AGE_0_3" whatever the case.
    ASSERT_TRUE(WriteFile(folder / "good.json",
                          R"({ "CompletenessByAge": [{ "Completeness": 0.1 }, { "Age": "age_0_3", "Completeness": 0.5 }] })"));
    ASSERT_TRUE(WriteFile(folder / "empty.json", R"({ "CompletenessByAge": [] })"));
    ASSERT_TRUE(WriteFile(folder / "other.json", "{}"));
    devserver::DevServer server(folder.Path());
    // The first request gets no answer, so the value 0.5 proves that the visit asks again.
    server.Misbehave("/good.json", {.never = true, .times = 1});
    EXPECT_EQ(shareNeeded(server.Url("/good.json")), 0.5f);
    // An empty list is an accepted answer with its own default of 0.8. An answer without the list
    // is refused, asked for three times in all, and then replaced by the package's 0.65.
    EXPECT_EQ(shareNeeded(server.Url("/empty.json")), 0.8f);
    EXPECT_EQ(shareNeeded(server.Url("/other.json")), 0.65f);
    EXPECT_EQ(server.Count("/other.json"), 3);
    // The file exists and holds 0.5, but an address of this kind is not followed, so the package's
    // value is used.
    EXPECT_EQ(shareNeeded("file://" + (folder / "good.json").string()), 0.65f);
}

TEST_F(PaintingVisit, OnItsMockRecordItTellsTheHostNothing) {
    const TemporaryFolder folder;
    // The scene builds on the normal one and changes two settings of GameManager. With the mock
    // record, progress goes to the device's Preferences and not to the host.
    ASSERT_TRUE(WriteFile(folder / "Trial.json", R"({ "uses": "painting", "template": "Vellicor_RootScene",
        "GameManager": { "UseLocalConfig": true, "switches": { "UseMockInitializeProtocol": true } } })"));
    played.folders.push_back(folder.Path());
    played.scene = "Trial";
    ComeAgain();
    host->Start();
    Open("Koala");
    EXPECT_THAT(host->Ids(), testing::IsEmpty());
    EXPECT_THAT(Preferences::GetString("Progress"), testing::HasSubstr("Koala"));
}

TEST_F(PaintingVisit, ADevelopersResetAlsoForgetsTheColours) {
    // Has to be set before Start, or the developer buttons are not there to tap.
    host->record.Set("dev", true);
    host->Start();
    Open("Koala");
    ColourAll();
    Finish("Complete");
    Await<MapController>();
    Object& buttons = *game.Find<shared::DeveloperButtons>()->object;
    game.Tap(*buttons.At("ResetProgress"));
    // Completes the koala again after the reset. The map shows colours only for a completed
    // picture, so white now proves that the colours themselves are gone.
    game.Tap(*buttons.At("UnlockNext"));
    EXPECT_EQ(host->Progress()["CompletedLevels"].Compact(), R"(["Koala"])");
    EXPECT_THAT(SeenOnMap("Koala", forehead), Is(white));
}
