// The device's service for local notifications. On a desktop it is a list in a file, and somebody must run to see what is due.
// Main thread only.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/base/Result.h"
#include "engine/flow/Event.h"
#include "engine/flow/Task.h"
#include <vector>

namespace engine {
class JsonMembers;
}

namespace app {

struct Notification {
    int Id = 0;
    std::string Title, Text;
    engine::DateTime FireTime;
    std::string IntentData; // comes back when the notification opens the app
    std::string Channel;
    void Describe(engine::JsonMembers& members);
};

class NotificationCenter : public engine::Owner {
public:
    NotificationCenter();

    // Only a program for a person passes these on to ShowOnDesktop.
    engine::Event<const Notification&> Due;
    // At the app's start: whoever they would call has just come.
    void DropOverdue();
    // One was clicked while the app runs; LastIntentData is its.
    engine::Event<> Opened;

    // Answers its id, which no other ever gets.
    int Send(Notification notification);
    // Whether it still waited, or one of them.
    bool Cancel(int id);
    bool CancelIf(const std::function<bool(const Notification&)>& unwanted);
    const std::vector<Notification>& Scheduled() const { return stored.Pending; }

    // Of the notification that opened the app, as the start option or a click tells it.
    std::optional<std::string> LastIntentData;

private:
    engine::Task<> ShowWhenDue();
    void Read();
    void Save();

    struct Stored {
        int LastId = 0;
        std::vector<Notification> Pending;
        void Describe(engine::JsonMembers& members);
    } stored;
    engine::Result<> saved; // what could not be written is known only here
};

// As a bubble of the desktop's notification service; the task ends with the bubble. A desktop without one gets a line in the log.
engine::Task<> ShowOnDesktop(NotificationCenter& center, Notification notification);

}
