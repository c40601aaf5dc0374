// Fades its object's picture in whenever the object is shown.
#pragma once
#include "engine/drawing/SpriteRenderer.h"

namespace seek {

class ImageContiniousEnabler : public engine::Component {
public:
    void Enabled() override {
        auto& image = object->Get<engine::SpriteRenderer>();
        image.color.a = 0;
        fade = image.FadeTo(1, 0.3f);
    }
    void Disabled() override { fade.Stop(); }

private:
    engine::Tween fade;
};

}
