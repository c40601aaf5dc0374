// The whole app with real pages.
#include "app/accounts/modules/FakeAuthWindow.h"
#include "app/hosting/webgames/WebGlGameConfigLoader.h"
#include "app/messages/services/CommonServices.h"
#include "app/root/testing/TestApp.h"
#include "app/sound/AudioSystem.h"
#include "app/ui/popups/CommonButtonsController.h"
#include "app/ui/win/ContentCommonUI.h"
#include "app/webcontent/testing/TestWebContent.h"
#include "app/webserver/EmbeddedWebServerComponent.h"
#include "app/webview/CapablilitiWebViewController.h"
#include "app/webview/api/ShareSheet.h"
#include "app/webview/messenger/MiroskMessengerInitializer.h"
#include "common/log/LogRecorder.h"
#include "engine/sound/AudioSource.h"
#include "webkit/WebKitView.h"
#include "webkit/testing/TestDisplay.h"
#include <csignal>

using namespace app;
using namespace engine;
using namespace std::chrono_literals;

namespace {

// In megabytes.
double OwnMemory() {
    return double(ParseInteger(Split(ReadFile("/proc/self/statm").Or(""), " ").at(1)).value_or(0)) * 4096 / 1e6;
}

struct RealPages : testing::Test {
    void SetUp() override {
        if (!webkit::SandboxWorks()) GTEST_SKIP() << "pages cannot run here: their sandbox does not start";
        TestApp::SignIn(7);
        ASSERT_TRUE(app.StartsToCatalog());
    }
    bool Until(const std::function<bool()>& condition) { return app->WaitUntil(condition, 180); }
    bool Logs(const std::string& piece, int times = 1) {
        return Until([&] { return log.Count(piece) >= times; });
    }
    bool Launches(const std::string& game) {
        TileCatalogService::HandleLaunchGame({.gameId = game, .single = true});
        return Until([&] { return app.IsIn<mvu::Model::WebGlGameSession>(); });
    }
    void PressBack() { app->Tap(app.Find<UICommonButtonsScreen>()->GetBackButtonObject()); }
    // Runs the script again and again, as the page may not be ready for it.
    bool Tries(const std::string& script, const std::function<bool()>& condition) {
        return Until([&] {
            if (const auto page = app.Find<WebView>()) page->Evaluate("try { " + script + " } catch {}");
            return condition();
        });
    }
    // Touches what is to be touched next until the game is won, in a page whose time runs faster.
    void WinsVisits(const std::string& game, const std::string& next, int visits) {
        const std::string hurry = R"(window.inHurry ??= (animate => Element.prototype.animate = function (...how) {
            return Object.assign(animate.apply(this, how), {playbackRate: 8});
        })(Element.prototype.animate);)";
        for (int visit = 1; visit <= visits; ++visit) {
            ASSERT_TRUE(Launches(game));
            ASSERT_TRUE(Tries(hurry + next + ".dispatchEvent(new Event('pointerdown'))", [&] { return app.ShowsCatalog(); }));
            EXPECT_EQ(log.Count(R"({"m":"game.w.game_end","isWin":true})"), visit);
        }
        EXPECT_EQ(log.Count("error from webview"), 0);
    }

    webkit::TestDisplay display;
    const common::LogRecorder log;
    TestApp app;
};

}

