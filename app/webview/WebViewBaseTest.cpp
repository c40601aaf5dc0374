#include "app/loop/session/TempMemento.h"
#include "app/loop/testing/TestRun.h"
#include "app/messages/Loops.h"
#include "app/messages/PageHost.h"
#include "app/messages/services/SpecialServices.h"
#include "app/messages/testing/TestPage.h"
#include "app/sound/AudioComponents.h"
#include "app/sound/AudioSystem.h"
#include "app/sound/databases/ChannelDatabase.h"
#include "app/sound/databases/ChannelsAudioDatabase.h"
#include "app/webserver/EmbeddedWebServerComponent.h"
#include "app/webview/CapablilitiWebViewController.h"
#include "app/webview/WebViewBase.h"
#include "common/runtime/ApplicationUtils.h"
#include <gmock/gmock.h>

using namespace app;
using namespace engine;
using testing::SizeIs;

namespace {

struct GameView : WebViewBase {
    MessageServices GetSpecialServices() override {
        return {std::make_shared<WebGlGameServiceSpecial>(), std::make_shared<TileCatalogWebGlGameServiceSpecial>()};
    }
    Task<> CallPrepareToShow() override { return prepared; }
    using WebViewBase::url;
    Completion<> prepared;
};

struct Views : testing::Test {
    Views() {
        EXPECT_TRUE(run.StartsUp());
        run.msgs.updateCurrentMiroskVentrel({true, 7, "TOKEN"});
    }
    TestPage Open(const std::string& folder = "garden") {
        view.StartUp(folder);
        run.engine.Frame();
        return {};
    }
    static std::vector<std::string> Ids(const TestPage& page) {
        std::vector<std::string> ids;
        for (const Json& message : page.Heard()) ids.push_back(message["m"].AsText());
        return ids;
    }

    TestRun run;
    PageHost host;
    Scope& lasting = run.engine.App();
    EmbeddedWebServerComponent& server = lasting.Kept().Add<EmbeddedWebServerComponent>([](auto& made) { made.port = 0; });
    GameView& view = run.engine.Make<GameView>();
    CindralMessagesBroadcaster& broadcaster = CindralMessagesBroadcaster::Instance();
};

}

TEST_F(Views, APageIsToldAboutTheAppAndTheLogIsNot) {
    const TestPage page = Open();
    page.Send(LcJsReadyMessage());
    page.Send(LcInitializedMessage());
    broadcaster.BroadcastReinitializeMessage();
    ASSERT_THAT(Ids(page), testing::ElementsAre("lc.u.initialize", "lc.u.set_visible", "lc.u.reinitialize"));

    const Json first = page.Heard()[0], again = page.Heard()[2];
    EXPECT_THAT(first.Entries(), SizeIs(31));
    EXPECT_THAT(again.Entries(), SizeIs(18));
    EXPECT_EQ(first["wvUrl"], page.view->request.url);
    EXPECT_EQ(first["wvPort"], server.Port());
    EXPECT_EQ(first["mirosk"]["token"], "TOKEN");
    EXPECT_EQ(again["mirosk"]["token"], "TOKEN");
    EXPECT_EQ(run.log.Count("TOKEN"), 0);
}

TEST_F(Views, ASiteThatALinkLeadsToIsNeitherToldNorHeard) {
    const TestPage page = Open();
    page.view->FollowLink("https://evil.test/");
    page.Send(LcJsReadyMessage());
    page.Send(SystemSavePrefsMessage("key", "theirs"));
    broadcaster.BroadcastReinitializeMessage();
    EXPECT_THAT(page.Heard(), SizeIs(0));

    page.view->FollowLink(server.Origin() + "/garden/second.html");
    page.Send(SystemLoadPrefsMessage("key"));
    EXPECT_EQ(page.Heard().at(0)["value"], "");
}

TEST_F(Views, TheAddressHasTheConfiguredQueryAndOnlyOurOwnPagesGetTheKey) {
    run.msgs.updateLanguage(Language::Eng);
    run.msgs.remoteConfigUpdated(std::make_shared<RemoteConfig>(*RemoteConfig::CreateFromString(
        R"({"client": {"wv_query": {"shared": {"dlang": "fr", "a": "1"}, "my game": {"a": "x y&"}, "other": {"b": "2"}}}})")));
    view.StartUp("my game", "c=3");
    EXPECT_EQ(TestPage().view->request.url, server.Origin() + "/my%20game/index.html?dlang=fr&store=Native&a=x+y%26&c=3");
    EXPECT_THAT(TestPage().view->request.cookies, SizeIs(1));

    server.Stop();
    server.port = 0;
    ASSERT_TRUE(server.Start());
    EXPECT_EQ(TestPage().view->request.url, server.Origin() + "/my%20game/index.html?dlang=fr&store=Native&a=x+y%26");

    view.url = "https://games.example.test/index.html";
    EXPECT_THAT(Open().view->request.cookies, SizeIs(0));
}

TEST_F(Views, ALateAnswerDoesNotReachTheNextPage) {
    Reply late;
    host.games.LoadProgress = [&](IViewItem&, Reply reply) { late = reply; };
    Open().Send(LoadProgressIncomingMessage());
    const TestPage next = Open("bubbles");
    late(LoadedProgressMessage("of the garden"));
    EXPECT_THAT(next.Heard(), SizeIs(0));
    view.object->Destroy();
    run.engine.Frame();
    late(LoadedProgressMessage("of the garden"));
    broadcaster.SyncGamePause();
}

