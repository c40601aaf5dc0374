/*
 * Keeps the waiting notifications in a JSON file, together with the last id given out. Sending and
 * cancelling read the file, change the list and write it back. A loop started by the constructor
 * looks every two seconds for those that are due, takes them off the list and raises Due.
 */
#include "app/reminders/NotificationCenter.h"
#include "engine/base/Log.h"
#include "engine/flow/Clock.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/storage/JsonRecord.h"

using namespace engine;

namespace app {

static std::filesystem::path ListFile() {
    return PrivateFolder() / "notifications.json";
}

void Notification::Describe(JsonMembers& members) {
    members("id", Id);
    members("title", Title);
    members("text", Text);
    members("fireTime", FireTime);
    members("intentData", IntentData);
    members("channel", Channel);
}

void NotificationCenter::Stored::Describe(JsonMembers& members) {
    members("lastId", LastId);
    members("pending", Pending);
}

NotificationCenter::NotificationCenter() {
    Read();
    ShowWhenDue();
}

int NotificationCenter::Send(Notification notification) {
    Read();
    // The counter is saved with the list, so ids go on after a restart: if 5 was the last, the
    // next is 6, even when 5 was cancelled.
    notification.Id = ++stored.LastId;
    stored.Pending.push_back(std::move(notification));
    Save();
    return stored.LastId;
}

bool NotificationCenter::Cancel(int id) {
    return CancelIf([id](const Notification& one) { return one.Id == id; });
}

bool NotificationCenter::CancelIf(const std::function<bool(const Notification&)>& unwanted) {
    Read();
    const bool waited = std::erase_if(stored.Pending, unwanted);
    if (waited) Save();
    return waited;
}

void NotificationCenter::DropOverdue() {
    if (std::erase_if(stored.Pending, [](const Notification& one) { return one.FireTime <= DateTime::Now(); })) Save();
}

Task<> NotificationCenter::ShowWhenDue() {
    for (;;) {
        co_await RealSeconds(2);
        // The loop walks a copy because Cancel changes the list. Cancel also reads the file again
        // and answers false for one that has gone meanwhile, which then is not raised.
        for (const Notification& one : std::vector(stored.Pending))
            if (one.FireTime <= DateTime::Now() && Cancel(one.Id)) Due.Raise(one);
    }
}

// A second process may have changed the list: one that reminds lives on as long as its bubble is open.
void NotificationCenter::Read() {
    // After a failed save the file is behind the memory, so it is not read until a save succeeds.
    // Text that does not parse leaves the list as it was.
    if (saved) stored = FromJsonText<Stored>(ReadFile(ListFile()).Or("")).Or(stored);
}

void NotificationCenter::Save() {
    saved = WriteFile(ListFile(), ToJson(stored).Indented());
    if (!saved) LogError("[NotificationCenter.Save] " + saved.Why());
}

}
