// The hero's shadow: a soft blob, or his own outline, upside down and slanting away from a light.
#pragma once
#include "engine/drawing/Mesh.h"

namespace engine {
class RenderTexture;
}

namespace shared {

NAMED_ENUM(HeroShadowType, None, Simple, Rendered);

// Its object stands on the ground between his feet.
class HeroShadow : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void LateUpdate() override;

    // One kind fades into the other.
    HeroShadowType type = HeroShadowType::Simple;
    bool visible = true;
    engine::Ref<engine::Object> light; // none: it falls along `customDirection`
    float sunMultiplierX = 0.15f;      // its slant for each unit that he is away from the light
    float fading = 0;                  // the share of its darkness that it loses for each unit of slant
    engine::Color color = engine::Color::Hex(0x43284F, 0.3f);
    // In the world: it stays there while he jumps.
    std::optional<engine::Vector> pinnedAt;

private:
    void Slant();
    void Render();

    engine::Ref<engine::Drawable> simple;
    engine::Ref<engine::MeshRenderer> rendered;
    engine::Ref<engine::Object> target; // what casts it
    float size = 2.6f;                  // of the square above the ground that is cast
    float length = 0.4f;                // of the shadow, as a share of that
    engine::Vector customDirection{0.4f, 0}, home;
    int textureSize = 128;

    float simpleShare = 0, renderedShare = 0;
    std::shared_ptr<engine::RenderTexture> texture;
};

}
