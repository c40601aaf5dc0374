// The support chat, as the start screen needs it. The room that has the chat implements this.
#pragma once
#include "engine/flow/Event.h"
#include "engine/flow/Task.h"
#include <functional>
#include <string>

namespace app {

class UIWindowManager;

class ISupportMessenger {
public:
    // The one that was made last, for as long as it lives.
    static inline ISupportMessenger* Instance = nullptr;
    // The chat was asked for, and its page did not come.
    static inline engine::Event<> Unreachable;

    ISupportMessenger() { Instance = this; }
    virtual ~ISupportMessenger() {
        if (Instance == this) Instance = nullptr;
    }

    // Ends when the chat is open, or will not open. `webModule` tells support where it was asked for; it may be empty.
    virtual engine::Task<> Open(std::string webModule) = 0;
    virtual bool IsOpen() const = 0;
    // Not while a dialog that its page has asked for, such as the sign-in, has taken its place.
    virtual bool IsInFront() const { return IsOpen(); }
};

// Opens the chat, and ends when it is closed. A chat that is missing or fails counts as closed.
engine::Task<> VisitSupportMessenger(engine::Owner& visitor, std::string webModule);
// The same, and the windows take no touches while it is in front. It belongs to their manager: they wake up whoever has left.
engine::Task<> VisitSupportOverWindows(UIWindowManager& windows, std::string webModule);

}
