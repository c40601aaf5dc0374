/*
 * Runs the real messaging service, sender and push service against a local HTTP server, with only
 * the phone and analytics replaced. The fixture itself receives the analytics events and boils
 * each down to a short line. The tests then compare the order of those lines and the number of
 * requests that reached the server.
 */
#include "app/push/RemotePushService.h"
#include "app/data/testing/TestDataFolder.h"
#include "devserver/DevServer.h"
#include "engine/TestScene.h"
#include "engine/base/Strings.h"
#include <gmock/gmock.h>

using namespace app;
using namespace engine;
using namespace testing;

namespace {

// A phone whose answers can be set by each test before Initialize. The token is raised inside the
// dependency check, and an empty one is not raised at all.
struct Phone : MessagingPlatform {
    Task<Result<>> CheckAndFixDependencies() override {
        if (!token.empty()) TokenReceived.Raise(token);
        return Ready(dependencies);
    }
    Result<int> SdkLevel() const override { return level; }
    bool MayNotify() const override { return mayNotify; }
    Task<bool> AskToNotify() override { return Ready(false); }

    std::string token = "secret push/token";
    Result<> dependencies;
    // The lowest level at which the user is asked, so `mayNotify` decides whether the request is
    // made.
    Result<int> level = 33;
    bool mayNotify = true;
};

struct Push : Test, common::IAnalyticsDelegate {
    Push() { server.Serve("/v2/*", "{}"); }

    void LogEvent(const std::string&, const common::EventParameters& parameters) override {
        const Json event = parameters;
        // Fields that an event lacks leave nothing behind, and Trim removes the spaces around
        // them. This gives "Available", "Subscribed true" or "Initialized timeout".
        events.push_back(
            Trim(Format("{0}{1} {2}{3}", event["Action"], event["Status"], event["Success"], event["TokenResultError"])));
    }
    // The uuid is left empty, so the user's id is expected in its place.
    bool Initialize() { return game.Await(service.Initialize({"", "device-1"})); }
    void Subscribe(const char* user) { game.Await(service.TrySubscribeToPushNotification(user, "secret-oauth")); }

    TestDataFolder data;
    TestScene game;
    devserver::DevServer server;
    std::vector<std::string> events;
    Phone phone;
    FirebaseService messaging{phone, *this};
    PelnorSender sender{server.Url(), {}};
    RemotePushService service{messaging, "app", "kids", sender, *this};
};

}

TEST_F(Push, SubscribesOnceForEachAccountAndLogsNoToken) {
    ASSERT_TRUE(Initialize());
    Subscribe("7");
    Subscribe("7");
    ASSERT_EQ(server.Count(), 1);
    const devserver::Request request = server.Requests().front();
    EXPECT_EQ(request.url.PathAndQuery(),
              "/v2/subscribe/app?service=kids&app_name=app&platform=android&user=7&uuid=7&device=device-1");
    EXPECT_EQ(request.headers.Find("Authorization"), "OAuth secret-oauth");
    EXPECT_EQ(request.body, "push_token=secret%20push%2Ftoken");

    server.Misbehave("/v2/unsubscribe/app", {.status = 500});
    // Not awaited: Subscribe("8") has to wait for it by itself. The three failed attempts must
    // come first in the events and must not keep the new user from subscribing.
    service.UnsubscribeFromPushNotifications("7", "secret-oauth");
    Subscribe("8");
    EXPECT_EQ(server.Count("/v2/unsubscribe/app"), 3);
    EXPECT_THAT(events, ElementsAre("Available", "NotRequired", "Initialized", "Subscribe", "Subscribed true", "Unsubscribe",
                                    "Unsubscribed false", "Subscribe", "Subscribed true"));
    // Both tokens begin with "secret", so one search of the log covers them.
    EXPECT_EQ(game.Logged("secret"), 0);
}

TEST_F(Push, SubscribesAgainAfterAFailureAndAfterSigningOut) {
    ASSERT_TRUE(Initialize());
    // Three failures use up all the attempts of the first Subscribe. The second gets through with
    // one request, and signing out clears the stored token, so the third sends one more: 3 + 1 + 1
    // = 5.
    server.Misbehave("/v2/subscribe/app", {.status = 503, .times = 3});
    Subscribe("7");
    Subscribe("7");
    service.UnsubscribeFromPushNotifications("7", "secret-oauth");
    Subscribe("7");
    EXPECT_EQ(server.Count("/v2/subscribe/app"), 5);
}

TEST_F(Push, ALoginPageOnTheWayIsNoSubscription) {
    ASSERT_TRUE(Initialize());
    server.Serve("/login", "welcome");
    server.Handle("/v2/subscribe/app", [](const devserver::Request&) {
        return devserver::Answer{.status = 302, .headers = {{"Location", "/login"}}};
    });
    // A redirect is an answer other than 200, so it fails, and "/login" must never be requested.
    Subscribe("7");
    EXPECT_EQ(server.Count("/login"), 0);
    EXPECT_EQ(events.back(), "Subscribed false");
}

TEST_F(Push, WithoutATokenNothingIsSent) {
    phone.token = "";
    phone.mayNotify = false;
    const Task<bool> ready = service.Initialize({});
    // Eleven seconds are enough to pass the 10 that the service waits for a token.
    ASSERT_TRUE(game.PlayUntil([&] { return ready.Done(); }, 11));
    Subscribe("7");
    EXPECT_THAT(events, ElementsAre("Available", "Request", "Denied", "Initialized timeout"));
    EXPECT_EQ(server.Count(), 0);
}

TEST_F(Push, ADeviceWithoutTheServiceAnswersAtOnce) {
    phone.dependencies = Failure{"UnavailableMissing"};
    phone.level = Failure{"no such field"};
    // The answer is read without playing the scene, so nothing here may wait. The phone does raise
    // a token, but GetToken looks at the status first and returns an empty one.
    EXPECT_FALSE(service.Initialize({}).Answer());
    EXPECT_THAT(events, ElementsAre("NotAvailable", "VersionCheckFailed", "NotRequired", "Initialized firebase token is null"));
}
