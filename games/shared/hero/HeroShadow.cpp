/*
 * Draws the hero's shadow in one of two ways and blends between them. LateUpdate places the
 * object, fades both drawables and shapes the slanted mesh; when the screen renders, a visible
 * outline gets a fresh silhouette of the target as its picture.
 */
#include "games/shared/hero/HeroShadow.h"
#include "engine/base/Approach.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/drawing/Screen.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared {

static constexpr float fadeTime = 0.25f;

void HeroShadow::Settings(SettingList& list) {
    list("type", type)("simple", simple)("rendered", rendered)("target", target)("light", light)("color", color);
    list("size", size)("length", length)("sunMultiplierX", sunMultiplierX)("customDirection", customDirection);
    list("textureSize", textureSize)("fading", fading);
}

void HeroShadow::Created() {
    // The local place to which LateUpdate returns the shadow when it is not pinned.
    home = object->position;
    Engine::Current().Get<Screen>().rendering.Subscribe(*this, [this] {
        if (Running() && rendered->shown) Render();
    });
}

void HeroShadow::LateUpdate() {
    if (pinnedAt) object->SetWorldPosition(*pinnedAt);
    else object->position = home;
    const auto fade = [this](Drawable& drawable, float& share, HeroShadowType kind) {
        // A full fade takes 0.25 seconds: a frame of 0.05 moves the share by 0.2.
        share = MoveTowards(share, visible && type == kind ? 1 : 0, FrameTime() / fadeTime);
        drawable.shown = share > 0;
        // The colour is set anew each frame, which Slant relies on when it multiplies the alpha.
        drawable.color = color.WithAlpha(color.a * share);
    };
    fade(*simple, simpleShare, HeroShadowType::Simple);
    fade(*rendered, renderedShare, HeroShadowType::Rendered);
    if (rendered->shown) Slant();
}

// The picture is taken in the world, so the mesh undoes the hero's mirroring.
void HeroShadow::Slant() {
    const float facing = object->World().Determinant() < 0 ? -1 : 1;
    const Vector slant =
        light ? Vector{sunMultiplierX * (object->WorldPosition().x - light->WorldPosition().x), 0} : customDirection;
    if (light) rendered->color.a *= std::max(1 - fading * std::abs(slant.x), 0.f);
    // By default the far edge lies 2.6 * 0.4 = 1.04 below the ground. Both x values carry the sign
    // of the mirroring, which cancels it in the world.
    const Vector half{size / 2 * facing, 0}, far = Vector{slant.x * facing, slant.y - size * length};
    // The picture's v is 0 at the feet and 1 at the far edge, so the head points down.
    rendered->mesh = {.corners = {{-half, {0, 0}}, {half, {1, 0}}, {far + half, {1, 1}}, {far - half, {0, 1}}},
                      .triangles = {0, 1, 2, 0, 2, 3}};
}

void HeroShadow::Render() {
    static const Material outline{.effect = Effect::Silhouette};
    // Made at the first need and then drawn over each time.
    if (!texture) texture = std::make_shared<RenderTexture>(textureSize, textureSize);
    const float side = size * std::abs(object->WorldScale().y);
    texture->Clear();
    // The square is centred half its side above the target, so its lower edge runs through the
    // target's place.
    texture->Draw({target.Get()}, texture->ViewOf(Box::Around(target->WorldPosition() + Vector{0, side / 2}, {side, side})),
                  &outline);
    rendered->sprite = texture->GetSprite();
}

}