TEST_F(RealPages, AGameShakesHandsSoundsSavesIsLeftAndGoesOnWhereItWas) {
    ASSERT_TRUE(Launches("bubbles"));
    std::set<std::string> sounds;
    const auto listen = [&] {
        for (const auto& source : *AudioSystem::Instance()->GetAudioSourceByType(AudioChannelType::FX))
            if (source->IsPlaying()) sounds.insert(source->clip.Name());
    };
    ASSERT_TRUE(Tries("wantedInView().dispatchEvent(new Event('pointerdown'))", [&] {
        listen();
        return log.Count(R"("game.u.saved_progress","success":true)") > 0 && sounds.contains("count_2");
    }));
    EXPECT_TRUE(sounds.contains("music"));
    PressBack();
    ASSERT_TRUE(Until([&] { return app.ShowsCatalog(); }));
    EXPECT_TRUE(Until([&] { return display.PageProcesses().empty(); }));

    AudioSystem::Instance()->GetSetting(AudioChannelType::Music)->setSliderValue(0);
    sounds.clear();
    ASSERT_TRUE(Launches("bubbles"));
    EXPECT_TRUE(Logs(R"("game.u.loaded_progress","progress":"{\"level\":)"));
    EXPECT_TRUE(Until([&] { return listen(), !sounds.empty(); })); // what to look for is said
    EXPECT_FALSE(sounds.contains("music"));
    EXPECT_EQ(log.Count("error from webview"), 0);
    ASSERT_NE(MiroskManager::Instance->AuthToken(), "");
    EXPECT_EQ(log.Count("\"token\""), 0);
}

TEST_F(RealPages, EveryKindOfGardenIsGrown) {
    WinsVisits("garden", "stage.querySelector('.wanted')", 2); // only the first is watered pot by pot
}

TEST_F(RealPages, EveryKindOfBubbleIsPopped) {
    WinsVisits("bubbles", "wantedInView()", 1);
}

TEST_F(RealPages, AGameWhoseProcessDiesLeadsBackToTheCatalog) {
    EXPECT_TRUE(Until([&] { return display.PageProcesses().empty(); }));
    ASSERT_TRUE(Launches("garden"));
    for (const pid_t process : display.PageProcesses()) kill(process, SIGKILL);
    EXPECT_TRUE(Until([&] { return app.ShowsCatalog(); }));
}

// The back button ends each mischief within seconds, unless the game has left by itself.
TEST_F(RealPages, NoMischiefOfAGameHoldsTheChildOrTheApp) {
    using Clock = std::chrono::steady_clock;
    const TestFiles files = TestBundle("hostile", "1.0", FilesIn(PackagedRoot() / "webkit/testing/hostile"));
    app.server.Serve("/hostile.zip", TestArchiveOf(files));
    app.server.Serve("/hostile/manifest.json", files.at(ManifestFileName));
    const Build build{.Version = "1.0", .ProtocolUrl = app.server.Url("/hostile.zip"), .ZipSize = 1};
    GameConfig config;
    config.Games.push_back({"hostile", build, "horizontal", std::nullopt});
    WebGlGameConfigLoader::Config = std::make_shared<GameConfig>(config);

    double memoryBefore = 0;
    for (const std::string mischief :
         {"none", "opensDialogs", "buildsItsPageAnew", "writesItsPageAnew", "removesWhateverAppears", "loopsForEver",
          "floodsTheStore", "floodsTheServer", "floodsTheLog", "asksForTheParentAgainAndAgain", "startsItselfAgainAndAgain",
          "sendsWhatTakesLongToRead", "leavesForNowhere", "leavesForABlob", "leavesForAText"}) {
        SCOPED_TRACE(mischief);
        ASSERT_TRUE(Launches("hostile"));
        ASSERT_TRUE(Until([&] { return app.Find<UICommonButtonsScreen>() && display.ColorAt(640, 360) == 0xaa3333; }));
        app.Find<WebView>()->Evaluate("mischief." + mischief + "()");
        int frames = 0;
        for (const auto end = Clock::now() + 2s; Clock::now() < end && !app.ShowsCatalog(); ++frames) {
            app->Frame();
            if (const auto signIn = app.Find<FakeAuthWindow>()) signIn->object->Call("Cancel");
        }
        const auto pressed = Clock::now();
        if (!app.ShowsCatalog()) {
            EXPECT_GT(frames, 10);
            ASSERT_TRUE(app.Find<UICommonButtonsScreen>());
            PressBack();
        }
        ASSERT_TRUE(Until([&, again = pressed + 1s]() mutable {
            if (app.ShowsCatalog()) return true;
            // A game that starts itself anew takes the button along under the finger. A child taps again.
            if (Clock::now() > again && app.Find<UICommonButtonsScreen>()) PressBack(), again += 1s;
            return false;
        }));
        EXPECT_LT(Clock::now() - pressed, 5s);              // two, if the machine has nothing else to do
        if (mischief == "none") memoryBefore = OwnMemory(); // with WebKit in it
        EXPECT_LT(OwnMemory(), memoryBefore + 100);
    }
}

TEST_F(RealPages, APageStepsAsideForAPopupAndForTheWinScreen) {
    ASSERT_TRUE(Launches("bubbles"));
    const auto pageIs = [&](const std::string& state) {
        const int before = log.Count("webview: " + state);
        return Tries("CindralOutgoing(JSON.stringify({m: 'system.w.log', text: document.visibilityState}))",
                     [&] { return log.Count("webview: " + state) > before; });
    };
    ASSERT_TRUE(pageIs("visible"));
    const Task<ShareSheet::Outcome> shared = ShareSheet::Ask("a", "b");
    ASSERT_TRUE(pageIs("hidden"));
    app.Find<ShareSheet>()->Close();
    ASSERT_TRUE(pageIs("visible"));

    app.Find<ContentCommonUI>()->Congratulate({}, {}, false, 600);
    ASSERT_TRUE(pageIs("hidden"));
    app.Find<ContentCommonUI>()->Restart();
    EXPECT_TRUE(pageIs("visible"));
}

TEST_F(RealPages, TheChatKnowsTheParentAndClosesOnItsLink) {
    MiroskMessengerInitializer& chat = *MiroskMessengerInitializer::Instance;
    ASSERT_TRUE(app->Await(chat.RunWebView(), 180));
    EXPECT_TRUE(Tries("if ($('who').textContent == 'Signed in') $('done').click()", [&] { return !chat.IsOpen(); }));
}

TEST_F(RealPages, TheProbeReports) {
    std::string userAgent;
    const auto listening =
        CapablilitiWebViewController::OnDataLoaded.Subscribe([&](const auto& found) { userAgent = found.UserAgent; });
    app.Find<CapablilitiWebViewController>()->LoadWebView();
    EXPECT_TRUE(Until([&] { return Contains(userAgent, "WebKit"); }));
}

TEST_F(RealPages, AForeignSiteCannotBorrowTheKeyFromTheViewThatShowsIt) {
    const std::string api = EmbeddedWebServerComponent::Instance()->Origin() + "/msg/";
    devserver::DevServer foreign;
    foreign.Handle("/bounce", [&](const devserver::Request& asked) {
        return devserver::Answer{.status = 302, .headers = {{"Location", api + asked.url.query.value_or("")}}};
    });
    foreign.Serve("/frame.html", Format(R"(<img src="{0}picture"><iframe src="{0}frame"></iframe>
        <script>fetch("{0}script", {{mode: "no-cors", credentials: "include"}})</script>)",
                                        api));
    foreign.Serve("/site.html", Format(R"(<script>onload = () => location = "{0}link"</script><img src="{0}site">)", api));
    const std::pair<std::string, std::vector<std::string>> attacks[] = {
        {"new Image().src = '{0}/bounce?redirect'", {"redirect"}},
        {"fetch('{0}/bounce?fetched', {{mode: 'no-cors', credentials: 'include'}})", {"fetched"}},
        {"document.body.appendChild(document.createElement('iframe')).src = '{0}/frame.html'", {"picture", "frame", "script"}},
    };
    const auto expectRefused = [&](const std::vector<std::string>& routes) {
        for (const std::string& route : routes) {
            ASSERT_TRUE(Logs(" /msg/" + route)) << route;
            EXPECT_GT(log.Count("403 /msg/" + route), 0) << route;
        }
    };
    ASSERT_TRUE(Launches("bubbles"));
    for (const auto& [script, routes] : attacks) {
        app.Find<WebView>()->Evaluate(Format(script, foreign.Url()));
        expectRefused(routes);
    }

    // A game ends when it leaves for the site. A view that stays on it must not lend the key either.
    const std::string leave = Format("location = '{0}/site.html'", foreign.Url());
    app.Find<WebView>()->Evaluate(leave);
    ASSERT_TRUE(Until([&] { return app.ShowsCatalog(); }));
    const EmbeddedWebServerComponent& server = *EmbeddedWebServerComponent::Instance();
    WebView& view = WebView::AddTo(app->Root().Add("Plain view"));
    view.loaded.Subscribe(view, [&view, leave](const std::string&) { view.Evaluate(leave); });
    const int linksBefore = log.Count("403 /msg/link");
    view.Load({.url = server.Origin() + "/game-wrapper/index.js", .cookies = {{server.KeyCookie, server.key}}});
    EXPECT_TRUE(Logs("403 /msg/link", linksBefore + 1));
    expectRefused({"site"});
}
