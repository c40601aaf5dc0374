// The packaged catalog in the real app, with all games.
#include "app/catalog/TileCatalogManager.h"
#include "app/catalog/islands/GiftBoxPromoPopupManager.h"
#include "app/catalog/islands/IslandView.h"
#include "app/catalog/testing/TestCatalog.h"
#include "app/data/DatabaseHandle.h"
#include "app/data/PlayerPrefsHelper.h"
#include "app/onboarding/testing/TestParent.h"
#include "common/log/LogRecorder.h"
#include "common/widgets/ErrorPopup.h"
#include "engine/base/Strings.h"
#include "engine/canvas/Button.h"
#include "engine/scene/SceneLoad.h"
#include "engine/sound/Mixer.h"
#include "kit/GameProtocol.h"
#include "program/testing/WholeApp.h"

using namespace engine;
using namespace app;
using namespace app::catalog;

namespace {

using program::WholeApp;

CatalogConfig Packaged() {
    return *FromJsonText<CatalogConfig>(TestCatalog::PackagedConfig());
}

// Begins each test in the catalog with a signed-in child. A fatal failure in SetUp keeps
// GoogleTest from running the test's body, so the tests can take the catalog for granted.
struct Catalog : testing::Test {
    void SetUp() override {
        TestApp::SignIn(7);
        ASSERT_TRUE(app.StartsToCatalog());
    }

    // Shows a catalog of one tile, which is named "tile".
    void ShowOnly(const std::string& target) {
        // The target goes into the text as it is, so it must be a complete JSON object. It is
        // captured by copy because the host keeps the function after ShowOnly has returned.
        app.services().catalog.host.LoadConfig = [target](const std::string&) {
            return Ready(std::optional(R"({"sections": [{"containers": [{"tiles": [{"tech-name": "tile", "target": )" + target +
                                       "}]}]}]}"));
        };
        const Task<> shown = app.services().catalog.RunCatalog(GameConnectionStatus::Online);
        ASSERT_TRUE(app.PlayUntil([&] { return shown.Done(); }));
    }

    WholeApp app;
};

// Follows the child from game to game inside the running app. The helpers assert, which ends only
// the helper itself, so callers wrap them in ASSERT_NO_FATAL_FAILURE to stop the test as well.
struct Maps : Catalog {
    // In the game that runs.
    Object& Named(const std::string& name) {
        Object* found = nullptr;
        // A later object of the same name replaces the one found only if it is active, so the
        // result is the last active one, or the first of all if none is active. An object named
        // "Back" counts only if a button is found on it.
        app->Root().Walk(Search::All, [&](Object& one) {
            if (one.name == name && (!found || one.Active()) && (name != "Back" || one.Find<Button>())) found = &one;
            return true;
        });
        return found ? *found : throw std::runtime_error("nothing is named '" + name + "'");
    }
    void Reach(const std::string& gameId) {
        // Plays() is asked first, because WebGameInfo is dereferenced right after it.
        ASSERT_TRUE(app.PlayUntil([&] { return app.Plays() && app.root().global().WebGameInfo->id == gameId; })) << gameId;
        // Gives the new game time to settle before the next tap.
        app.Play(2.5f);
    }
    void TapAndReach(const std::string& name, const std::string& gameId) {
        app->Tap(Named(name));
        Reach(gameId);
    }
};

struct EveryTile : Catalog, testing::WithParamInterface<std::string> {};

}

TEST_P(EveryTile, StartsItsGameAndTheChildComesBackToIt) {
    const Ref<TilePicture> picture = app.Cell(GetParam()).object->FindBelow<TilePicture>();
    // Only an expectation, so that the game is still tried if the picture stays away.
    EXPECT_TRUE(app.PlayUntil([&] { return bool(picture->sprite); }));
    const std::string gameId = app.Cell(GetParam()).Item().Target.Game->GameId;
    ASSERT_TRUE(app.Enter(GetParam()));
    // Checked while the game is open: the id must be stored at the start, not on the way back.
    EXPECT_EQ((*Json::Parse(PlayerPrefsHelper::LoadPrefs("catalog-tesmar@1:save").Or("")))["last_game"], gameId);

    app.services().session.msgs.backButtonPressed();
    ASSERT_TRUE(app.ReachesCatalog());
    // The catalog has to come back scrolled to the tile: on a screen 2000 wide, its x must lie
    // between 700 and 1300.
    EXPECT_NEAR(app->ScreenPointOf(*app.Cell(GetParam()).object).x, app->screenSize.x / 2, 300);
}

