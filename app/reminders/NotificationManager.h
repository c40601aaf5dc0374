// The reminders of the first run: one that is put off for as long as the app is used, and three on the following mornings.
// Main thread only.
#pragma once
#include "app/loop/GlobalModel.h"
#include "app/records/TwoLocalsData.h"
#include "app/reminders/NotificationCenter.h"
#include "app/reminders/QuorvaneSingleActionWithDelay.h"
#include "engine/flow/Event.h"

namespace app {

struct PushPayload {
    std::string NotificationKey;
    std::optional<std::int64_t> PlayerId; // whose child a page's reminder is for; it may name the child
    void Describe(engine::JsonMembers& members);
};

class NotificationManager : public engine::Owner {
public:
    static constexpr char CHANNEL_ID[] = "reminder_channel1", FROM_PAGES[] = "NOTIFICATION_FROM_WEB_SERVER";
    static inline NotificationManager* Instance = nullptr;

    NotificationManager(NotificationCenter& center, IGlobalModel& global);
    ~NotificationManager();

    // With the reminder's key.
    engine::Event<const std::string&> NotificationScheduled, ScheduledNotificationCanceled;

    // The notification's id; none if a text is empty or the time is not in the future.
    std::optional<int> SchedulePushNotification(const std::string& notificationKey, const std::string& title,
                                                const std::string& body, engine::DateTime fireTime);
    void SetNotifications();
    // Of those that pages have scheduled, all that are not for the player who is there now.
    void CancelThoseOfOthers();
    void CancelAll();
    // At every start: the family is back.
    void CancelOneTimeNotifications();
    // These two act on the first run only.
    void OnFunnelSuccessCompleted();
    void GameRunned();
    // Of the notification that opened the app.
    std::optional<PushPayload> GetLastNotificationIntent() const;

private:
    struct Kind;
    struct PushNotificationData {
        std::string Id;
        std::optional<TwoLocalsData> Title, Body;
        void Describe(engine::JsonMembers& members);
    };
    static const Kind funnelNotComplete, notMiniGameRunned, secondDay, thirdDay, fifthDay;

    void Initialize();
    engine::Task<> Tick();
    bool Schedule(const Kind& kind, engine::DateTime fireTime);
    void ScheduleFirstLaunch(const Kind& kind);
    void CancelFirstLaunch(const std::string& keyForAnalytics);
    void TryCancelNotification(const std::string& keyForAnalytics, const std::string& idKey);

    NotificationCenter& center;
    IGlobalModel& global;
    std::optional<std::vector<PushNotificationData>> texts;
    std::shared_ptr<QuorvaneSingleActionWithDelay> putOff;
};

}
