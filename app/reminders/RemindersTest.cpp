/*
 * Tests the reminders, the permission answers and the flattening of remote messages. The Reminders
 * fixture runs a real center and manager in a test scene under a clock set by hand: PassTo moves
 * the clock and plays frames, Start acts as a restart of the program, Pending lists what is
 * scheduled and shown collects the titles that fell due.
 */
#include "app/data/DataRepository.h"
#include "app/data/testing/TestDataFolder.h"
#include "app/reminders/NotificationManager.h"
#include "app/reminders/PermissionController.h"
#include "app/reminders/RemoteMessages.h"
#include "engine/TestScene.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace app;
using testing::ElementsAre;

namespace {

struct Reminders : testing::Test {
    Reminders() {
        game.App().resources.SearchFirst("app/resources");
        // The tests begin as a first run; one of them raises the count before it calls Start
        // again.
        global.RunCount = 1;
        global.SetLanguage(Language::Eng);
        // The clock is set before Start, so the manager is built under the fixed time and not the
        // real one.
        PassTo(0);
        Start();
    }
    // The clock is static and outlives the fixture, so the set time is taken back for the tests
    // that follow.
    ~Reminders() override { DateTime::SetNow({}); }

    void Start() {
        // The manager was built on the old center, which emplace destroys, so it has to go first.
        manager.reset();
        center.emplace().Due.Subscribe(*game.scope, [this](const Notification& one) { shown.push_back(one.Title); });
        manager.emplace(*center, global);
    }
    void PassTo(double minutes) {
        // Minutes count from ten minutes before midnight, local time: 7 gives 23:57, and 12 * 60
        // gives 11:50 on the next day.
        DateTime::SetNow(DateTime::From(2026, 5, 1, 23, 50, 0, DateTime::Zone::Local)->AddSeconds(60 * minutes));
        game.Play(2.1f);
    }
    std::vector<std::string> Pending() const {
        std::vector<std::string> all;
        // An entry is the key from the payload, then day and time, as in "second-day-push 2 9:00".
        for (const Notification& one : center->Scheduled())
            all.push_back((*Json::Parse(one.IntentData))["NotificationKey"].AsText() + one.FireTime.ToString(" d H:mm"));
        return all;
    }

    // Members are destroyed in reverse order: the manager before the center it uses, and the
    // folder last.
    TestDataFolder folder;
    TestScene game;
    GlobalModel global;
    std::optional<NotificationCenter> center;
    std::optional<NotificationManager> manager;
    std::vector<std::string> shown;
};

}

TEST_F(Reminders, FollowTheFirstRun) {
    manager->SetNotifications();
    // The clock ends at 23:56, five minutes before the funnel reminder at 0:01.
    for (int minute = 1; minute <= 6; ++minute) PassTo(minute);
    EXPECT_THAT(Pending(), ElementsAre("second-day-push 2 9:00", "third-day-push 3 9:00", "fifth-day-push 5 9:00",
                                       "funnel-not-complete-push 2 0:01"));
    manager->OnFunnelSuccessCompleted();
    PassTo(7);
    // Still four: the reminder about the funnel has given way to the one about the minigame.
    EXPECT_EQ(Pending().size(), 4u);
    EXPECT_EQ(Pending().back(), "not-minigame-runned-push 2 0:02");
    manager->GameRunned();
    // It is now 0:10. Nine o'clock has not come, yet second-day-push is gone and nothing was
    // shown, so it was cancelled and not delivered.
    PassTo(20);
    EXPECT_THAT(Pending(), ElementsAre("third-day-push 3 9:00", "fifth-day-push 5 9:00"));
    EXPECT_TRUE(shown.empty());
}

TEST_F(Reminders, WhatFallsDueIsShownOnceAndAtAStartNoMore) {
    manager->SetNotifications();
    global.RunCount = 2;
    Start();
    manager->CancelOneTimeNotifications();
    manager->OnFunnelSuccessCompleted();
    PassTo(12 * 60);
    // A restart after the push was shown; at 12:50 it must not appear a second time.
    Start();
    PassTo(13 * 60);
    EXPECT_THAT(shown, ElementsAre("Good morning from Gravik!"));
    // The clock is set directly because PassTo would play frames, in which the overdue push of the
    // third day could be shown before DropOverdue removes it.
    DateTime::SetNow(DateTime::From(2026, 5, 4));
    center->DropOverdue();
    PassTo(3 * 24 * 60);
    EXPECT_THAT(Pending(), ElementsAre("fifth-day-push 5 9:00"));
    EXPECT_EQ(shown.size(), 1u);
}