// GoogleTest allows no hyphens in test names, so "cats-numbers" is listed as "cats_numbers".
INSTANTIATE_TEST_SUITE_P(, EveryTile, testing::ValuesIn(WholeApp::TileNames()),
                         [](const auto& tile) { return Replace(tile.param, "-", "_"); });

TEST_F(Catalog, WhatTheAppHasStoredAfterAVisitIsOutOfThePagesReach) {
    TestApp::SignIn(7);
    ASSERT_TRUE(app.StartsToCatalog());
    ASSERT_TRUE(app.Enter(WholeApp::TileNames().front()));
    // The stores are read after the app has ended, so that what it writes on its way out counts
    // too.
    app.Quit();

    std::set<std::string> keys;
    for (const SqlRow& row : DatabaseHandle()->All("SELECT _id FROM StringPersistedData UNION SELECT _id FROM IntPersistedData"))
        keys.insert(*row.Text(0));
    const Json preferences = *Json::Parse(*ReadFile(PrivateFolder() / "preferences.json"));
    for (const auto& [key, value] : preferences.Entries())
        if (!key.ends_with("Volume")) keys.insert(key); // fractions, which no page can read or move
    // With hardly any keys found, the loop below would pass without having shown anything.
    ASSERT_GT(keys.size(), 10u);
    // A save from the page's side must be refused for each stored key except WEB_INFO_KEY, where
    // it must succeed.
    for (const std::string& key : keys)
        EXPECT_EQ(PlayerPrefsHelper::SavePrefs(key, "forged"), key == TileCatalogInitializer::WEB_INFO_KEY) << key;
}

// Does without the fixture, whose SetUp would start the app before the language could be set.
TEST(CatalogGuide, IsHeardOutThoughTheWindowLosesTheFocusInEveryLine) {
    WholeApp app;
    app.options.language = Language::Rus;
    ASSERT_TRUE(app.StartsToCatalog());
    const Mixer& mixer = app->Get<Mixer>();
    for (const char* line : {"Catalog_step_1_teller", "Catalog_step_2_gravik_1", "Catalog_step_3_gravik_2"}) {
        const auto sounds = [&] { return std::ranges::count(mixer.Sounding(), line) > 0; };
        ASSERT_TRUE(app.PlayUntil(sounds, 10)) << line;
        // Half a second into the line the focus goes away for ten seconds. Once it is back, the
        // same line must be sounding within a second, or the child would miss the rest of it.
        app.Play(0.5f);
        app->SetFocus(false);
        app.Play(10);
        app->SetFocus(true);
        EXPECT_TRUE(app.PlayUntil(sounds, 1)) << line;
    }
    // A read that fails counts as "not yet", so the wait simply goes on.
    EXPECT_TRUE(app.PlayUntil([] { return RealmDatabase::ReadInt("newYearOnboardingComplete").Or(std::nullopt) == 1; }, 10));
}

TEST_F(Catalog, EveryIslandIsBuiltByItsGamesAndKeepsItsLevel) {
    for (const MainContainerItem& section : Packaged().Content) {
        // Looks the cell up at each call, since the catalog is left and the app restarted in
        // between, and a kept reference could outlive its cell. The cast throws if the section's
        // cell is no island.
        const auto level = [&] { return dynamic_cast<IslandView&>(app.Cell(section.TechName)).Level(); };
        for (int won = 1; won <= std::ssize(section.Games); ++won) {
            SCOPED_TRACE(Format("{0}, game {1}", section.TechName, won));
            ASSERT_TRUE(app.Enter(section.TechName));
            kit::GameProtocol::ExitToMap(true);
            ASSERT_TRUE(app.ReachesCatalog());
            if (won == 1) ASSERT_TRUE(app.StartsToCatalog()); // the gift waits over a restart
            app.Play(2.5f);
            app->Tap(*app.Find<GiftBoxPromoPopupManager>()->object);
            // Each win followed by its gift is worth one level, so after the third game the island
            // stands at 3.
            ASSERT_TRUE(app.PlayUntil([&] { return level() == won; }));
            app.Play(2);
        }
    }
    for (const char* sound : {"music_comics", "fx_click", "ny_present_1", "ny_present_4", "ny_present_apply"})
        EXPECT_GT(Mixer::Current().TimesPlayed(sound), 0) << sound;
    // Either of the two lines will do, so only their sum is checked.
    EXPECT_GT(Mixer::Current().TimesPlayed("ny_gravik_3") + Mixer::Current().TimesPlayed("ny_gravik_4"), 0);
    // One more start shows that the levels were stored and not merely displayed.
    ASSERT_TRUE(app.StartsToCatalog());
    for (const Ref<IslandView>& island : app->Root().FindAllBelow<IslandView>()) EXPECT_TRUE(island->IsComplete());
}

