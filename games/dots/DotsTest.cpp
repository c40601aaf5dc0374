#include "engine/drawing/Camera.h"
#include "engine/figures/Figure.h"
#include "engine/flow/Threads.h"
#include "engine/physics/Shape.h"
#include "engine/storage/JsonRecord.h"
#include "games/dots/Catalog.h"
#include "games/dots/Easel.h"
#include "games/dots/FigurePart.h"
#include "games/dots/Games.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/testing/GameTest.h"

using namespace engine;
using namespace dots;
using testing::ElementsAre;

TEST(Joining, ChainsDeadEndsAndThePartThatWaits) {
    Joining joining({{{0, 0}, {1, 0}, {1, 1}, {0, 1}}, {{3, 0}, {4, 0}, {4, 1}}});
    const auto touch = [&](std::initializer_list<Vector> points) {
        for (const Vector point : points)
            if (const auto dot = joining.DotAt(point, 0.3f, 0.8f)) joining.Visit(*dot);
        std::string states;
        for (const DotId dot : joining.Dots()) states += " rSAnw."[int(joining.StateOf(dot))];
        return states;
    };
    EXPECT_EQ(touch({{0, 0}, {1, 1}, {3, 0}}), "SAnAwww"); // no neighbour, and another colour
    EXPECT_EQ(touch({{1, 0}, {0, 0}}), "nSAnwww");         // never back along its own line
    joining.Lift();
    EXPECT_EQ(touch({}), "rrrrrrr");
    EXPECT_EQ(touch({{1, 1}, {1, 0}}), "r.rrwww"); // a dead end: the part is still the one being drawn
    joining.Lift();
    EXPECT_EQ(joining.Missing().size(), 2u); // so no hint points at the other
    EXPECT_EQ(touch({{1, 1}, {0, 1}, {0, 0}}), "....rrr");
    EXPECT_FALSE(joining.Completed());
    EXPECT_EQ(touch({{3, 0}, {4, 1}, {4, 0}, {3, 0}}), ".......");
    EXPECT_TRUE(joining.Completed());

    joining = Joining({{{0, 0}, {1, 0}}, {{3, 0}}}); // a mere stroke, and a lone dot
    EXPECT_EQ(touch({{0, 0}, {1, 0}}), "...");
}

TEST(Joining, ADotThatStandsAloneIsTakenFromFartherAway) {
    const Joining joining({{{0, 0}, {0.7f, 0}, {3, 3}}});
    EXPECT_EQ(joining.DotAt({3, 2.3f}, 0.3f, 0.8f), (DotId{0, 2}));
    EXPECT_FALSE(joining.DotAt({3, 2.1f}, 0.3f, 0.8f));
    EXPECT_FALSE(joining.DotAt({0, 0.4f}, 0.3f, 0.8f));
}

TEST(Joining, TheNextDotIsTakenFromFartherAwayThanOneBesideTheWay) {
    Joining joining({{{0, 0}, {2, 0}, {1, 3}}, {{2, 0.7f}, {3, 0.7f}}});
    constexpr Vector beside{2, -0.6f};
    EXPECT_FALSE(joining.DotAt(beside, 0.3f, 0.8f));
    joining.Visit({0, 0});
    EXPECT_EQ(joining.DotAt(beside, 0.3f, 0.8f), (DotId{0, 1}));
    EXPECT_FALSE(joining.DotAt({1.3f, 0}, 0.3f, 0.8f));
}

TEST(UserProgress, IsBroughtInLineWithTheDatabase) {
    const std::pair<const char*, const char*> cases[] = {
        {"{}", "a"},
        {R"({"Levels":null})", "a"},
        {R"({"Levels":[{"Name":"a","State":0},{"Name":"gone","State":1}]})", "b"},
        {R"({"Levels":[{"Name":"c","State":1}]})", "c"},
        {R"({"Levels":[{"Name":"a","State":7}]})", "a"},
        {R"({"Levels":[{"Name":"a","State":0},{"Name":"b","State":0},{"Name":"c","State":0}]})", "none"}};
    for (const auto& [text, opened] : cases) {
        UserProgress progress = *FromJsonText<UserProgress>(text);
        progress.Actualize({"a", "b", "c"});
        EXPECT_EQ(progress.Opened().value_or("none"), opened) << text;
    }
}

