/*
 * Converts between slider values and decibels, and keeps the levels in both mixer and preferences.
 * Each query and change first asks GetMixerGroup, whose empty answer, for want of a mixer or for a
 * type that is no channel, makes the call do nothing. A slider's change goes through SetLvl, which
 * sets the mixer and then saves; the constructor reads the same keys back.
 */
#include "app/sound/CindralMixerWrapper.h"
#include "engine/sound/Mixer.h"
#include "engine/storage/Preferences.h"

using namespace engine;

namespace app {

namespace {

std::string PreferenceKey(AudioChannelType type) {
    return NameOf(type) + "Volume";
}

}

CindralMixerWrapper::CindralMixerWrapper(Mixer* mixer) : mixer(mixer) {
    for (const AudioChannelType type : audioChannels)
        if (const auto group = GetMixerGroup(type)) mixer->SetDecibels(*group, Preferences::GetFloat(PreferenceKey(type)));
    if (const auto voice = GetMixerGroup(AudioChannelType::Voice)) mixer->LetWait(*voice);
}

float CindralMixerWrapper::SliderValueToDecibel(float sliderValue) {
    // Written as a negation so that NaN is silence too; the logarithm of 0 would be minus
    // infinity.
    if (!(sliderValue > 0)) return Mixer::silence;
    // A slider at 0.5 gives 20 * log10(0.5), about -6 dB; 2 would give +6 and is cut to 0.
    return std::clamp(20 * std::log10(sliderValue), Mixer::silence, 0.f);
}

float CindralMixerWrapper::DecibelToSliderValue(float decibel) {
    return std::pow(10.f, decibel / 20);
}

std::optional<std::string> CindralMixerWrapper::GetMixerGroup(AudioChannelType type) const {
    if (!mixer || !IsAudioChannel(type)) return std::nullopt;
    return NameOf(type);
}

std::optional<float> CindralMixerWrapper::GetDecibelValue(AudioChannelType type) const {
    if (const auto group = GetMixerGroup(type)) return mixer->Decibels(*group);
    return std::nullopt;
}

std::optional<float> CindralMixerWrapper::GetSliderValue(AudioChannelType type) const {
    if (const auto level = GetDecibelValue(type)) return DecibelToSliderValue(*level);
    return std::nullopt;
}

std::optional<AudioLevelSetting> CindralMixerWrapper::GetSettingsForSlider(AudioChannelType type) const {
    const auto level = GetDecibelValue(type);
    if (!level) return std::nullopt;
    // With a copy, since a slider may outlast this wrapper.
    return AudioLevelSetting{*level, [wrapper = *this, type](float value) { wrapper.SetLvl(value, type); }};
}

void CindralMixerWrapper::SetLvl(float sliderValue, AudioChannelType type) const {
    const auto group = GetMixerGroup(type);
    if (!group) return;
    const float level = SliderValueToDecibel(sliderValue);
    mixer->SetDecibels(*group, level);
    // Decibels are saved, not the slider's value, because the constructor hands the stored number
    // to the mixer unconverted.
    Preferences::SetFloat(PreferenceKey(type), level);
}

}
