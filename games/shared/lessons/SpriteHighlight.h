// Lets the drawable on its object glow: it swings between two colours, or flashes once, and fades away when it is stopped.
#pragma once
#include "engine/drawing/Drawable.h"

namespace shared {

class SpriteHighlight : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Enabled() override { Sprite().color = setFadeColorOnEnable ? fadeOutColor : fadeInColor; }

    // Both colours take its hue and keep their alphas.
    void SetHighlightColor(engine::Color color);
    void Highlight();
    void HighlightOnce();
    void StopHighlight() { FadeTo(fadeInColor.WithAlpha(0)); }
    // Until it has faded away.
    bool Active() const { return fading.Running(); }

    engine::Color fadeInColor = engine::Color::Hex(0xFFE27A), fadeOutColor = engine::Color::Hex(0xFFE27A, 0);
    float tweenTime = 0.4f; // one way
    bool setFadeColorOnEnable = true;

private:
    engine::Drawable& Sprite() const { return object->Get<engine::Drawable>(); }
    engine::Tween FadeTo(engine::Color color);

    engine::Tween fading;
};

}
