/*
 * Plays the game from outside, with taps, drags and simulated time, and checks what a child or the
 * host would notice: scenes, sounds, saved progress and reported events. The fixture's helpers
 * build on each other: Enter goes from saved progress through the book to a level that awaits its
 * turn, and Open, Take and Bring work from there. Hiding places may differ between runs, so the
 * tests look hideouts up by their figures instead of naming them.
 */
#include "common/widgets/HintPointer.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"
#include "games/seek/Games.h"
#include "games/seek/level/LevelController.h"
#include "games/seek/level/LevelScrollController.h"
#include "games/seek/map/BookController.h"
#include "games/seek/tools/SearchController.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/testing/GameTest.h"

using namespace engine;
using namespace seek;
using testing::ElementsAre;

namespace {

struct SeekVisit : shared::GameTest {
    explicit SeekVisit(int brand = 0) : GameTest(Games().at(brand)) {}

    Ref<BookController> Book() const { return game.Find<BookController>(); }
    Ref<LevelController> Level() const { return game.Find<LevelController>(); }
    LevelScrollController& Scroll() const { return *game.Find<LevelScrollController>(); }
    int Saved() const { return int(host->Progress()["CurrentLevelIndex"].AsInteger()); }
    bool HandShown() const {
        return std::ranges::any_of(game.FindAll<common::HintPointer>(), [](auto hand) { return hand->Shown(); });
    }

    // Progress is set before the start, because the game reads it while it sets up the visit.
    void OpenBook(int level) {
        host->SetProgress(Format(R"({{ "CurrentLevelIndex": {0} }})", level));
        host->Start();
        AwaitBook();
    }
    void AwaitBook() {
        // The book exists before the cover is lifted, so one more second passes before a test
        // touches it.
        ASSERT_TRUE(game.PlayUntil([&] { return bool(Book()); }));
        game.Play(1);
    }
    void TapTile(int level) {
        // Returning the tap leaves the function, so FAIL is reached only if no tile has this
        // level.
        for (const Ref<TileController>& tile : game.FindAll<TileController>())
            if (tile->LevelIndex() == level) return game.Tap(*tile->object);
        FAIL() << "no tile " << level;
    }
    void AwaitTurn() {
        // A level that is busy does not take the child's next move yet, so existence alone is not
        // enough.
        ASSERT_TRUE(game.PlayUntil([&] { return Level() && !Level()->Busy(); }));
        game.Play(1);
    }
    // The same number is saved and tapped, so the level is the child's current one and winning it
    // raises the progress by one.
    void Enter(int level) {
        OpenBook(level);
        TapTile(level);
        AwaitTurn();
    }

    // By the figure's name, or "" for the first that is to be found.
    Hideout& HideoutOf(const std::string& name = "") const {
        // An empty name skips spiders, so opening the result never ends a level by a spider. A
        // hideout whose figure was found has none assigned and is passed over, which makes
        // repeated calls go from figure to figure.
        for (const Ref<Hideout>& hideout : Level()->Hideouts())
            if (const auto figure = hideout->AssignedCharacter;
                figure && (name.empty() ? !figure->IsSpider() : figure->object->name == name))
                return *hideout;
        // Thrown, not asserted, because a fatal assertion cannot leave a function that returns a
        // reference.
        throw std::runtime_error("nobody hides");
    }
    Vector PointOf(const Hideout& hideout) const { return Scroll().OnScreen(*hideout.object, hideout.Markers.SonarDock); }
    void ScrollTo(const Hideout& hideout) {
        const Vector sky = game.screenSize * Vector{0.5f, 0.8f};
        // A hideout right of the middle is fetched by dragging left, and the other way round,
        // until it is within 250 of the middle. The limit of eight drags ends the loop for
        // hideouts near the level's ends, which may never get that close.
        for (int drags = 0; drags < 8 && std::abs(PointOf(hideout).x - sky.x) > 250; ++drags) {
            game.Drag(sky, sky + Vector{PointOf(hideout).x > sky.x ? -150.f : 150.f, 0}, 0.4f);
            // The scroll gets time to settle, since the next round measures the hideout's place
            // anew.
            game.Play(0.8f);
        }
    }
    void Open(const Hideout& hideout) {
        ScrollTo(hideout);
        // The tap must reach this very hideout: if another lies over it, this one keeps its figure
        // and the second assertion names it. These assertions only leave Open, so a test that must
        // stop too wraps the call.
        game.Tap(PointOf(hideout));
        ASSERT_TRUE(Level()->Busy());
        ASSERT_FALSE(hideout.AssignedCharacter) << hideout.object->name << " is covered";
    }
    SearchTool& Take(SearchType kind) {
        // The finger stays down after this, since a tool is held as long as the press lasts. The
        // test has to call Release itself.
        game.Press(game.Find<SearchToolPanel>()->PlaceOf(kind));
        game.Play(0.4f);
        return *game.Find<SearchToolPanel>()->HeldTool();
    }
    void Bring(SearchTool& tool, const Character& figure, Vector aside = {}) {
        const Vector finger = game.screenSize * Vector{0.5f, 0.02f};
        game.Move(finger);
        // The first move puts the tool at a known finger position, and its search point is read
        // there, so the offset between finger and tool cancels out. With the finger at (500, 15),
        // the search point at (500, 115) and the figure at (700, 300), the finger goes to (700,
        // 200). A nonzero aside misses the figure by that much.
        game.Move(finger + Scroll().OnScreen(figure.SearchPoint()) + aside - tool.SearchPoint());
    }
    std::vector<std::string> Achievements() const {
        std::vector<std::string> all;
        for (const Json& message : host->messages)
            if (message["eventName"].AsText() == "Achieved") all.push_back(message["parameters"].AsText());
        return all;
    }
};

// Runs a test once for each brand; the parameter is the position in Games(), 0 for kovinks and 1
// for pomko.
struct BothBrands : testing::WithParamInterface<int>, SeekVisit {
    BothBrands() : SeekVisit(GetParam()) {}
};
INSTANTIATE_TEST_SUITE_P(Seek, BothBrands, testing::Values(0, 1));

}