TEST_F(Reminders, AProgramWhoseBubbleStaysOpenKeepsWhatIsScheduledMeanwhile) {
    manager->SetNotifications();
    // A second center lives beside the first and outlasts it. It must not write back the schedule
    // it knew at its start, or "new" would be lost.
    NotificationCenter stillOpen;
    stillOpen.Due.Subscribe(*game.scope, [this](const Notification& one) { shown.push_back(one.Title); });
    manager->CancelOneTimeNotifications();
    manager->SchedulePushNotification("new", "title", "body", DateTime::Now().AddDays(3));
    manager.reset();
    center.reset();
    PassTo(12 * 60);
    EXPECT_THAT(shown, ElementsAre("Good morning from Gravik!"));
    Start();
    EXPECT_THAT(Pending(), ElementsAre("third-day-push 3 9:00", "fifth-day-push 5 9:00", "new 4 23:50"));
}

TEST_F(Reminders, BadRequestsAndBadPayloadsGiveNothing) {
    const DateTime soon = DateTime::Now().AddSeconds(1);
    EXPECT_FALSE(manager->SchedulePushNotification("key", "", "body", soon));
    // A time equal to now is already too late.
    EXPECT_FALSE(manager->SchedulePushNotification("key", "title", "body", DateTime::Now()));
    EXPECT_FALSE(manager->SchedulePushNotification("key", std::string(5000, 'x'), "body", soon));
    // The same key and time with a good title and body pass, so the refusals above come from the
    // one bad value in each.
    EXPECT_TRUE(manager->SchedulePushNotification("key", "title", "body", soon));
    center->LastIntentData = center->Scheduled().at(0).IntentData;
    EXPECT_EQ(manager->GetLastNotificationIntent().value().NotificationKey, "key");
    center->LastIntentData = "no JSON";
    EXPECT_FALSE(manager->GetLastNotificationIntent());
}

TEST_F(Reminders, ThePermissionIsAlwaysAnswered) {
    DataRepository repository;
    PermissionController permissions(repository);
    // The second name differs only in case. It fails the whole list, so the good first name is not
    // written either.
    EXPECT_FALSE(permissions.SkipPermissions({"PushNotifications", "pushnotifications"}));
    EXPECT_EQ(permissions.States.GetPushNotificationPermissionState(), PermissionState::NotRequested);
    EXPECT_TRUE(permissions.SkipPermissions({"PushNotifications"}));
    EXPECT_EQ(permissions.States.GetPermissionStatesInfo().at("PushNotifications"), "Skipped");
    // The scene has the focus here, so the task is done without a wait.
    EXPECT_EQ(permissions.GetPushNotificationsPermission().Answer(), PermissionState::Granted);
    EXPECT_EQ(permissions.States.GetPushNotificationPermissionState(), PermissionState::Granted);

    for (const bool focusReturns : {true, false}) {
        game.SetFocus(false);
        const auto asked = permissions.GetPushNotificationsPermission();
        game.Play(2);
        EXPECT_FALSE(asked.Done());
        game.SetFocus(focusReturns);
        // Two of the five seconds have passed. With the focus back the answer comes within 0.1 s;
        // without it the remaining 3 s must run out.
        EXPECT_TRUE(game.PlayUntil([&] { return asked.Done(); }, focusReturns ? 0.1f : 3.1f));
    }
}

TEST(RemoteMessages, AreFlattenedForTheListener) {
    MessagesListener listener;
    std::string heard;
    const auto subscription = listener.NotificationReceived.Subscribe([&](auto& data) { heard = data.ToString(); });
    // HasNotification is left at false, which makes the message silent. The keys loc_key and type
    // are absent and come out empty.
    FbCloudMessagingController::Instance().MessageReceived.Raise({"id", {{"trigger", "t"}, {"push_id", "42"}}});
    EXPECT_EQ(heard, R"(IsSilent=True; Trigger=t; LocKey=; Type=; PushId=42; RawData={"trigger":"t","push_id":"42"})");
}
