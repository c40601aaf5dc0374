// The whole app with real pages.
#include "app/root/testing/TestApp.h"
#include "app/sound/AudioSystem.h"
#include "app/webview/CapablilitiWebViewController.h"
#include "app/webview/messenger/MiroskMessengerInitializer.h"
#include "app/webview/services/CommonServices.h"
#include "common/log/LogRecorder.h"
#include "engine/sound/AudioSource.h"
#include "webkit/testing/TestDisplay.h"
#include <csignal>

using namespace app;
using namespace engine;

namespace {

struct RealPages : testing::Test {
    void SetUp() override {
        TestApp::SignIn(7);
        ASSERT_TRUE(app.StartsToCatalog());
    }
    bool Until(const std::function<bool()>& condition) { return app->WaitUntil(condition, 90); }
    bool Logs(const std::string& piece, int times = 1) {
        return Until([&] { return log.Count(piece) >= times; });
    }
    bool Launches(const std::string& game) {
        TileCatalogService::HandleLaunchGame({.gameId = game, .single = true});
        return Until([&] { return app.IsIn<mvu::Model::WebGlGameSession>(); });
    }
    // Runs the script again and again, as the page may not be ready for it.
    bool Tries(const std::string& script, const std::function<bool()>& condition) {
        return Until([&] {
            if (const auto page = app.Find<WebView>()) page->Evaluate("try { " + script + " } catch {}");
            return condition();
        });
    }

    webkit::TestDisplay display;
    const common::LogRecorder log;
    TestApp app;
};

}

TEST_F(RealPages, AGameShakesHandsSoundsSavesIsLeftAndGoesOnWhereItWas) {
    ASSERT_TRUE(Launches("bubbles"));
    std::set<std::string> sounds;
    ASSERT_TRUE(Tries("document.querySelector(`[data-animal=${round.wanted}]`).dispatchEvent(new Event('pointerdown'))", [&] {
        for (const auto& source : *AudioSystem::Instance()->GetAudioSourceByType(AudioChannelType::FX))
            if (source->IsPlaying()) sounds.insert(source->clip.Name());
        return log.Count(R"("game.u.saved_progress","success":true)") > 0 && sounds.contains("count_2");
    }));
    ASSERT_TRUE(Tries("document.querySelector('[id^=wrapper]').click()", [&] { return app.ShowsCatalog(); }));
    EXPECT_TRUE(Until([&] { return display.PageProcesses().empty(); }));

    ASSERT_TRUE(Launches("bubbles"));
    EXPECT_TRUE(Logs(R"("game.u.loaded_progress","progress":"{\"level\":)"));
    EXPECT_EQ(log.Count("error from webview"), 0);
    ASSERT_NE(MiroskManager::Instance->AuthToken(), "");
    EXPECT_EQ(log.Count("\"token\""), 0);
}

TEST_F(RealPages, AGardenIsGrownToItsEnd) {
    ASSERT_TRUE(Launches("garden"));
    EXPECT_TRUE(
        Tries("document.querySelector('.thirsty').dispatchEvent(new Event('pointerdown'))", [&] { return app.ShowsCatalog(); }));
    EXPECT_EQ(log.Count(R"({"m":"game.w.game_end","isWin":true})"), 1);
    EXPECT_EQ(log.Count("error from webview"), 0);
}

TEST_F(RealPages, AGameWhoseProcessDiesLeadsBackToTheCatalog) {
    EXPECT_TRUE(Until([&] { return display.PageProcesses().empty(); }));
    ASSERT_TRUE(Launches("garden"));
    for (const pid_t process : display.PageProcesses()) kill(process, SIGKILL);
    EXPECT_TRUE(Until([&] { return app.ShowsCatalog(); }));
}

TEST_F(RealPages, TheChatKnowsTheParentAndClosesOnItsLink) {
    MiroskMessengerInitializer& chat = *MiroskMessengerInitializer::Instance;
    ASSERT_TRUE(app->Await(chat.RunWebView(), 90));
    EXPECT_TRUE(Tries("if ($('who').textContent == 'Signed in') $('done').click()", [&] { return !chat.IsOpen(); }));
}

TEST_F(RealPages, TheProbeReports) {
    std::string userAgent;
    const auto listening =
        CapablilitiWebViewController::OnDataLoaded.Subscribe([&](const auto& found) { userAgent = found.UserAgent; });
    app.Find<CapablilitiWebViewController>()->LoadWebView();
    EXPECT_TRUE(Until([&] { return Contains(userAgent, "WebKit"); }));
}
