/*
 * Three threads log events and set properties while the main thread keeps emptying the queue. The
 * counts at the end show whether anything was lost.
 */
#include "app/analytics/AnalyticsManager.h"
#include <gtest/gtest.h>
#include <thread>

using namespace app;

TEST(AnalyticsManager, LosesNothingThatThreadsLogDuringTheDrain) {
    struct Counter : AnalyticsSubManagerBase {
        void Ini() override { IniComplite(); }
        void SendEvent(const std::string& name, common::EventParameters& parameters) override {
            // Each thread logs under its own name, so its numbers must arrive as 0, 1, 2 and so
            // on. The order between threads is left open.
            EXPECT_EQ(parameters.front().second, next[name]++);
            ++all;
        }
        void SendProperties(PropertyKind, const common::EventParameters&) override { ++all; }
        std::map<std::string, int> next;
        int all = 0;
    } counter;
    AnalyticsManager hub;
    hub.Init({&counter});
    std::vector<std::jthread> threads;
    std::atomic<int> running = 3;
    for (const char* name : {"a", "b", "c"})
        threads.emplace_back([&, name] {
            for (int i = 0; i < 200; ++i) {
                hub.LogEvent(name, {{"i", i}});
                hub.SetUserProperty(name, i);
            }
            --running;
        });
    while (running) hub.Update();
    // A thread may queue its last calls after the loop's final drain and before the loop sees
    // zero; this picks them up.
    hub.Update();
    // 3 threads, 200 rounds, one event and one property each: 1200.
    EXPECT_EQ(counter.all, 1200);
    EXPECT_EQ(engine::Json(hub.UserProperties()), *engine::Json::Parse(R"({"a":199,"b":199,"c":199})"));
}
