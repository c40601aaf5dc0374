// The four channels' levels: they live in the mixer, are saved in the preferences, and are shown as sliders from 0 to 1.
#pragma once
#include "app/sound/IAudioSystem.h"

namespace engine {
class Mixer;
}

namespace app {

class CindralMixerWrapper {
public:
    // Restores the saved levels. Without a mixer there are no levels and no groups.
    explicit CindralMixerWrapper(engine::Mixer* mixer);
    bool IsReady() const { return mixer; }

    // 0 and below are silence; above 1 is the full level.
    static float SliderValueToDecibel(float sliderValue);
    static float DecibelToSliderValue(float decibel);

    std::optional<std::string> GetMixerGroup(AudioChannelType type) const;
    std::optional<float> GetDecibelValue(AudioChannelType type) const;
    std::optional<float> GetSliderValue(AudioChannelType type) const;
    std::optional<AudioLevelSetting> GetSettingsForSlider(AudioChannelType type) const;
    void SetLvl(float sliderValue, AudioChannelType type) const;

private:
    engine::Mixer* mixer;
};

}
