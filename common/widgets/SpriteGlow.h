// A soft light round the sprite on its object: a small, blurred picture of it as its camera sees it, laid behind it.
#pragma once
#include "engine/drawing/View.h"

namespace engine {
class RenderTexture;
class SpriteRenderer;
}

namespace common {

class GlowResolver;

// Which channel of the sprite shines.
NAMED_ENUM(channelMod, Alpha, Red);

// Each glow costs two small passes a frame. The sprite must be seen through a camera, not on the overlay.
class SpriteGlow : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Enabled() override;
    void Disabled() override;

    bool show = false;
    float bloorSize = 0.005f; // a share of the screen's height; the light reaches twice as far
    engine::Color color;
    bool inheritSpriteColor = false;
    float treshold = 0, softKnee = 1; // what is weaker does not shine; how gently that sets in
    engine::Sprite alternativeSprite; // shines in place of the renderer's
    channelMod channelToUse = channelMod::Alpha;
    int referencePixelSize = 300; // rows of the picture of the whole screen; 64 at least

private:
    void Prepare();
    const engine::Sprite& GlowingSprite() const;
    engine::Box LocalBounds() const;
    engine::Box Reach(const engine::View& view) const;
    std::optional<engine::View> FirstViewOfIt() const;
    int Rows() const;
    const engine::RenderTexture& Shoot(const engine::View& view) const;
    void Blur(const engine::RenderTexture& shot, const engine::View& view);
    void PlaceResolver(const engine::View& view);

    engine::Ref<engine::SpriteRenderer> spriteR;
    engine::Ref<GlowResolver> resolver;
    engine::Material prepareMat;
    std::shared_ptr<engine::RenderTexture> doneRT;
    engine::Subscription rendering;
};

}