namespace {

struct DotsVisit : shared::GameTest {
    DotsVisit() : GameTest(Games().front()) {}

    Easel& Paper() { return *game.Find<Easel>(); }
    Database Pictures() { return *LoadRecord<Database>(*host->scope, "Database"); }
    Vector OnScreen(DotId dot) { return Camera::Main()->WorldToScreen(Paper().object->ToWorld(Paper().Rules().PlaceOf(dot))); }
    void AwaitDots() {
        ASSERT_TRUE(game.PlayUntil([&] { return Paper().Drawing(); }, 8));
        game.Frame();
    }
    void DrawAll() {
        AwaitDots();
        for (int strokes = 0; strokes < 60 && !Paper().Rules().Completed(); ++strokes) {
            const Segment next = Paper().Rules().Missing().front();
            game.Drag(OnScreen(next.from), OnScreen(next.to), 0.05f);
        }
        ASSERT_TRUE(Paper().Rules().Completed());
        game.Frame();
    }
    void AwaitCatalog() {
        ASSERT_TRUE(game.PlayUntil([&] { return host->properties["Screen"] == "GameMetaScreen"; }, 15));
    }
    void TapSlot(int index) { game.Tap(*game.Find<Catalog>()->Slot(index).object); }
};

}

TEST_F(DotsVisit, AFirstPictureIsShownDrawnSavedAndFollowedByTheNext) {
    host->SetProgress("broken");
    host->Start();
    AwaitDots();
    EXPECT_TRUE(game.PlayUntil([&] { return game.Find<shared::Hand>()->Shown(); }, 1.2f));
    game.Press(OnScreen({0, 0}));
    EXPECT_FALSE(game.Find<shared::Hand>()->Shown());
    for (const int index : {1, 2, 0}) game.Move(OnScreen({0, index}));
    game.Frame();
    EXPECT_EQ(host->Progress().Compact(), R"({"Levels":[{"Name":"watermelon","State":0},{"Name":"gift","State":1}],)"
                                          R"("TutorialVoicePlayed":false,"IntroFingerPlayed":false})");
    game.Release();
    AwaitCatalog();
    EXPECT_EQ(TimesPlayed("lockOpen"), 1);
    TapSlot(2);
    EXPECT_EQ(TimesPlayed("slotClick"), 0);
    TapSlot(0);
    TapSlot(1);
    AwaitDots();
    EXPECT_EQ(host->properties["Level"], "watermelon");
    EXPECT_EQ(host->properties["LaunchFrom"], "GameMetaScreen");
    PressBack();
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.show_recommend_without_catalog_btn"));
    EXPECT_THAT(host->Events(), ElementsAre("GameStart", "Achieved 200", "Achieved 300", "Achieved 400", "GameEnd", "Victory",
                                            "GameMetaScreenStart", "GameStart"));
    ComeAgain();
    host->Start();
    AwaitDots();
    EXPECT_EQ(host->properties["Level"], "gift");
    EXPECT_EQ(TimesPlayed("start_single_color"), 1);
}

// As when a link restarts the app: the scenes go first.
TEST_F(DotsVisit, MayEndWhileItsProgressIsDue) {
    Post([&] {
        host->Start();
        for (Object* scene : host->scope->Scenes()) scene->Destroy();
    });
    game.Play(1);
    EXPECT_THAT(game.TakeFaults(), ElementsAre());
}

