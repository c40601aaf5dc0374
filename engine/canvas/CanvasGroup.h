// Fades all on and below its object, switches its controls off, or lets fingers through it.
#pragma once
#include "engine/touch/Touch.h"

namespace engine {

class CanvasGroup : public Opacity, public TouchFilter {
public:
    bool interactable = true, blocksTouches = true;

    void Settings(SettingList& list) override;
    bool CanBeTouched() const override { return blocksTouches; }
    Tween FadeTo(float to, float seconds, Ease ease = Ease::OutQuad) { return Animate(*this, alpha, to, seconds, ease); }
};

}
