// Shows one dot: large while it can be used, beckoning while the finger can reach it, and a small mark once it has both lines.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "games/dots/Joining.h"

namespace dots {

class Dot : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { object->scale = {}; }

    void SetColor(engine::Color color) { face->color = color; }
    void Show(DotState now);

private:
    engine::Ref<engine::SpriteRenderer> face;
    engine::Ref<engine::Object> halo;
    DotState state = DotState::Invisible;
};

}