TEST_F(DotsVisit, ALineBeginsAtTheDotThatASmallFingerMeant) {
    host->SetProgress(R"({ "Levels": [{ "Name": "boat", "State": 1 }] })");
    host->Start();
    AwaitDots();
    const Vector meant = OnScreen({2, 1}), beside = OnScreen({1, 2});
    game.Press(meant + (meant - beside) * 0.9f);
    EXPECT_EQ(Paper().Rules().Selected(), (DotId{2, 1}));
}

TEST_F(DotsVisit, AStraightLineFromDotToDotMeetsNoOtherOnItsWay) {
    host->Start();
    AwaitDots();
    for (const FigureInfo& figure : Pictures().FigureInfos) {
        const Joining fresh(figure.Contours());
        for (const Segment& line : fresh.Missing())
            for (const auto& [from, to] : {line, Segment{line.to, line.from}}) {
                Joining joining = fresh;
                joining.Visit(from);
                std::optional<DotId> met;
                for (float share = 0; !met && share < 1; share += 0.01f)
                    met = joining.DotAt(Between(joining.PlaceOf(from), joining.PlaceOf(to), share), Paper().reach,
                                        Paper().farthestReach);
                EXPECT_EQ(met, to) << figure.Name << " " << from.part << ":" << from.index << " to " << to.index;
            }
    }
}

TEST_F(DotsVisit, APauseDropsTheLineUnderTheFinger) {
    host->Start();
    AwaitDots();
    game.Press(OnScreen({0, 0}));
    host->SetPaused(true);
    game.Move(OnScreen({0, 1}));
    host->SetPaused(false);
    game.Move(OnScreen({0, 2}));
    EXPECT_FALSE(Paper().Rules().Selected());
    EXPECT_EQ(Paper().Rules().Missing().size(), 3u);
}

TEST_F(DotsVisit, EveryPictureCanBeDrawnAndTheLastEndsTheVisit) {
    host->Start();
    const int count = int(Pictures().FigureInfos.size());
    for (int index = 0; index < count; ++index) {
        ASSERT_NO_FATAL_FAILURE(DrawAll()) << index;
        if (index + 1 == count) break;
        AwaitCatalog();
        TapSlot(index + 1);
    }
    EXPECT_TRUE(game.PlayUntil([&] { return Left(); }, 15));
    EXPECT_EQ(host->properties["GameLoopsFinished"], count);

    ComeAgain(); // with nothing open, any picture comes up, and the gallery after it
    host->Start();
    DrawAll();
    AwaitCatalog();
    EXPECT_EQ(host->Count("game.bi.save_progress"), 0);
}

TEST_F(DotsVisit, DotsLieAFingerApartAndFillingsCoverTheirContours) {
    host->Start();
    game.Frame();
    for (const FigureInfo& figure : Pictures().FigureInfos) {
        SCOPED_TRACE(figure.Name);
        std::vector<Vector> seen;
        for (const std::vector<Vector>& contour : figure.Contours()) {
            for (const Vector dot : contour) {
                for (const Vector other : seen) EXPECT_GT(Distance(dot, other), Paper().reach * 1.4f);
                seen.push_back(dot);
            }
            const Mesh mesh = FillingOf(contour, {4, 4});
            const auto corner = [&](std::size_t i) { return mesh.corners[mesh.triangles[i]].at; };
            float area = 0;
            for (std::size_t i = 0; i < mesh.triangles.size(); i += 3)
                area += std::abs(SignedArea({corner(i), corner(i + 1), corner(i + 2)}));
            EXPECT_NEAR(area, std::abs(SignedArea(contour)), 0.001f);
        }
    }
}

TEST_F(DotsVisit, TheMascotWatchesOnEveryScreen) {
    host->Start();
    AwaitDots();
    for (const Vector size : {Vector{1024, 768}, {1280, 720}, {1680, 720}}) {
        game.screenSize = size;
        game.Play(0.1f);
        const Box mascot = At("Room/Gravik").Get<Figure>().WorldBounds(), view = Camera::Main()->WorldBounds();
        EXPECT_TRUE(view.Contains(mascot.min) && view.max.x > mascot.max.x - 0.2f) << size.x;
    }
}
