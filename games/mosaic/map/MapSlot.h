// A level on the map: a frame that is locked, waits to be tapped, or holds the photo and its stars.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "games/mosaic/UserProgress.h"

namespace mosaic {

class MapSlot : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // `seen` is the state from which the first UpdateState sets out.
    void Init(const std::string& figure, SlotState seen);
    // A lock that opens and stars that are new are shown happening.
    void UpdateState(SlotState now);
    void Shine();
    engine::Tween PlayClick();

    const SlotState& State() const { return state; }
    const std::string& FigureName() const { return figureName; }

private:
    engine::Task<> Unlock();
    void Beckon();
    void ShowStars(int count, bool popping);

    engine::Ref<engine::Object> frame, locked, padlock, opened, completed;
    engine::Ref<engine::SpriteRenderer> photo;
    engine::Ref<engine::Object> shape; // of what is to come
    std::vector<engine::Ref<engine::Object>> stars;
    engine::Template<> sparkles;
    float clickAnimDuration = 0.3f;

    std::string figureName;
    SlotState state;
};

}