TEST_P(BothBrands, TheFirstVisitTeachesItselfAndIsReported) {
    // A negative index must count as a fresh start at level 0.
    OpenBook(-3);
    EXPECT_TRUE(HandShown());
    TapTile(1);
    game.Play(1);
    ASSERT_TRUE(Book()) << "that tile is locked";
    TapTile(0);
    AwaitTurn();
    EXPECT_EQ(TimesPlayed("kovinks_tutor_glass"), 1);

    Hideout& hideout = HideoutOf();
    Bring(Take(SearchType::Loupe), *hideout.AssignedCharacter);
    game.Release();
    EXPECT_EQ(TimesPlayed(GetParam() ? "pomka_tutor_4" : "kovinks_tutor_4"), 1);
    Open(hideout);
    // The win is saved as soon as the hideout opens, while the level still plays its ending.
    EXPECT_EQ(Saved(), 1) << "before all shows";
    AwaitBook();
    PressBack();

    // The three achievements are taking the loupe (200), seeing the figure with it (300) and
    // opening its hideout (400). Back in the book then gives Exit.
    EXPECT_THAT(host->Events(),
                ElementsAre("Start", "GameMetaScreenStart", "GameStart", "Achieved 200", "Achieved 300", "Achieved 400",
                            "GameEnd", "Victory", "ExitToGameMetaScreen", "GameMetaScreenStart", "Exit"));
    // The loupe was laid down before the hideout was opened, yet it is reported, because an
    // inspected figure names its own tool. Patterns stand for the hideout, which is not fixed. The
    // second brand maps names to codes and adds the available tools.
    EXPECT_THAT(Achievements().back(),
                testing::MatchesRegex(
                    GetParam()
                        ? R"(\{"AvailableTools":"\[tool1\]","HidingType":"shelter[0-9]+","ObjectFound":"protagonist",)"
                          R"("ObjectFoundDetailed":"char1","Tool":"tool1"\})"
                        : R"(\{"HidingType":"[A-Z].+","ObjectFound":"nuvi","ObjectFoundDetailed":"Bodrik","Tool":"Loupe"\})"));
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.show_recommend_without_catalog_btn"));
}

TEST_F(SeekVisit, TheFirstLessonGoesOnPointingIfTheLoupeIsTakenAgain) {
    Enter(0);
    // The figure is seen but its hideout not opened, so the lesson is still unfinished when the
    // loupe is taken a second time.
    Bring(Take(SearchType::Loupe), *HideoutOf().AssignedCharacter);
    game.Release();
    game.Play(1);
    Take(SearchType::Loupe);
    game.Release();
    game.Play(1);
    EXPECT_TRUE(HandShown());
}

TEST_F(SeekVisit, ASwipeThatComesBackStartsNoLevel) {
    OpenBook(0);
    const Vector tile = OnScreen(*game.FindAll<TileController>().front()->object);
    game.Press(tile);
    // The finger ends where it began, so comparing the two ends would take this for a tap; the
    // farthest point, 40 away, must count. The drag of 20 below still starts the level, so the
    // limit lies between the two.
    for (const float aside : {15.f, 40.f, 0.f}) game.Move(tile + Vector{aside, 0});
    game.Release();
    EXPECT_FALSE(game.PlayUntil([&] { return bool(Level()); }, 3));
    game.Drag(tile, tile + Vector{20, 0});
    AwaitTurn();
}

