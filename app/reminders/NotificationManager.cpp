/*
 * Decides which reminders wait in the notification center, taking their texts from a resource and
 * their language from the global model. Every reminder goes through SchedulePushNotification,
 * which checks it and packs its key into the intent data. For the built-in ones the id is also
 * saved in the database, so that a later run can cancel them. The first-launch reminder is renewed
 * from a per-frame loop while the app runs.
 */
#include "app/reminders/NotificationManager.h"
#include "app/data/RealmDatabase.h"
#include "common/files/JsonUtilities.h"
#include "common/log/DebugTarv.h"
#include "engine/base/Guarded.h"
#include "engine/scene/Scope.h"

using namespace engine;
using namespace common;
using namespace std::chrono_literals;

namespace app {

static constexpr char firstLaunchKey[] = "first-push", firstLaunchIdKey[] = "first_trigger_notification_id";

// The key finds the texts and travels in the payload; under idKey the database keeps the id of the
// scheduled notification.
struct NotificationManager::Kind {
    const char *key, *idKey, *nameInLog;
};

// The first two share one id key, so they take turns: cancelling by that key hits whichever of
// them was scheduled last.
const NotificationManager::Kind NotificationManager::funnelNotComplete{"funnel-not-complete-push", firstLaunchIdKey,
                                                                       "FunnelNotComplete"},
    NotificationManager::notMiniGameRunned{"not-minigame-runned-push", firstLaunchIdKey, "NotMiniGameRunnedPush"},
    NotificationManager::secondDay{"second-day-push", "second_day_notification_id", "SecondDay"},
    NotificationManager::thirdDay{"third-day-push", "third_day_notification_id", "ThirdDay"},
    NotificationManager::fifthDay{"fifth-day-push", "fifth_day_notification_id", "FifthDay"};

static void Warn(std::string_view text) {
    DebugTarv::LogWarning(DebugTag::Client, text);
}

static void Complain(std::string_view text) {
    DebugTarv::LogError(DebugTag::Client, text);
}

void PushPayload::Describe(JsonMembers& members) {
    members("NotificationKey", NotificationKey);
    members("PlayerId", PlayerId).IgnoreNull();
}

void NotificationManager::PushNotificationData::Describe(JsonMembers& members) {
    members("Id", Id);
    members("Title", Title);
    members("Body", Body);
}

NotificationManager::NotificationManager(NotificationCenter& center, IGlobalModel& global) : center(center), global(global) {
    Instance = this;
    Initialize();
    Tick();
}

NotificationManager::~NotificationManager() {
    // A manager built later may have taken over Instance, and it must not be cleared then.
    if (Instance == this) Instance = nullptr;
}

void NotificationManager::Initialize() {
    const Json file = Json::Parse(GetScope().resources.Text("push_notifications_data").value_or("")).Or({});
    // Texts that cannot be loaded leave this empty, which the scheduling methods test for.
    texts = FromJson<decltype(texts)>(file["PushNotificationData"]).Or({});
    if (texts) return;
    DebugTarv::LogError(DebugTag::Critical, "_localizedText is null after load from resources and deserialize. "
                                            "file name in resources: push_notifications_data.json");
    Warn("[NotificationManager.Initialize] something went wrong in initialization push notifications");
}

Task<> NotificationManager::Tick() {
    // The local copy keeps the object alive while its action runs, since that action clears putOff
    // and would otherwise destroy the very object it runs in.
    while (co_await NextFrame())
        if (const auto kept = putOff) Guarded("a reminder", [&] { kept->Update(); }); // its action replaces it
}

std::optional<int> NotificationManager::SchedulePushNotification(const std::string& notificationKey, const std::string& title,
                                                                 const std::string& body, DateTime fireTime) {
    if (!texts) {
        Warn("[NotificationManager.SchedulePushNotification] not initialized!");
        // The loading is tried once more, but the outcome does not matter for this call: its title
        // and body come from the caller.
        Initialize();
    }
    if (title.empty() || body.empty() || fireTime <= DateTime::Now()) {
        Complain(Format("[NotificationManager.SchedulePushNotification] not correct data for notification. "
                        "title: {0}; body: {1}; fireTime: {2}",
                        title.empty() ? "empty_title" : title, body.empty() ? "empty_body" : body, fireTime));
        return std::nullopt;
    }
    // A page may send them without end, and all lie in one file.
    if (title.size() + body.size() > 1000 || center.Scheduled().size() >= 50) {
        // The limits are 1000 bytes for title and body together, and 50 waiting notifications:
        // with 49 one more is taken, with 50 none. Bytes are not letters: 500 Cyrillic ones in
        // UTF-8 already make 1000.
        Complain("[NotificationManager.SchedulePushNotification] too long, or too many");
        return std::nullopt;
    }
    PushPayload payload{notificationKey};
    // Only reminders from pages carry a player, and CancelThoseOfOthers relies on that to leave
    // the built-in ones alone.
    if (notificationKey == FROM_PAGES) payload.PlayerId = global.PlayerId();
    // The 0 is a placeholder, as Send gives the real id.
    const int id = center.Send({0, title, body, fireTime, ToJsonText(payload), CHANNEL_ID});
    NotificationScheduled.Raise(notificationKey);
    return id;
}

void NotificationManager::SetNotifications() {
    if (!texts) return Warn("[NotificationsManager.SetNotifications] not initialized");
    ScheduleFirstLaunch(funnelNotComplete);
    // Today counts as the first day, so the offsets are one less than the names say. Set on a
    // Monday at any hour, the three fire at nine on Tuesday, Wednesday and Friday.
    const DateTime nineToday = DateTime::Now().Date() + 9h;
    Schedule(secondDay, nineToday.AddDays(1));
    Schedule(thirdDay, nineToday.AddDays(2));
    Schedule(fifthDay, nineToday.AddDays(4));
}

void NotificationManager::CancelOneTimeNotifications() {
    // This also removes the other first-launch reminder if that is the one waiting, because both
    // keep their id in the same place. The key passed here is just what the event reports.
    CancelFirstLaunch(firstLaunchKey);
}

void NotificationManager::CancelThoseOfOthers() {
    center.CancelIf([this](const Notification& one) {
        // Intent data that does not parse, or names no player, gives no value, and the
        // notification stays.
        const std::optional<std::int64_t> player = FromJsonText<PushPayload>(one.IntentData).Or({}).PlayerId;
        return player && player != global.PlayerId();
    });
}

void NotificationManager::CancelAll() {
    center.CancelIf([](const Notification&) { return true; });
}

void NotificationManager::OnFunnelSuccessCompleted() {
    if (global.RunCount != 1) return;
    // The waiting reminder goes first: its successor saves its id under the same key and would
    // overwrite the only record of the old one.
    CancelFirstLaunch(firstLaunchKey);
    ScheduleFirstLaunch(notMiniGameRunned);
}

void NotificationManager::GameRunned() {
    if (global.RunCount != 1) return;
    // Running a game makes two reminders pointless, this one and the second day's; those of the
    // third and fifth day stay.
    CancelFirstLaunch(notMiniGameRunned.key);
    TryCancelNotification(secondDay.key, secondDay.idKey);
}

std::optional<PushPayload> NotificationManager::GetLastNotificationIntent() const {
    // No notification and unreadable data both give no payload, but the second is logged.
    if (!center.LastIntentData) return std::nullopt;
    const Result<PushPayload> payload = FromJsonText<PushPayload>(*center.LastIntentData);
    if (payload) return *payload;
    Complain("[NotificationManager.GetLastNotificationIntent] can't deserialize intentData to PushPayload! Ex=" + payload.Why());
    return std::nullopt;
}

bool NotificationManager::Schedule(const Kind& kind, DateTime fireTime) {
    const std::string writer = Format("[NotificationsManager.Schedule{0}Notification] ", kind.nameInLog);
    if (!texts) {
        Warn(writer + "not initialized");
        return false;
    }
    const auto data = std::ranges::find(*texts, kind.key, &PushNotificationData::Id);
    // This catches missing texts. One that is there but empty in the chosen language is turned
    // down by SchedulePushNotification.
    if (data == texts->end() || !data->Title || !data->Body) {
        Complain(writer + "localized data is null or empty");
        return false;
    }
    const auto id = SchedulePushNotification(kind.key, data->Title->GetLocalizedItem(global.Language()),
                                             data->Body->GetLocalizedItem(global.Language()), fireTime);
    // Saved only after success, so a refused reminder leaves an id stored earlier untouched.
    if (id) RealmDatabase::SaveInt(kind.idKey, *id);
    return id.has_value();
}

// Put off every minute, it fires only some minutes after the app was left.
void NotificationManager::ScheduleFirstLaunch(const Kind& kind) {
    // If the first scheduling fails, nothing is put off either, and the chain of renewals ends
    // here.
    if (!Schedule(kind, DateTime::Now() + 5min)) return;
    // Scheduled at 12:00 it is due at 12:05; at 12:01 it is cancelled and set anew for 12:06, and
    // so on. If the app is left at 12:03:30, the last renewal was at 12:03 and it is due at 12:08.
    // The action keeps a reference to the kind, so that must be one of the static ones and not a
    // temporary.
    putOff = std::make_shared<QuorvaneSingleActionWithDelay>(DateTime::Now() + 1min, [this, &kind] {
        CancelFirstLaunch(kind.key);
        ScheduleFirstLaunch(kind);
    });
}

void NotificationManager::CancelFirstLaunch(const std::string& keyForAnalytics) {
    // Without this the pending renewal would bring the cancelled reminder back within a minute.
    putOff = nullptr;
    TryCancelNotification(keyForAnalytics, firstLaunchIdKey);
}

void NotificationManager::TryCancelNotification(const std::string& keyForAnalytics, const std::string& idKey) {
    // A failed read counts as no id, and then nothing is cancelled or reported.
    const std::optional<int> id = RealmDatabase::ReadInt(idKey).Or(std::nullopt);
    if (!id) return;
    // The answer is ignored: for a reminder that has already fired, the stored id is still removed
    // and the event still raised.
    center.Cancel(*id);
    if (!RealmDatabase::RemoveInt(idKey))
        Complain("[NotificationManager.TryCancelNotification] removing notification id result is false. id key: " + idKey);
    ScheduledNotificationCanceled.Raise(keyForAnalytics);
}

}
