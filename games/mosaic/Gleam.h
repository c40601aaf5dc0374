// A band of light that sweeps once over a piece or a photo.
#pragma once
#include "engine/drawing/Drawable.h"

namespace mosaic {

inline engine::Tween Gleam(engine::Drawable& over, float seconds) {
    const auto sweep = [&over](float share) {
        engine::Material& material = over.OwnMaterial();
        material.effect = share < 1 ? engine::Effect::Shine : engine::Effect::None;
        material.Set("_Shine", {engine::Between(-0.5f, 1.5f, share), 0.3f});
    };
    return engine::AnimateShare(over, seconds, engine::Ease::Linear, sweep);
}

}