TEST_F(SeekVisit, ALayerIsExportedAsItWasBuilt) {
    Enter(0);
    auto records = LoadRecord<std::vector<LevelData>>(*host->scope, "LevelCatalog").value().front().Hideouts;
    std::erase_if(records, [](const HideoutData& one) { return one.Layer != 1; });
    // What the level exports is compared with the catalog's own records of layer 1: same count,
    // same first name, and a position that may differ by less than 0.01 after the way into the
    // scene and back. With 0 as the second argument nothing is exported.
    const std::vector<HideoutData> exported = Level()->Export(1);
    ASSERT_EQ(exported.size(), records.size());
    EXPECT_EQ(exported.at(0).Name, records.at(0).Name);
    EXPECT_LT(Distance(exported[0].Position, records[0].Position), 0.01);
    EXPECT_TRUE(Level()->Export(1, 0).empty());
}

TEST_P(BothBrands, EveryLevelCanBeWon) {
    host->Start();
    // Fewer frames for each simulated second keep nine whole levels quick.
    host->scope->frameRate = 15;
    AwaitBook();
    for (int level = 0; level < 9; ++level) {
        if (level == 3 || level == 6) {
            // Three levels share an opening of two pages, and the book opens at the level just
            // won. Before level 3 that is page 0 (3 / 3 * 2 - 2), before level 6 page 2, so the
            // next tile needs a turn of the page.
            EXPECT_EQ(Book()->CurrentPageIndex(), level / 3 * 2 - 2) << "it opens where the won level lies";
            game.Tap(At("Next"));
            game.Play(1.2f);
        }
        TapTile(level);
        do {
            AwaitTurn();
            // Hideouts are opened without a tool. Without the wrapper a failed Open would leave
            // the loop running on the same hideout for ever.
            ASSERT_NO_FATAL_FAILURE(Open(HideoutOf())) << "level " << level;
        } while (!Level()->NotFoundCharacters().empty());
        AwaitBook();
        ASSERT_EQ(Saved(), level + 1);
    }
    EXPECT_FALSE(game.PlayUntil([&] { return HandShown(); }, 25)) << "there is nothing left to point at";
}

TEST_F(SeekVisit, TheSpiderStartsTheLevelAgainWithEverybodyWhereTheyWere) {
    // One entry for each hideout in order, with a dot for an empty one, so that equal texts mean
    // equal hiding places.
    const auto places = [&] {
        std::string all;
        for (const Ref<Hideout>& one : Level()->Hideouts())
            all += one->AssignedCharacter ? one->AssignedCharacter->object->name : ".";
        return all;
    };
    Enter(3);
    const std::string before = places();
    // Taken before Open, because afterwards HideoutOf() names another hideout.
    const Vector target = HideoutOf().object->WorldPosition();
    Open(HideoutOf());
    game.Play(1.2f);
    EXPECT_NEAR(Scroll().Middle(), target.x, 0.01);
    // While the level is busy the camera is centred on the opened hideout with a wide view of 75;
    // by the next turn the view is back at 60.
    EXPECT_EQ(Scroll().GetCamera().fieldOfView, 75);
    AwaitTurn();
    EXPECT_EQ(Scroll().GetCamera().fieldOfView, 60);
    EXPECT_EQ(Scroll().GetCamera().object->z, -7);

    Open(HideoutOf(spider));
    AwaitTurn();
    // The figure found before the spider is hidden again too, and in its old place. The restart
    // counts as a second loop and leaves the progress alone.
    EXPECT_EQ(places(), before);
    EXPECT_EQ(host->properties["GameLoop"].AsInteger(), 2);
    EXPECT_EQ(Saved(), 3);
}

TEST_F(SeekVisit, EachToolFindsOnlyItsOwnFigures) {
    Enter(5);
    Hideout& hideout = HideoutOf(Level()->NotFoundCharacters()[0]->object->name);
    Character& figure = *hideout.AssignedCharacter;
    ScrollTo(hideout);
    Bring(Take(SearchType::Sound), figure);
    game.Release();
    game.Play(1);
    // The ear held right over the figure does nothing, since this figure belongs to the light.
    EXPECT_EQ(figure.CurrentState(), SearchState::Hidden);

    SearchTool& light = Take(SearchType::Light);
    // A light 100 beside the figure is near enough to make it peek and the hint grow, but not to
    // inspect it; once the light is gone the figure ducks. The last try goes straight to the
    // figure.
    Bring(light, figure, {0, 100});
    EXPECT_TRUE(figure.Peeks());
    EXPECT_GT(light.HintScale(), 0.9f);
    game.Release();
    EXPECT_FALSE(figure.Peeks());
    game.Play(1);
    Bring(Take(SearchType::Light), figure);
    EXPECT_EQ(figure.CurrentState(), SearchState::Inspected);
}

