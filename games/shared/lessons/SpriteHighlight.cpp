/*
 * Swings the drawable's colour by one tween at a time: FadeTo stops the running fade before it
 * starts the next from the present colour. Highlight goes on by calling itself whenever a fade
 * completes.
 */
#include "games/shared/lessons/SpriteHighlight.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared {

void SpriteHighlight::Settings(SettingList& list) {
    list("fadeInColor", fadeInColor)("fadeOutColor", fadeOutColor)("tweenTime", tweenTime);
    list("setFadeColorOnEnable", setFadeColorOnEnable);
}

void SpriteHighlight::SetHighlightColor(Color color) {
    fadeInColor = color.WithAlpha(fadeInColor.a);
    fadeOutColor = color.WithAlpha(fadeOutColor.a);
    // Puts the new hue on the drawable at once instead of at the next fade.
    Enabled();
}

void SpriteHighlight::Highlight() {
    FadeTo(Sprite().color == fadeInColor ? fadeOutColor : fadeInColor).OnComplete([this] { Highlight(); });
}

void SpriteHighlight::HighlightOnce() {
    // Two fades in a row: to fadeOutColor, then to fadeInColor's hue at alpha 0.
    FadeTo(fadeOutColor).OnComplete([this] { StopHighlight(); });
}

Tween SpriteHighlight::FadeTo(Color color) {
    fading.Stop();
    const Ref sprite(Sprite());
    return fading = Animate(
               *this, [sprite] { return sprite->color; }, [sprite](Color now) { sprite->color = now; }, color, tweenTime,
               Ease::Linear);
}

}
