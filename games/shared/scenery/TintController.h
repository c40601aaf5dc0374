// Darkens part of a scene towards a colour, as at night, and lets it light up again.
#pragma once
#include "engine/drawing/Drawable.h"

namespace shared {

class TintController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { ParseMaterials(); }

    // Takes note of all that is drawn on and below the targets. Again, after more was added.
    void ParseMaterials();
    // From 0, their own colours, to 1.
    void Tint(float share);
    void ChangeToOriginalColors(float share) { Tint(1 - share); }
    // From the full tint to their own colours.
    engine::Tween Highlight();
    // The gradient fades away in the same time.
    void FadeGradient();

    std::vector<engine::Ref<engine::Object>> targets;
    engine::Ref<engine::Drawable> gradient;
    engine::Color TintColor{0.5f, 0.5f, 0.5f, 1}, additionalColor{0, 0, 0, 0};
    float highlightTime = 1;

private:
    std::vector<std::pair<engine::Ref<engine::Drawable>, engine::Color>> originals;
    engine::Tween highlighting;
};

}