TEST_F(SeekVisit, TheEarBeepsFasterNearAFigureAndHearsItAgainLater) {
    Enter(2);
    const auto beeps = [&](const std::string& id) { return shared::Sounds::Of(*Level()).IsPlaying(id); };
    ScrollTo(HideoutOf());
    Character& figure = *HideoutOf().AssignedCharacter;
    SearchTool& ear = Take(SearchType::Sound);
    game.Move(game.screenSize * Vector{0.5f, 0.98f}); // nobody hides in the sky
    EXPECT_TRUE(beeps("sonar_slow"));
    // At 200 from the figure the fast beeping must replace the slow one, not join it.
    Bring(ear, figure, {200, 0});
    EXPECT_TRUE(beeps("sonar_fast") && !beeps("sonar_slow"));
    Bring(ear, figure);
    EXPECT_EQ(figure.CurrentState(), SearchState::Inspected);
    // Back at the figure after four seconds the ear hears nothing new; after four more it hears
    // the figure once. The loop index is therefore also the expected count.
    for (const int again : {0, 1}) {
        game.Play(4);
        Bring(ear, figure);
        EXPECT_EQ(TimesPlayed("psst"), again);
    }
    game.Release();
    EXPECT_FALSE(beeps("sonar_slow") || beeps("sonar_fast"));
}

TEST_F(SeekVisit, AToolThatIsBlockedInTheHandIsPutBackOnce) {
    Enter(1);
    ScrollTo(HideoutOf());
    const Vector hideout = PointOf(HideoutOf());
    SearchTool& loupe = Take(SearchType::Loupe);
    // A second finger opens the hideout while the first still holds the loupe, and the busy level
    // takes the tool away. Neither the moves after that nor the late release may pick it up or put
    // it back again, hence the single sound.
    game.Press(hideout, 1);
    game.Release(1);
    for (int step = 0; step < 5; ++step) game.Move({300.f + 10 * step, 20});
    AwaitTurn();
    game.Move({500, 20});
    EXPECT_FALSE(loupe.Held());
    game.Release();
    game.Frame();
    EXPECT_EQ(TimesPlayed("kovinks_location_gravik_sidebar_put"), 1);
}

TEST_F(SeekVisit, AnIdleChildIsShownTheWay) {
    Enter(1);
    EXPECT_FALSE(HandShown());
    // The hand is not there at once but comes within four seconds of idleness, and taking a tool
    // sends it away.
    EXPECT_TRUE(game.PlayUntil([&] { return HandShown(); }, 4));
    Take(SearchType::Loupe);
    EXPECT_FALSE(HandShown());
}

TEST_F(SeekVisit, LeavingAtAnyMomentOfAWinOrALossLeadsToOneBook) {
    for (const bool wins : {true, false})
        for (float seconds = 0; seconds < (wins ? 8 : 14); seconds += 1.5f) {
            SCOPED_TRACE(testing::Message() << wins << " after " << seconds);
            host->scope->frameRate = 15;
            Enter(wins ? 0 : 3);
            Open(HideoutOf(wins ? "" : spider));
            game.Play(seconds);
            PressBack();
            // The second press comes while the first is still being carried out; it must neither
            // leave the visit nor open a second book.
            PressBack();
            game.Play(10);
            EXPECT_EQ(game.FindAll<BookController>().size(), 1u);
            EXPECT_FALSE(Level() || Left());
            // A win counts even if the child leaves at second 0, for it is saved when the hideout
            // opens.
            EXPECT_EQ(Saved(), wins ? 1 : 3);
            ComeAgain();
        }
}

TEST_F(SeekVisit, ANarrowScreenSeesAsMuchOfALevel) {
    Enter(1);
    // The visible width at one distance is measured first on the usual screen; at 1024 by 768 the
    // camera must adapt so that the width stays the same.
    const float usual = Scroll().RestingView(3).Size().x;
    game.screenSize = {1024, 768};
    game.Play(0.1f);
    EXPECT_NEAR(Scroll().GetCamera().WorldBounds(3).Size().x, usual, 0.01f);
}
