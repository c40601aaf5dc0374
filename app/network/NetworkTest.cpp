/*
 * Checks the connection status, the Wi-Fi reports, the pooled HTTP clients and the choice of
 * proxy. The network cases share a fixture that joins a scene, a development server and the
 * service under test. A case first tells the server how to answer, then plays time or awaits an
 * exchange, and compares what the service and the server have recorded. The proxy case needs none
 * of this.
 */
#include "app/network/BaseNetworkingService.h"
#include "devserver/DevServer.h"
#include "engine/TestScene.h"
#include "engine/base/Strings.h"
#include "engine/flow/Threads.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace app;
using enum GameConnectionStatus;
using testing::ElementsAre;

namespace {

struct Network : testing::Test {
    bool Becomes(GameConnectionStatus status) {
        return scene.WaitUntil([&] { return connection.Status() == status; }, 8);
    }

    TestScene scene;
    // The service is built with the server's address, and the two references below come from the
    // service, so the order of these members matters. Destruction runs the other way: the service
    // goes before the server and the scene.
    devserver::DevServer server;
    BaseNetworkingService service{server.Url(), nullptr, [] { return true; }};
    ConnectionStatusManager& connection = service.ConnectionStatusManager();
    HttpClientPool& pool = service.HttpClientPool();
};

TEST_F(Network, TheStatusFollowsProbesAndForcedReports) {
    std::vector<std::string> changes;
    const auto listening =
        connection.ConnectionStatusChanged.Subscribe([&](GameConnectionStatus status, const std::string& reason) {
            // The expected texts rely on Status() still giving the old value while the handlers
            // run: the first entry begins with "None to".
            changes.push_back(Format("{0} to {1}: {2}", connection.Status(), status, reason));
        });
    connection.ForceSetStatus(Offline, "");
    // The same status again adds no entry, even with another reason.
    connection.ForceSetStatus(Offline, "again");
    EXPECT_TRUE(connection.IsConnectionExist());

    service.StartUp();
    ASSERT_TRUE(Becomes(Online));
    // 204 is a success in HTTP, but the probe accepts 200 alone, so this is enough for Offline.
    server.Misbehave("/connection", {.status = 204});
    scene.Play(10);
    ASSERT_TRUE(Becomes(Offline));
    EXPECT_FALSE(connection.IsConnectionExist());
    EXPECT_THAT(changes, ElementsAre("None to Offline: IsNullOrEmpty", "Offline to Online: Ping", "Online to Offline: Ping"));
}

TEST_F(Network, AForcedOfflineIsLookedIntoAtOnce) {
    service.StartUp();
    ASSERT_TRUE(Becomes(Online));
    connection.ForceSetStatus(Offline, "a file is missing");
    EXPECT_TRUE(Becomes(Online));
}

TEST_F(Network, ADisposedServiceIsQuietAndStartsAgain) {
    // The first probe stays open, so Dispose meets it under way. With times = 1 the later ones are
    // answered, which the second StartUp needs.
    server.Misbehave("/connection", {.never = true, .times = 1});
    service.StartUp();
    ASSERT_TRUE(scene.WaitUntil([&] { return server.Count() == 1; }));
    service.Dispose();
    scene.Play(30);
    ASSERT_TRUE(scene.WaitUntil([] { return !WorkPending(); }));
    EXPECT_EQ(connection.Status(), None);
    EXPECT_EQ(server.Count(), 1);

    service.StartUp();
    EXPECT_TRUE(Becomes(Online));
}

TEST_F(Network, WifiIsReportedEveryTenSeconds) {
    int reports = 0;
    const auto listening = connection.WifiStatusFetched.Subscribe([&](bool wifi) { reports += wifi; });
    // Each pair of steps adds up to 9.9 and then 10.1 seconds: nothing before ten, one report
    // after, and then the wait begins again. The fixture's check answers true, so a report adds 1.
    for (const auto& [seconds, expected] : {std::pair{9.9f, 0}, {0.2f, 1}, {9.9f, 1}, {0.2f, 2}}) {
        scene.Play(seconds);
        service.Update();
        EXPECT_EQ(reports, expected);
    }
}

TEST_F(Network, AReleasedClientForgetsItsHeadersAndItsTimeOut) {
    server.Serve("/api", "sorry", 500);
    server.Misbehave("/slow", {.never = true});
    const auto client = pool.TakeClient();
    client->AddRequestHeader("Authorization", "secret");
    // A 500 is still a response that arrived, so its body can be read.
    EXPECT_EQ(scene.Await(client->PutAsync(server.Url("/api"), HttpContent{"{}"}))->body, "sorry");
    const auto sent = server.Requests().back();
    EXPECT_EQ(sent.method + sent.body, "PUT{}");
    EXPECT_EQ(sent.headers.Find("Authorization"), "secret");
    EXPECT_EQ(sent.headers.Find("Content-Type"), "application/json; charset=utf-8");

    client->SetTimeout(0.05);
    EXPECT_FALSE(scene.Await(client->GetAsync(server.Url("/slow")))->Arrived());
    EXPECT_TRUE(client->IsTimedOut());
    // A pool that did not hand this client out must not free it, so the fixture's pool has to give
    // another one next.
    HttpClientPool().ReleaseClient(client);
    EXPECT_NE(pool.TakeClient(), client);

    pool.ReleaseClient(client);
    // The second client was never given back, so this one is the free one.
    EXPECT_EQ(pool.TakeClient(), client);
    EXPECT_EQ(client->Timeout(), 10);
    scene.Await(client->GetAsync(server.Url("/api")));
    EXPECT_FALSE(server.Requests("/api").back().headers.Find("Authorization"));
}

TEST_F(Network, CancelledAndWrongRequestsLeaveTheClientUsable) {
    server.Misbehave("/slow", {.never = true});
    const HttpClientLease client(pool);
    const auto slow = client->GetAsync(server.Url("/slow"));
    client->CancelPendingRequests();
    // A cancellation is told apart from a time-out: it has its own failure, and IsTimedOut stays
    // false.
    EXPECT_EQ(scene.Await(slow)->failure, HttpFailure::Cancelled);
    EXPECT_FALSE(client->IsTimedOut());

    // A wrong argument gives an empty optional, not a response with a failure, and logs one line
    // under the name of the method called.
    EXPECT_FALSE(scene.Await(client->DeleteAsync("")));
    EXPECT_FALSE(scene.Await(client->PostAsync(server.Url("/api"), std::nullopt)));
    EXPECT_EQ(scene.Logged("[HttpClientWrapper.DeleteAsync] Url is null or empty"), 1);
    EXPECT_EQ(scene.Logged("[HttpClientWrapper.PostAsync] PostContent is null"), 1);
    EXPECT_EQ(scene.Await(client->GetAsync(server.Url("/api")))->status, 404);
}

TEST_F(Network, NoRedirectIsFollowed) {
    server.Handle("*", [](const devserver::Request& request) {
        return request.path == "/login" ? devserver::Answer{}
                                        : devserver::Answer{.status = 302, .headers = {{"Location", "/login"}}};
    });
    // The temporary lease lives to the end of the full expression, so the client stays taken until
    // Await has returned.
    EXPECT_EQ(scene.Await(HttpClientLease(pool)->PostAsync(server.Url("/save"), HttpContent{"{}"}))->status, 302);
    EXPECT_EQ(server.Count("/login"), 0);
}

TEST(WebProxyProvider, GivesTheDevicesProxyOutsideProductionOnly) {
    const auto proxy = [](bool isProd, const char* setting) {
        return WebProxyProvider(isProd, DeviceProxyManager::FromSetting(setting)).GetWebProxy();
    };
    EXPECT_EQ(proxy(false, "http://proxy.test:80/"), "http://proxy.test:80");
    EXPECT_EQ(proxy(false, "proxy.test:3128"), "http://proxy.test:3128");
    EXPECT_FALSE(proxy(false, "proxy.test"));
    EXPECT_FALSE(proxy(false, ""));
    EXPECT_FALSE(proxy(true, "proxy.test:3128"));
}

}