// Without the server, "garden" must be marked as offline, both at once and after a restart, while
// "bubbles" must not be, and "memory" must still start.
TEST_F(Catalog, OfflineMarksOnlyWhatHasNotBeenFetched) {
    app.server.Stop();
    ASSERT_TRUE(app.PlayUntil([&] { return !app.Cell("garden").IsOnline(); }));
    ASSERT_TRUE(app.StartsToCatalog());
    EXPECT_FALSE(app.Cell("garden").IsOnline());
    EXPECT_TRUE(app.Cell("bubbles").IsOnline());
    EXPECT_TRUE(app.Enter("memory"));
}

// The second cats tile is opened for the first time offline, so it has to manage with what the
// visit to the first one fetched.
TEST_F(Catalog, CatsThatWereFetchedOnceAskAloudOffline) {
    ASSERT_TRUE(app.Enter("cats-numbers"));
    app.services().session.msgs.backButtonPressed();
    ASSERT_TRUE(app.ReachesCatalog());
    app.server.Stop();
    ASSERT_TRUE(app.Enter("cats-shapes"));
    // Joins the names of the current sounds, so that one search finds "want_" inside whichever of
    // them has it.
    EXPECT_TRUE(app.PlayUntil([&] { return Contains(Join(app->Get<Mixer>().Sounding(), " "), "want_"); }));
}

TEST_F(Catalog, OpensFromThePackageWhenTheConfiguredOnesFail) {
    app.services().catalog.host.Config = [] {
        TileCatalogConfig config = TileCatalogConfig::GetDefault();
        // Takes away both sources: this address leads to nothing, and the back end answers 404 for
        // its own catalog below. What opens can then only come from the package.
        config.CfgUrl = "/backup/squidex-object/none";
        config.UseBackendConfig = true;
        return config;
    };
    app.server.Misbehave("/v1/apps/lintaro/catalog", {.status = 404});
    EXPECT_TRUE(app.Enter("memory"));
    app.services().session.msgs.backButtonPressed();
    ASSERT_TRUE(app.ReachesCatalog());
    EXPECT_EQ(app.Cell("memory").State(), CellState::ReadyToRun);
}

TEST_F(Catalog, ASlowSceneIsReportedAndStillStarted) {
    const common::LogRecorder log;
    const SceneLoad jam = LoadScene(app.root(), "TileCatalog/Stack", {.onTop = true, .held = true}); // holds up later loads
    const Task<> shown = app.services().catalog.RunCatalog(GameConnectionStatus::Online);
    // The limit is bracketed: at 19 seconds nothing may be reported, at 21 exactly one report must
    // be there.
    app.Play(19);
    EXPECT_EQ(log.Count("loading the catalog scene timed out"), 0);
    app.Play(2);
    EXPECT_EQ(log.Count("loading the catalog scene timed out"), 1);
    // The report must not give up the load: the task still waits, and letting the held scene go is
    // enough to reach the catalog.
    EXPECT_FALSE(shown.Done());
    jam.Activate();
    ASSERT_TRUE(app.ReachesCatalog());
    EXPECT_TRUE(app.Enter("memory"));
}

