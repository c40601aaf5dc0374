// The gallery: a strip with a small copy of each picture. All can be played; a completed one dances in the child's colours.
#pragma once
#include "games/painting/CompletedImages.h"
#include "games/painting/Progress.h"

namespace shared {
class LevelStrip;
}

namespace painting {

class MapController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void CreateSlots(const std::vector<std::string>& imageNames);
    void UpdateSlots(const Progress& progress, CompletedImages& colours);
    // To the start, if there is no such picture.
    void MoveTo(const std::string& imageName);
    const std::vector<engine::Ref<ImageObject>>& Copies() const { return copies; }

    engine::Task<int> Choose();
    engine::Tween PlayClick(int slot);

private:
    engine::Ref<shared::LevelStrip> strip;
    engine::Template<> slotTemplate;
    float clickAnimDuration = 0.3f, onMapTimeScale = 0.5f;

    std::vector<engine::Ref<engine::Object>> slots;
    std::vector<engine::Ref<ImageObject>> copies;
};

}
