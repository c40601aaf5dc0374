/*
 * Tests the two link managers on a test run of the app, with shortcuts written below its data
 * folder, and the single-instance pipe in a temporary folder. Links are fed in as the desktop
 * would, and results are read from the model, the events and the written file.
 */
#include "app/links/AndroidShortcutManager.h"
#include "app/links/DeepLinkManager.h"
#include "app/links/SingleInstance.h"
#include "app/loop/testing/TestRun.h"
#include <gmock/gmock.h>

using namespace app;
using namespace engine;
using namespace testing;

namespace {

struct Links : Test {
    TestRun run;
    AndroidShortcutManager shortcuts{run.data / "entries"};
    DeepLinkManager links{run.app.loop, shortcuts};
};

}

TEST_F(Links, BecomeFlatData) {
    // The cases share one manager, so the last also shows that a link without pairs clears earlier
    // data. The first is escaped twice.
    const std::pair<const char*, TextMap> cases[] = {
        {"app://x?run_game=%257B%2522gameId%2522%253A%2522x%2522%257D", {{"run_game", R"({"gameId":"x"})"}}},
        {"app://x?a=1&b=2?c=3", {{"a", "1"}, {"b", "2"}}},
        {"app://x?a=1&A=2&empty=&=5&lonely&b=x=y", {{"a", "1,2"}, {"b", "x=y"}}},
        {"app://x", {}},
    };
    for (const auto& [link, data] : cases) {
        links.LinkArrived(link);
        links.HandleDeepLink();
        EXPECT_EQ(run.global.DeepLinkData, data) << link;
    }
}

TEST_F(Links, TellAnalyticsWhereTheyCameFromOnce) {
    std::vector<std::string> heard;
    links.OnStoreEventLaunch.Subscribe(shortcuts, [&](auto type, auto name, bool) { heard.push_back(type + " " + name); });
    links.OnProcessShortcutExtraData.Subscribe(shortcuts, [&](auto action, auto name) { heard.push_back(action + " " + name); });
    // There is no type, so the fallback "unknown_type" is heard.
    links.LinkArrived("app://x?source=event&name=spring");
    links.HandleDeepLink();
    // The link is used up, so this adds nothing to what was heard.
    links.HandleDeepLink();
    // Nobody is subscribed, so the extra waits for the next call. Its two keys give two events, in
    // their order.
    links.ShortcutUsed(R"(run_game={"gameId":"maze"}&other=1)");
    links.HandleDeepLink();
    links.HandleDeepLink();
    EXPECT_THAT(heard, ElementsAre("unknown_type spring", "RunGame maze", "unknown_action unknown_name"));
}

TEST_F(Links, AShortcutsEssenceIsItsGame) {
    // The configUrl holds an equals sign, which must not cut the payload short.
    EXPECT_EQ(links.TryGetEssenceName("run_game=%7B%22gameId%22%3A%22maze%22%2C%22configUrl%22%3A%22a%3Fv%3D1%22%7D"), "maze");
    // In turn: a blank payload, no equals sign, a key that merely contains run_game, no gameId,
    // and broken JSON.
    for (const char* other : {"run_game=", "run_game", R"(my_run_game={"gameId":"maze"})", "run_game={}", "run_game={"})
        EXPECT_EQ(links.TryGetEssenceName(other), "unknown_name") << other;
}

TEST_F(Links, AShortcutCarriesItsExtraAsOneArgumentAndNothingElse) {
    std::vector<bool> results;
    shortcuts.OnMakeShortcutResultReceived.Subscribe(shortcuts, [&](bool made, auto) { results.push_back(made); });
    shortcuts.MakeShortcut(R"(run_game={"a":"$(rm x) `y` %u \"})", "/icon.png", "Maze", "maze");
    // The line break makes the entry's text fail, so the result is false and no file appears. The
    // blank label below returns before any result, hence two results from three calls.
    shortcuts.MakeShortcut("run_game=2", "/icon.png", "Maze\nExec=evil", "maze");
    shortcuts.MakeShortcut("run_game=3", "/icon.png", " ", "maze");
    // Results are raised a frame after the call.
    run.engine.Frame();
    EXPECT_THAT(results, ElementsAre(true, false));

    const std::vector<std::filesystem::path> entries(std::filesystem::directory_iterator(run.data / "entries"), {});
    ASSERT_EQ(entries.size(), 1u);
    // Traced for \" in the extra: quoting makes it \\\", and doubling the backslashes gives six of
    // them before the quote. The final line break shows that nothing follows the argument.
    EXPECT_THAT(*ReadFile(entries[0]), HasSubstr(R"( "--extra" "run_game={\\"a\\":\\"\\$(rm x) \\`y\\` %%u \\\\\\"}")"
                                                 "\n"));
}

TEST(SingleInstance, OneHoldsTheFolderAndGetsWhatTheOthersBring) {
    const TemporaryFolder folder;
    // Each instance opens the pipe for itself, so their locks exclude one another even within one
    // process.
    std::optional<SingleInstance> first(std::in_place, folder.Path());
    EXPECT_TRUE(first->IsFirst());
    for (const char* link : {"one", "two"}) {
        const SingleInstance later(folder.Path());
        EXPECT_FALSE(later.IsFirst());
        EXPECT_TRUE(later.HandOver(link));
    }
    EXPECT_THAT(first->TakeMessages(), ElementsAre("one", "two"));

    // The first still holds the pipe, so this message stays in it. emplace then destroys the old
    // holder before making the new one; with the last descriptor closed, the unread text is gone.
    EXPECT_TRUE(SingleInstance(folder.Path()).HandOver("never read"));
    first.emplace(folder.Path());
    EXPECT_TRUE(first->IsFirst());
    EXPECT_THAT(first->TakeMessages(), IsEmpty());
}
