/*
 * Turns a gesture or a call from elsewhere into one delivery of the log, with a popup that follows
 * it. Taps, swipes and TriggerLogfileDelivery all end in Deliver, which starts the popup's
 * timeout, awaits the sender and reports the outcome. The running timeout doubles as the busy
 * mark, so it decides both whether a new delivery may start and whether an outcome still counts.
 */
#include "app/devlog/TelegramLogger.h"
#include "engine/base/DateTime.h"
#include "engine/base/Log.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void TelegramLoggerGlobalListener::TriggerLogfileDelivery(const std::string& reason) {
    const std::string call = "TriggerLogfileDelivery(reason: " + reason + ")";
    if (!active) return LogWarning(call + " failed to execute: there is no active instance of TelegramLoggerGlobalListener");
    LogWarning(call);
    active->trigger(reason);
}

TelegramLoggerGlobalListener::~TelegramLoggerGlobalListener() {
    // An older listener that goes must not silence a newer one.
    if (active == this) active = nullptr;
}

void TimeoutController::Settings(SettingList& list) {
    list("popup", popup)("titleText", titleText)("subtitleText", subtitleText);
}

void TimeoutController::OnStartedUpload(const std::string& comment) {
    ShowPopup("Sending log to telegram", comment);
    // The last outcome may still be waiting to hide the popup, and would take this new one away
    // early.
    hiding.Stop();
    timeout.Stop();
    timeout = CallAfter(*this, 10, [this] {
        ShowOutcome("Timeout :(");
        OnTimeout.Raise();
    });
}

void TimeoutController::OnFinishedUpload(bool success) {
    // After a timeout the popup already shows its outcome, so a late answer is dropped.
    if (!IsBusy()) return;
    timeout.Stop();
    ShowOutcome(success ? "Success!" : "Failed :(");
}

void TimeoutController::ShowPopup(const std::string& title, const std::string& subtitle) {
    titleText->text = title;
    subtitleText->text = subtitle;
    popup->SetActive(true);
}

void TimeoutController::ShowOutcome(const std::string& title) {
    ShowPopup(title);
    hiding = CallAfter(*this, 2, [this] { HidePopup(); });
}

void TelegramLogger::Settings(SettingList& list) {
    list("_useTimestamp", _useTimestamp)("_branch", _branch)("_project", _project)("_channelId", _channelId);
    list("_requiredSwipes", _requiredSwipes)("_swipeDistance", _swipeDistance)("_timeoutController", _timeoutController);
}

void TelegramLogger::Created() {
    // The listener copies both numbers here, so later changes to the fields do not reach it.
    swipe.emplace(_requiredSwipes, _swipeDistance, [this] { Deliver("swipe"); });
    calls.emplace([this](const std::string& reason) { Deliver(reason); });
}

void TelegramLogger::Update() {
    const std::vector<Finger>& fingers = Engine::Current().Get<Input>().Fingers();
    taps.Update(fingers, FrameTime());
    swipe->Update(fingers);
}

// The log is not collected for as long as there is nowhere to send it.
Task<> TelegramLogger::Deliver(std::string reason) {
    // A request during a running upload is dropped, not queued.
    if (_timeoutController->IsBusy()) co_return;
    _timeoutController->OnStartedUpload(reason);
    // Project "p" and branch "b" without a timestamp give "p-b.txt".
    const std::string fileName =
        _project + "-" + _branch + (_useTimestamp ? DateTime::Now().ToString("-yyyyMMdd-HHmmss") : "") + ".txt";
    _timeoutController->OnFinishedUpload(co_await TelegramSender::SendLogToTelegramChannel("", fileName, _channelId));
}

void AddDevLogComponents(Components& components) {
    components.Add<TelegramLogger, TimeoutController>();
}

}
