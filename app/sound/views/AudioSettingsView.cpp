/*
 * Shows each listed channel's level on its slider when the view starts, then passes later changes
 * of the slider to that channel's setting.
 */
#include "app/sound/views/AudioSettingsView.h"
#include "app/sound/AudioSystem.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void AudioSettingViewConfig::Settings(SettingList& list) {
    list("type", type);
    list("slider", slider);
}

void AudioSettingsView::Settings(SettingList& list) {
    list("viewConfigList", viewConfigList);
}

void AudioSettingsView::Started() {
    const Ref<AudioSystem> audio = AudioSystem::Instance();
    if (!audio) return;
    for (const auto& [type, slider] : viewConfigList) {
        const auto setting = audio->GetSetting(type);
        if (!setting) continue;
        // Set before subscribing, so this first value is not sent back to the setting as a change.
        slider->value = CindralMixerWrapper::DecibelToSliderValue(setting->decibels);
        slider->changed.Subscribe(*this, setting->setSliderValue);
    }
}

}
