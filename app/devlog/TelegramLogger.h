// A developer's way to get the log off a test device: a gesture or a call asks for it, and a popup shows how the upload goes.
// No messenger service is connected, so nothing leaves the device. Its template is Scenes/Parts/LogSender.
#pragma once
#include "app/devlog/Gestures.h"
#include "engine/canvas/Label.h"

namespace engine {
class Components;
}

namespace app {

namespace TelegramSender {
// Sends nothing, and answers true.
inline engine::Task<bool> SendLogToTelegramChannel(std::string /*log*/, std::string /*fileName*/, std::string /*channelId*/) {
    return engine::Ready(true);
}
}

// Lets any code ask for the log's delivery. The one that was made last hears it.
class TelegramLoggerGlobalListener {
public:
    using Trigger = std::function<void(const std::string& reason)>;

    static void TriggerLogfileDelivery(const std::string& reason);

    explicit TelegramLoggerGlobalListener(Trigger trigger) : trigger(std::move(trigger)) { active = this; }
    TelegramLoggerGlobalListener(const TelegramLoggerGlobalListener&) = delete;
    ~TelegramLoggerGlobalListener();

private:
    static inline TelegramLoggerGlobalListener* active = nullptr;
    Trigger trigger;
};

// The popup. An upload has ten seconds, and its outcome shows for two.
class TimeoutController : public engine::Component {
public:
    engine::Event<> OnTimeout;

    void Settings(engine::SettingList& list) override;
    void OnStartedUpload(const std::string& comment);
    void OnFinishedUpload(bool success);
    void ShowPopup(const std::string& title, const std::string& subtitle = "");
    void HidePopup() { popup->SetActive(false); }
    bool IsBusy() const { return timeout.Running(); }

private:
    void ShowOutcome(const std::string& title);

    engine::Ref<engine::Object> popup;
    engine::Ref<engine::Label> titleText, subtitleText;
    engine::Tween timeout, hiding;
};

class TelegramLogger : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;
    void FocusChanged(bool) override { swipe->OnFocusUpdate(); }

private:
    engine::Task<> Deliver(std::string reason);

    bool _useTimestamp = true;
    std::string _branch, _project, _channelId;
    int _requiredSwipes = 3;
    float _swipeDistance = 100;
    engine::Ref<TimeoutController> _timeoutController;

    MilkshakeListener taps{[this] { Deliver("taps"); }};
    std::optional<SwipeListener> swipe;
    std::optional<TelegramLoggerGlobalListener> calls;
};

void AddDevLogComponents(engine::Components& components);

}