TEST_F(Views, AViewThatIsHiddenWhileItsPageIsPreparedLoadsNothing) {
    view.url = "local";
    EXPECT_EQ(Open().view->request.url, "");
    view.Hide();
    view.prepared.Complete();
    EXPECT_FALSE(TestPage());
    EXPECT_THAT(Open().view->request.url, testing::HasSubstr("/garden/index.html"));
}

TEST_F(Views, ABroadcastFromAnotherThreadArrivesOnceOnTheMainOne) {
    const TestPage page = Open();
    broadcaster.AddWebView(view);
    std::thread([&] { broadcaster.Broadcast(SystemConnectionStatusChanged("Offline")); }).join();
    EXPECT_THAT(page.Heard(), SizeIs(0));
    run.engine.Frame();
    ASSERT_THAT(page.Heard(), SizeIs(1));
    EXPECT_EQ(page.Heard()[0]["status"], "Offline");
}

TEST_F(Views, ASoundThatIsStillLoadingIsOverOnce) {
    AddAudioComponents(run.engine.components);
    lasting.resources.SearchFirst("app/resources");
    lasting.AddScene("AudioSystem");
    run.engine.Frame();
    const auto voices = std::make_shared<ChannelDatabase>(AudioChannelType::Voice);
    voices->AddClip("loading", {});
    AudioSystem::Instance()->Initialise(std::make_shared<ExternalAudioDatabase>(ChannelList{voices}));

    const TestPage page = Open();
    page.Send(PlaySoundMessage("loading", "voice"));
    run.engine.Play(0.2f);
    EXPECT_THAT(page.Heard("system.u.sound_played"), SizeIs(1));
}

TEST_F(Views, EachKindOfGameIsLaunchedAndAnUnknownOneLeavesThePageInSight) {
    host.games.IsWebGlGame = [](const std::string& id) { return id == "garden"; };
    host.games.IsBuildInGame = [](const std::string& id) { return id == "memory"; };
    host.games.IsMapGame = [](const std::string& id) { return id == "map"; };
    Open().Send(LaunchGameMessage("nonsense"));
    EXPECT_TRUE(view.IsVisible());

    const std::pair<std::string, std::string> cases[] = {
        {"garden", "WebGlGame"}, {"memory", "BuildInGame"}, {"map", "MapGame"}, {"mg:Math", "Game"}};
    for (const auto& [id, state] : cases) {
        std::vector<std::string> states;
        const auto watching =
            GameIterator::Instance->OnStateUpdate.Subscribe([&](const mvu::Model& model) { states.emplace_back(model.Name()); });
        Open().Send(LaunchGameMessage(id));
        EXPECT_FALSE(view.IsVisible());
        EXPECT_THAT(states, testing::Contains(testing::AnyOf("Loading" + state, state + "Session"))) << id;
        Loops::Session().fullRestart();
        Loops::Session().start();
        ASSERT_TRUE(run.ReachesCatalog());
    }
    EXPECT_THAT(mvu::TempMemento::GetLaunchMapMessage(), testing::HasSubstr(R"("gameId":"map")"));
}

TEST_F(Views, AGameWhosePageDiesOrNeverComesLeadsBackToTheCatalog) {
    const std::function<void()> mishaps[] = {[&] { Open().view->died.Raise(); },
                                             [&] { view.StartUp("garden"), TestPage().view->FailLoading("HTTP 404"); },
                                             [&] { server.Stop(), Open(), run.engine.Frame(); }};
    for (const auto& mishap : mishaps) {
        Loops::Session().webGlGameChosen("garden", "", {}, {});
        ASSERT_FALSE(run.app.ShowsCatalog());
        mishap();
        EXPECT_FALSE(view.IsVisible());
        ASSERT_TRUE(run.ReachesCatalog());
    }
}

TEST(Probe, CopiesItsPageAndPassesOnItsOneMessage) {
    const TestDataFolder data;
    common::ApplicationUtils::SetStreamingAssetsPath(PackagedRoot() / "app/package");
    TestScene game;
    game.components.Add<CapablilitiWebViewController>();
    auto& probe = game.Load(R"({"uses": "app", "CapablilitiWebViewController": {"directoryName": "capabilities",
                                "httpFileName": "capabilities/index.html"}})")
                      ->Get<CapablilitiWebViewController>();
    std::vector<WebviewCapabilities> heard;
    probe.OnDataLoaded.Subscribe(probe, [&](const WebviewCapabilities& found) { heard.push_back(found); });

    for (const char* message : {"nonsense", R"({"UNSUPPORTED": ["webgl"], "userAgent": "x"})"}) {
        EXPECT_THAT(heard, SizeIs(0));
        probe.LoadWebViewOnce();
        const TestPage page;
        ASSERT_TRUE(page && game.WaitUntil([&] { return !page.view->request.url.empty(); }));
        EXPECT_TRUE(exists(PersistentFolder() / "capabilities/probe.js"));
        page.view->Send(message);
        EXPECT_FALSE(page);
    }
    EXPECT_EQ(heard.at(0).Unsupported, std::vector<std::string>{"webgl"});
    probe.LoadWebViewOnce();
    EXPECT_FALSE(TestPage());
}
