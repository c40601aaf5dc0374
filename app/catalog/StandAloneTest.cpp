// What only a catalog without the app would use.
#include "app/catalog/CatalogProgressManager.h"
#include "app/catalog/DefaultLocalizer.h"
#include "app/catalog/PlayerPrefsStorage.h"
#include "app/data/testing/TestDataFolder.h"
#include "engine/TestScene.h"

using namespace engine;
using namespace app::catalog;

// The provider answers with a finished task, so Initialize has loaded the broken text and replaced
// it by the time the store is read, though nothing awaits it.
TEST(PlayerPrefs, KeepTheCatalogsProgressAndReplaceOneThatCannotBeRead) {
    const app::TestDataFolder data;
    const TestScene game;
    PlayerPrefsStorage storage;
    storage.SaveString("cindralTileCatalog", "{ broken");
    CatalogProgressManager progress;
    progress.Initialize(std::make_shared<PlayerPrefsProgressProvider>());
    EXPECT_EQ(storage.ReadString("cindralTileCatalog"), R"({"ProgressData":{}})");
    // An empty id must leave no entry, so the text below holds gravik_island alone.
    progress.SetProgress("", "1");
    progress.SetProgress("gravik_island", "2");
    EXPECT_EQ(storage.ReadString("cindralTileCatalog"), R"({"ProgressData":{"gravik_island":"2"}})");
}

TEST(DefaultLocalizer, AnswersWithTheKeyWhereThereIsNoText) {
    TestLog log;
    DefaultLocalizer texts;
    texts.SetConfig(*Json::Parse(R"({"menu": {"title": "Games"}})"));
    EXPECT_EQ(texts.Localize("menu.title"), "Games");
    EXPECT_EQ(texts.Localize("menu.none"), "menu.none");
    EXPECT_EQ(texts.Localize("menu"), "menu");
    // Both a missing key and one that names a whole object come back unchanged, but the object is
    // logged as a type mismatch, hence exactly one entry.
    EXPECT_EQ(log.Logged("type mismatch"), 1);
}
