/*
 * Runs a popup from its showing to the tap that hides it. Show keeps the analytics context,
 * speaks, logs and makes the popup visible; the tap logs with the same context and hides it. A
 * blocking popup also holds a block on touches while it is enabled.
 */
#include "common/widgets/BasicPopup.h"
#include "common/services/ISoundPlayer.h"
#include "common/widgets/ErrorPopup.h"
#include "common/widgets/IRaycastBlocker.h"
#include "engine/canvas/Button.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace common {

void BasicPopup::Settings(SettingList& list) {
    list("_button", _button);
}

// Either service may be null; Show and Log then leave its part out.
void BasicPopup::InjectDependencies(std::shared_ptr<ISoundPlayer> soundPlayer,
                                    std::shared_ptr<IAnalyticsDelegate> analyticsDelegate) {
    _soundPlayer = std::move(soundPlayer);
    _analytics = std::move(analyticsDelegate);
}

void BasicPopup::Setup() {
    _button->clicked.Subscribe(*this, &BasicPopup::OnButtonTap);
}

void BasicPopup::Show(EventParameters analyticContext) {
    _currentAnalyticContext = std::move(analyticContext);
    if (_soundPlayer && !OpenVoiceMessage().empty()) _soundPlayer->PlaySoundById(OpenVoiceMessage(), "voice");
    Log("Start");
    SetVisible(true);
}

void BasicPopup::OnButtonTap() {
    // Logged before hiding, because Disabled clears the context that this entry still carries.
    Log("Tap");
    SetVisible(false);
}

void BasicPopup::Log(const std::string& action) const {
    if (!_analytics || AnalyticEvent().empty()) return;
    EventParameters parameters{{"Type", AnalyticType()}, {"Action", action}};
    // The popup's own Type and Action win over context entries of the same name, and of duplicates
    // within the context the first is kept.
    for (const auto& [name, value] : _currentAnalyticContext)
        if (!std::ranges::count(parameters, name, &EventParameters::value_type::first)) parameters.emplace_back(name, value);
    _analytics->LogEvent(AnalyticEvent(), parameters);
}

void BlockingPopup::Enabled() {
    // Registered under ErrorPopup whatever the actual class, so Disabled must name the same type
    // to release it.
    IRaycastBlocker::RegisterBlocker<ErrorPopup>();
}

void BlockingPopup::Disabled() {
    IRaycastBlocker::UnregisterBlocker<ErrorPopup>();
    BasicPopup::Disabled();
}

}
