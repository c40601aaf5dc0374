/*
 * Follows events and properties from the hub to its destinations, mostly by reading back the lines
 * that they leave in the log file. The fixture builds the hub and one destination but does not
 * join them, so each test chooses when Init comes and what is logged before it. Slow stands in for
 * a destination that gets ready late. Other tests cover the daily event, events sent once, and the
 * stored guid.
 */
#include "app/analytics/AnalyticsManager.h"
#include "app/analytics/AnalyticsIds.h"
#include "app/analytics/DailyManager.h"
#include "app/analytics/Destinations.h"
#include "app/analytics/TrustedAnalyticsManager.h"
#include "app/data/testing/TestDataFolder.h"
#include "engine/TestScene.h"
#include <gmock/gmock.h>
#include <thread>

using namespace engine;
using namespace app;
using testing::ElementsAre;

namespace {

// The order of the members matters: the folder comes first, so that the file is opened inside it,
// and the hub last, so that it goes before the destination it points to.
struct Analytics : testing::Test {
    std::vector<Json> Lines() {
        // Events still wait in the hub's queue until this call. Then the whole file is read, so
        // indexes count from the start of the test, and a file that cannot be read gives no lines.
        hub.Update();
        std::vector<Json> lines;
        for (const std::string& line : SplitNonEmpty(ReadFile(AnalyticsFile::Path()).Or(""), "\n"))
            lines.push_back(*Json::Parse(line));
        return lines;
    }

    TestDataFolder folder;
    TestScene game;
    AnalyticsFile file;
    AMCurrentVentrel account;
    KelvoryAnalytics destination{file, "key"};
    AppEventParams common{destination, [this] { return account; }};
    AnalyticsManager hub;
};

// Not ready until a test calls IniComplite, which the using line makes public for that.
struct Slow : AnalyticsSubManagerBase {
    using AnalyticsSubManagerBase::IniComplite;
    void SendUser(const std::string& id) override { got.push_back(id); }
    void SendProperties(PropertyKind, const common::EventParameters& all) override { got.push_back(all.front().first); }
    void SendEvent(const std::string& name, common::EventParameters&) override { got.push_back(name); }
    std::vector<std::string> got;
};

}

TEST_F(Analytics, WritesScrubbedLinesWithTheCommonParameters) {
    hub.LogEvent("Early", {{"Text", "mum@mail.example.com, +79001234567"}, {"Nothing", nullptr}, {"EventSource", "Page"}});
    // Does nothing before Init: the event must stay in the queue and not get lost.
    hub.Update();
    hub.Init({&destination});
    hub.SetGuid("guid_1");
    // Set after the event was logged, yet expected in its line: the common parameters are gathered
    // when the event is sent.
    account = {true, 42, "secret"};
    const Json parameters = Lines().at(0)["params"];
    // The address and the number are cut out, and only the comma and space between them remain.
    EXPECT_EQ(parameters["Text"], ", ");
    EXPECT_FALSE(parameters.Find("Nothing"));
    EXPECT_EQ(parameters["EventSource"], "Page");
    EXPECT_EQ(parameters["AdditionalGUID"], "guid_1");
    EXPECT_EQ(parameters["MiroskID"], "42");
    EXPECT_EQ(parameters["MiroskAuthStatus"], "authorized");

    hub.SetUserProperties({{"a", "x@y.ru!"}, {"b", 5}, {"list", Json::List{1}}, {"none", nullptr}});
    // The address goes and the "!" stays. The list and the null are left out of the profile.
    EXPECT_EQ(Lines().at(1)["profile"].Compact(), R"({"a":"!","b":5})");
    hub.SetUserProperty("group", "b", true);
    hub.SetUserProperty("Store", "Native");
    // Only Store is there: "group" was marked as an experiment, and SetUserProperties does not
    // fill the cache.
    EXPECT_EQ(Json(hub.UserProperties()).Compact(), R"({"Store":"Native"})");
}

TEST_F(Analytics, ADestinationThatIsLateGetsAllButDebugEventsInOrder) {
    Slow slow;
    hub.Init({&slow});
    for (const char* name : {"First", "DebugInfo", "Second"}) hub.LogEvent(name);
    // Moves the events on from the hub, so that from here on it is the destination that keeps
    // them.
    hub.Update();
    hub.SetAppendUserProperty("append", 1);
    hub.SetOnceUserProperty("once", 1);
    hub.SetUserProperty("set", 1);
    hub.SetupUser("7");
    EXPECT_TRUE(slow.got.empty());
    slow.IniComplite();
    // Properties come back by kind and not in the order of the calls: "append" was set first and
    // arrives last. The user goes before them, the events after them, and DebugInfo is missing
    // because debug events are not kept.
    EXPECT_THAT(slow.got, ElementsAre("7", "set", "once", "append", "First", "Second"));
}

TEST_F(Analytics, TheUserIdWaitsForTheMessagingService) {
    bool available = false;
    FirebaseAnalytics crashes(file, [&] { return available; });
    hub.Init({&crashes});
    hub.SetupUser("12345678901");
    // This second id must not displace the first one, which is still waiting.
    hub.SetupUser("-3");
    game.Frame();
    EXPECT_TRUE(Lines().empty());
    available = true;
    // The frame after the service has become available is enough; nobody calls SetupUser again.
    game.Frame();
    EXPECT_EQ(Lines().at(0)["userId"], "12345678901");
}

TEST_F(Analytics, TheEndOfAGameIsOneDailyEventOnTheMainThread) {
    std::vector<std::string> sent;
    DailyManager daily(hub, [&](const auto& event) { sent.push_back(Json(event).Compact()); });
    daily.Subscribe();
    // Subscribing twice must not double the event.
    daily.Subscribe();
    // Here GameEnd is a key and not the value of Action, so it does not count as the end of a
    // game.
    hub.LogEvent("Game", {{"GameEnd", "x"}});
    // Joined at once, so the logging is over before the check. Nothing may be sent until the main
    // thread has had its frame. The hub had no Init, so the event cannot have come through its
    // queue.
    std::jthread([&] { hub.LogEvent("Game", {{"Action", "GameEnd"}, {"GameName", "Maze"}}); }).join();
    EXPECT_TRUE(sent.empty());
    game.Frame();
    EXPECT_THAT(sent, ElementsAre(R"({"gameId":"unknown_gameId","game":"Maze","event_type":"complete-the-game"})"));
}

TEST_F(Analytics, OnceIsOnce) {
    hub.Init({&destination});
    TrustedAnalyticsManager::LogOnce("Once", {});
    TrustedAnalyticsManager::LogOnce("Once", {});
    TrustedAnalyticsManager::LogExactlyOnce("Once", {});
    // Three calls leave two lines, and the second carries the event's name as a parameter.
    ASSERT_EQ(Lines().size(), 2u);
    EXPECT_EQ(Lines()[1]["params"]["raisedEventName"], "Once");
}

TEST_F(Analytics, TheGuidOutlastsTheRun) {
    const std::string guid = GUIDManager().FetchGuid();
    EXPECT_THAT(guid, testing::MatchesRegex("guid_[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
    // A new GUIDManager remembers nothing, so the same guid can only come from the database.
    EXPECT_EQ(GUIDManager().FetchGuid(), guid);
}