TEST_F(Catalog, WhatCannotBeHadLeadsBackToTheCatalogWithAWord) {
    // The first target names a game that does not exist, the second a known game whose
    // configuration cannot be found. Both must end in the popup with the catalog still there.
    for (const char* target : {R"({"type": "game", "gameId": "of-next-year"})",
                               R"({"type": "game", "gameId": "game-map", "configUrl": "main-cdn://none.json"})"}) {
        ShowOnly(target);
        app.TapTile("tile");
        EXPECT_TRUE(app.PlayUntil([&] { return bool(app.Find<common::SomeIssuePopup>()); })) << target;
        app.Play(2);
        EXPECT_TRUE(app.ShowsCatalog());
    }
}

TEST_F(Catalog, APartnersLinkOpensOnlyBehindTheGate) {
    std::vector<std::string> opened;
    app.services().catalog.host.OpenUrl = [&](const std::string& url) { opened.push_back(url); };
    ShowOnly(R"({"type": "partner", "name": "Zoo", "externalLink": "https://zoo.localhost"})");
    app.TapTile("tile");
    app.Play(2);
    // The tap alone must open nothing; the address may reach OpenUrl only after the gate is
    // passed.
    ASSERT_THAT(opened, testing::IsEmpty());
    TestParent::PassGate();
    EXPECT_THAT(opened, testing::ElementsAre("https://zoo.localhost"));
}

// Each game is left once by its own back button, which shows that it answers the map; then it is declared won.
TEST_F(Maps, EveryRoundOfTheGameMapLeadsToAGiftAndTheNextRound) {
    const Json config = *Json::Parse(*ReadFile(PackagedRoot() / "games/gamemap/tiles/game-map.json"));
    ASSERT_TRUE(app.Enter("game-map"));
    std::set<std::string> left;
    for (int round = 0; const Json& iteration : config["iterations"].Items()) {
        for (int index = 0; const Json& game : iteration["games"].Items()) {
            const std::string island = "Island" + std::to_string(index++), gameId = game["gameId"].AsText();
            SCOPED_TRACE(Format("round {0}, {1}", round, island));
            // insert reports true only for an id not met before, so a game that returns in a later
            // round is not left a second time.
            if (left.insert(gameId).second) {
                ASSERT_NO_FATAL_FAILURE(TapAndReach(island, gameId));
                ASSERT_NO_FATAL_FAILURE(TapAndReach("Back", "game-map"));
            }
            ASSERT_NO_FATAL_FAILURE(TapAndReach(island, gameId));
            kit::GameProtocol::ExitToMap(true);
            ASSERT_NO_FATAL_FAILURE(Reach("game-map"));
        }
        // No tap is needed here: after the last win of a round the map goes on to the gift by
        // itself.
        ASSERT_NO_FATAL_FAILURE(Reach("meta-game"));
        if (round == 0) { // the app ends before the gift is opened
            // The gift that was reached but not opened must be offered again when the map is
            // entered after a restart.
            ASSERT_TRUE(app.StartsToCatalog());
            ASSERT_TRUE(app.Enter("game-map"));
            ASSERT_NO_FATAL_FAILURE(Reach("meta-game"));
        }
        app->Tap(Named("Box"));
        app.Play(14);
        // The round is counted up inside the check, whose arguments are evaluated once: one gift
        // is expected after the first round, two after the second.
        EXPECT_EQ(std::ssize(app.services().gifts.GetCollectedGifts()), ++round);
        ASSERT_NO_FATAL_FAILURE(TapAndReach("Back", "game-map"));
    }
    app->Tap(Named("Back"));
    EXPECT_TRUE(app.ReachesCatalog());
}

TEST_F(Maps, ALevelOfTheBlockGameEarnsABuilding) {
    ASSERT_TRUE(app.Enter("velmira"));
    ASSERT_TRUE(app.PlayUntil([&] { return !Named("Intro").Active(); }));
    // The same level is first left and then won. Both ways lead back to the map, but only the win
    // may show the rebuilt house.
    for (const bool wins : {false, true}) {
        app->Tap(Named("BlueFun"));
        app.Play(1);
        ASSERT_NO_FATAL_FAILURE(TapAndReach("Option1", "blocks"));
        if (wins) kit::GameProtocol::ExitToMap(true);
        else app->Tap(Named("Back"));
        ASSERT_NO_FATAL_FAILURE(Reach("velmira_map"));
        EXPECT_EQ(Named("BlueFun").At("Rebuild")->Active(), wins);
    }
}

TEST_F(Catalog, WithoutTheGameMapALaunchEarnsPointsForTheChildsGifts) {
    app.backEnd.SetExperiments(R"({"client": {"game_map": {"active": false}}})");
    ASSERT_TRUE(app.StartsToCatalog());
    // Waits until the experiment has taken effect, since the launch below must happen with the map
    // switched off.
    ASSERT_TRUE(app.PlayUntil([&] { return app.services().gifts.IsInitialized && !app.services().IsMetaGameOnMap(); }));
    EXPECT_TRUE(app.Enter("memory"));
    ASSERT_TRUE(app.StartsToCatalog());
    ASSERT_TRUE(app.PlayUntil([&] { return app.services().gifts.IsInitialized; }));
    // Read after another restart, so the ten points of the one launch must have been stored.
    EXPECT_EQ(app.services().gifts.GetPoints(), 10);
}
