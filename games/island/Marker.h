// The button over the point whose turn it is: shining while the child may build, asleep until tomorrow otherwise.
#pragma once
#include "engine/scene/Object.h"

namespace island {

class Marker : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void Show(engine::Vector at, bool active);
    void Hide() { object->SetActive(false); }
    // As if a finger had found it.
    void Tap();
    engine::Task<> NextTap();

private:
    engine::Ref<engine::Object> activeVisuals, inactiveVisual;
};

}
