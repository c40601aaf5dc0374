// Ties sliders to the channels' levels. The sound service must have started before it.
#pragma once
#include "app/records/AudioClipData.h"
#include "engine/canvas/Slider.h"

namespace app {

struct AudioSettingViewConfig {
    void Settings(engine::SettingList& list);

    AudioChannelType type = AudioChannelType::FX;
    engine::Ref<engine::Slider> slider;
};

class AudioSettingsView : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override;

private:
    std::vector<AudioSettingViewConfig> viewConfigList;
};

}
