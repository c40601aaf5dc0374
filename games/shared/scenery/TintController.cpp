/*
 * Notes the colours of the drawables on and below the targets, and from then on works out each
 * tint from these notes, not from the colours on screen. Tints therefore do not pile up, and a
 * share of 0 brings the first colours back. Highlight runs Tint backwards over time.
 */
#include "games/shared/scenery/TintController.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared {

void TintController::Settings(SettingList& list) {
    list("targets", targets)("gradient", gradient)("TintColor", TintColor)("additionalColor", additionalColor);
    list("highlightTime", highlightTime);
}

void TintController::ParseMaterials() {
    for (const Ref<Object>& target : targets) {
        if (!target) continue;
        for (const Ref<Drawable>& one : target->FindAllBelow<Drawable>(Search::All)) {
            // A second pass must not note a colour that is tinted already.
            const bool known = std::ranges::any_of(originals, [&](const auto& noted) { return noted.first == one; });
            if (one->Draws() && one != gradient && !known) originals.emplace_back(one, one->color);
        }
    }
}

void TintController::Tint(float share) {
    // With the default tint a share of 0.5 gives 0.75 for red, green and blue. `additionalColor`
    // is added in full at any share, also at 0.
    const Color blend = Between(Color{}, TintColor, std::clamp(share, 0.f, 1.f)), &more = additionalColor;
    const Color factor{blend.r + more.r, blend.g + more.g, blend.b + more.b, blend.a + more.a};
    for (const auto& [drawable, own] : originals)
        if (drawable) drawable->color = own * factor;
}

Tween TintController::Highlight() {
    // Two tweens at once would set the same colours by turns.
    highlighting.Stop();
    return highlighting =
               AnimateShare(*this, highlightTime, Ease::Linear, [this](float share) { ChangeToOriginalColors(share); });
}

void TintController::FadeGradient() {
    if (gradient) gradient->FadeTo(0, highlightTime, Ease::Linear);
}

}
