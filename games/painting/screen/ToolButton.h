// A crayon or the eraser. The chosen one sticks out of its row, and takes no second tap.
#pragma once
#include "engine/canvas/Button.h"

namespace engine {
class Drawable;
class ParticleSystem;
}

namespace painting {

class ToolButton : public engine::Button {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

    void SetSelected(bool selected);
    // The answer to a tap.
    void Bounce();

    std::optional<engine::Color> BrushColor; // none: the eraser

private:
    engine::Ref<engine::Object> look, halo; // the halo, if it has one, shows while it is chosen
    engine::Ref<engine::Drawable> tinted;
    engine::Ref<engine::ParticleSystem> particles;
    engine::Vector sticksOut;
    engine::Tween sliding;
};

}
