/*
 * Plays the developer scene through its own buttons: a test taps a launcher, waits while the
 * status shows that it is loading, and then looks whether the menu has gone. Configurations and
 * bundles come from a local DevServer or from a temporary repository folder. The tests fill these
 * step by step, so one and the same launcher first fails with a message and later starts.
 */
#include "tools/programs/developer/TestRoot.h"
#include "app/content/testing/TestArchive.h"
#include "engine/TestScene.h"
#include "engine/storage/Folders.h"
#include "engine/storage/Preferences.h"
#include "kit/testing/TestProvider.h"
#include "tools/programs/developer/ContentPaths.h"
#include <fstream>

using namespace engine;
using namespace developer;

namespace {

struct DeveloperScene : testing::Test {
    // The preferences are wiped before the scene opens, so that nothing an earlier test left there
    // can reach it. TestRoot is looked up after one frame has run.
    DeveloperScene() {
        Preferences::DeleteAll();
        Open(game);
        game.Frame();
        root = game.Find<TestRoot>();
    }

    Object& Named(const std::string& name) const {
        Ref<Object> found;
        // The callback returns false at the first match, after it has set found. Only active
        // objects are searched, so the name must belong to something that is shown: the result is
        // dereferenced without a check.
        game.Root().Walk(Search::Active, [&](Object& one) { return !(one.name == name && (found = one)); });
        return *found;
    }
    void Tap(const std::string& name) {
        game.Tap(Named(name));
        // Lets a moment of game time pass, so that callers see the effect of the tap.
        game.Play(0.2f);
    }
    bool InMenu() const { return root->object->At("Menu")->Active(); }
    std::string Status() const { return root->object->At("Menu/Page/Status")->Get<Label>().text; }
    // False if it stays in the menu.
    bool Start(const std::string& button) {
        Tap(button);
        // A start that fails puts its message in the place of the loading text, so this wait ends
        // either way. Status() then still holds the message for the test.
        game.WaitUntil([&] { return Status() != "Loading…"; });
        game.Play(2);
        return !InMenu();
    }
    std::string LevelText() const { return Named("Levels").At("Level")->Get<Label>().text; }

    // root refers to a component inside game, so game is declared first and is destroyed last.
    TestScene game;
    TemporaryFolder repository;
    Ref<TestRoot> root;
};

}

TEST_F(DeveloperScene, StartsEachGameAndItsPanelGoesToALevel) {
    for (const auto& [name, launcher] : root->launchers) {
        ASSERT_TRUE(Start(name)) << Status();
        game.Find<TextField>()->text = "7";
        Tap("GoTo");
        // The panel writes "Current Level: 7", or "Current Stage: 7" for math, so the search is
        // for the part that both share.
        EXPECT_TRUE(game.PlayUntil([&] { return LevelText().find(": 7") != std::string::npos; }, 20)) << name << LevelText();
        Tap("Back");
        ASSERT_TRUE(InMenu());
    }
}

TEST_F(DeveloperScene, ADownloadedConfigurationIsSavedAndOneThatTheGameRefusesIsNotRun) {
    devserver::DevServer server;
    root->CDNPath = server.Url();
    // The server offers nothing yet, so the download itself fails.
    EXPECT_FALSE(Start("Reading"));
    EXPECT_TRUE(Status().starts_with("Reading.json: Error: "));
    // This is valid JSON, but its levels are a text instead of a list: the download works and the
    // game turns it down.
    server.Serve("/test/configs/Reading.json", R"({ "Levels": "none" })");
    EXPECT_FALSE(Start("Reading"));
    EXPECT_TRUE(Status().ends_with("refused"));

    server.Serve("/test/configs/Reading.json", kit::PackagedConfig(kit::ContentType::Reading, "eng").Compact());
    Tap("Clear");
    ASSERT_TRUE(Start("Reading"));
    Tap("Back");
    // CDNPath still points to the stopped server, so the last start can succeed only with the copy
    // that the start before it saved.
    server.Stop();
    EXPECT_TRUE(Start("Reading"));
}

TEST_F(DeveloperScene, ALocalConfigurationAndSoundBundlesTakeThePlaceOfThePackagedOnes) {
    const std::string version = common::ApplicationUtils::Version();
    root->UseLocalConfig = true;
    root->ServerRepoPath = root->ContentRepoPath = repository.Path();
    EXPECT_FALSE(Start("Syntax"));
    EXPECT_EQ(Status(), "Dont have file Syntax in version " + version + " and below");

    // The files lie under 0.0.1 and not under the application's own version, so the starts below
    // also need the search through lower versions.
    const auto configs = repository / "app/ClientConfigs/StaticContent/0.0.1/eng", audio = repository / "editor/0.0.1/eng/audio";
    create_directories(configs);
    create_directories(audio);
    std::ofstream(configs / "Syntax.json") << kit::PackagedConfig(kit::ContentType::Syntax, "eng").Compact();
    // The bundle holds the bytes of click.ogg under the name fx_tap. Comparing the bytes therefore
    // tells whether the bundle or the packaged sound was found.
    app::PackTestArchive(audio / "fx",
                         {{"sounds/fx_tap.ogg", *ReadFile(PackagedRoot() / "games/shared/resources/sounds/click.ogg")}});
    devserver::DevServer server;
    server.Serve("/android/" + version + "/eng/audio/fx", *ReadFile(audio / "fx"));
    root->CDNPath = server.Url();
    root->soundBundles = {"fx"};
    // Assets comes last, after two rounds with bundles, so it also shows that no unpacked bundle
    // stays in use.
    for (const LoaderType loader : {LoaderType::CustomBundles, LoaderType::CdnBundles, LoaderType::Assets}) {
        root->soundLoader = loader;
        ASSERT_TRUE(Start("Syntax")) << Status();
        const auto tap = game.Find<shared::MiniGameManager>()->GetScope().resources.Find("sounds/fx_tap", {".ogg"}).value();
        EXPECT_EQ(*ReadFile(tap) == *ReadFile(PackagedRoot() / "games/shared/resources/sounds/click.ogg"),
                  loader != LoaderType::Assets);
        Tap("Back");
    }
}

TEST_F(DeveloperScene, ACasualSceneComesFromTheBundleOfTheNearestOlderVersion) {
    root->ContentRepoPath = repository.Path();
    root->CasualNames = {"fishes"};
    EXPECT_FALSE(Start("match"));
    EXPECT_TRUE(Status().starts_with("Dont have file fishes in version "));
    // 0.0.9 and 0.0.10 show that versions are compared by number, as text order would put 0.0.9
    // higher. 999.0.0 is there to be passed over as too new.
    for (const std::string& version :
         std::vector<std::string>{"0.0.9", "0.0.10", "999.0.0", common::ApplicationUtils::Version()}) {
        const auto folder = repository / "editor" / version / "eng/casual";
        create_directories(folder);
        // The folder of the application's own version stays empty, so the search has to go on
        // below it.
        if (version != common::ApplicationUtils::Version())
            app::PackTestArchive(folder / "fishes",
                                 {{"match.json", R"({ "children": [{ "name": "Pond", "tag": ")" + version + "\" }] }"}});
    }
    ASSERT_TRUE(Start("match")) << Status();
    EXPECT_EQ(Named("Pond").tag, "0.0.10");
    Tap("Back");
    EXPECT_TRUE(InMenu());
    // For 5.5.5 the file is expected from 999.0.0, a folder above it, although 0.0.10 lies below.
    EXPECT_EQ(FindInVersions(repository / "editor", "eng/casual/fishes", "5.5.5").Or({}),
              repository / "editor/999.0.0/eng/casual/fishes");
}
