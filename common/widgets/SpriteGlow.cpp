/*
 * Draws the sprite by itself into a texture as a camera sees it, blurs that into a smaller one and
 * shows the result on a child object just behind the sprite. Enabled makes the child and
 * subscribes to the rendering; Prepare then goes from Shoot through Blur to PlaceResolver, or
 * hides the child if no view would show the light. These steps must use the same view, because the
 * child finds its part of the picture by viewport position. The large shot is borrowed from a
 * shared pool, while the blurred picture belongs to its glow, as it is drawn later.
 */
#include "common/widgets/SpriteGlow.h"
#include "engine/base/Strings.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace common {

// Shows an upright box of the world with what a picture of the whole view holds there.
class GlowResolver : public Drawable {
public:
    void Draw(Painter& painter) const override {
        const float depth = painter.Placed().z;
        // A corner pairs a place in the world with its place in the viewport. The picture covers
        // the whole view, so the viewport position is also where to read in it.
        const auto corner = [&](float x, float y) { return Corner{{x, y}, view.WorldToViewport({x, y}, depth)}; };
        const auto [min, max] = area;
        // The corners are already in world units, so the placement carries nothing but the depth.
        painter.Quad(picture, {.z = depth},
                     {corner(min.x, min.y), corner(max.x, min.y), corner(max.x, max.y), corner(min.x, max.y)});
    }

    Sprite picture;
    View view;
    Box area;
};

namespace {

constexpr int fewestRows = 64;
// The child takes over the sprite's sorting layer and order, which leaves this small step in depth
// to put it behind.
constexpr float justBehind = 0.001f;

int ColumnsFor(int rows, const View& view) {
    // An aspect of 16 to 9 and 300 rows give 533 columns; a very narrow view still gets one.
    return std::max(int(std::nearbyint(view.aspect * float(rows))), 1);
}

// A shot is needed only until it is blurred, so all glows of one fineness share a texture.
class ShotPool : public System {
public:
    using System::System;

    // The texture is lent until the next call with as many rows, which clears it or, if the
    // columns differ, replaces it. A borrower must have finished with it by then.
    RenderTexture& Borrow(int columns, int rows) {
        std::unique_ptr<RenderTexture>& texture = byRows[rows];
        if (!texture || int(texture->Size().x) != columns) texture = std::make_unique<RenderTexture>(columns, rows);
        texture->Clear();
        return *texture;
    }

private:
    std::map<int, std::unique_ptr<RenderTexture>> byRows;
};

// Eight offsets on a ring, two to a value, in shares of the screen.
void SetKernel(Material& material, float radius, const View& view) {
    // Offsets across are shares of the width, so they are divided by the aspect to keep the ring
    // round: a radius of 0.06 at aspect 2 is 0.03 across and 0.06 up.
    const float across = radius / view.aspect;
    const Value kernel[] = {
        {-1, 0, 0.29f, 0.71f}, {0.71f, 0.29f, 0.71f, -0.29f}, {0.29f, -0.71f, -0.29f, -0.71f}, {-0.71f, -0.29f, -0.71f, 0.29f}};
    for (int index = 0; const Value& pair : kernel)
        material.Set(Format("_round_H[{0}]", index++), {pair.x * across, pair.y * radius, pair.z * across, pair.w * radius});
}

}

void SpriteGlow::Settings(SettingList& list) {
    list("show", show);
    list("bloorSize", bloorSize);
    list("color", color);
    list("inheritSpriteColor", inheritSpriteColor);
    list("treshold", treshold);
    list("softKnee", softKnee);
    list("alternativeSprite", alternativeSprite);
    list("channelToUse", channelToUse);
    list("referencePixelSize", referencePixelSize);
    list("resolver", resolver); // so that a copy knows the one that it brings along
}

void SpriteGlow::Enabled() {
    Resources& resources = GetScope().resources;
    spriteR = object->Get<SpriteRenderer>();
    prepareMat.shader = resources.Load<Shader>("Hidden/SpriteGlow_job");
    // The blurred picture replaces the one of the frame before instead of mixing with it.
    prepareMat.blend = Blend::Replace;

    // A copied object arrives with a copy of the child, which has to go before a new one is made,
    // or two lights would lie there.
    if (resolver) resolver->object->Destroy();
    Object& child = object->Add("glow_resolver_" + object->name + "_" + spriteR->sprite.Name());
    child.tag = object->tag;
    child.z = justBehind;
    resolver = child.Add<GlowResolver>();
    resolver->OwnMaterial().shader = resources.Load<Shader>("Hidden/GlowEffectResolver");
    rendering = Engine::Current().Get<Screen>().rendering.Subscribe([this] { Prepare(); });
}

void SpriteGlow::Disabled() {
    // The subscription holds a bare pointer to this component, so it ends before the rest is taken
    // down.
    rendering.End();
    if (resolver) resolver->object->Destroy();
    doneRT = nullptr;
}

void SpriteGlow::Prepare() {
    if (!resolver) return;
    // The order matters: GlowingSprite reads from spriteR, which must be checked first, and so do
    // the bounds that FirstViewOfIt asks for.
    const bool wanted = show && Running() && spriteR && spriteR->Running() && spriteR->shown && GlowingSprite();
    const std::optional<View> view = wanted ? FirstViewOfIt() : std::nullopt;
    resolver->shown = view.has_value();
    if (!view) return;
    Blur(Shoot(*view), *view);
    PlaceResolver(*view);
}

const Sprite& SpriteGlow::GlowingSprite() const {
    return alternativeSprite ? alternativeSprite : spriteR->sprite;
}

// With min and max swapped where the renderer flips the other sprite.
Box SpriteGlow::LocalBounds() const {
    if (!alternativeSprite) return spriteR->Bounds();
    const Vector flip{spriteR->flipX ? -1.f : 1.f, spriteR->flipY ? -1.f : 1.f};
    // A box from -0.2 to 0.8 across becomes one from 0.2 to -0.8, and the quad laid into it comes
    // out mirrored.
    return {alternativeSprite.Bounds().min * flip, alternativeSprite.Bounds().max * flip};
}

int SpriteGlow::Rows() const {
    return std::max(referencePixelSize, fewestRows);
}

// The box of the world that gets light: both shaders spread it by the radius and by two pixels of the shot.
Box SpriteGlow::Reach(const View& view) const {
    const Placement world = object->World();
    const Box bounds = world(LocalBounds());
    const float viewHeight = 2 * view.HalfHeight(world.z);
    // The margin is added to the whole size, so half of it falls on either side. With a radius of
    // 0.06 and 300 rows it is (0.06 + 0.0067) * 4 = 0.267 view heights, or 0.133 a side.
    const float margin = (bloorSize + 2 / float(Rows())) * 4 * viewHeight;
    return Box::Around(bounds.Centre(), bounds.Size() + Vector::Both(margin));
}

// The light lies in the world, so further cameras show the same.
std::optional<View> SpriteGlow::FirstViewOfIt() const {
    const float depth = object->World().z;
    for (const Ref<Camera>& camera : Engine::Current().Get<Screen>().Cameras()) {
        const View view = camera->GetView();
        // What must overlap is the reach of the light, not the sprite: a sprite just outside the
        // view can still shine into it.
        if (view.layers.Has(object->layer) && view.InFront(depth) && view.WorldBounds(depth).Overlaps(Reach(view))) return view;
    }
    return std::nullopt;
}

const RenderTexture& SpriteGlow::Shoot(const View& view) const {
    RenderTexture& shot = GetScope().Get<ShotPool>().Borrow(ColumnsFor(Rows(), view), Rows());
    const Placement world = object->World();
    shot.Paint(view, [&](Painter& painter) {
        painter.brush.placement = &world;
        if (alternativeSprite) painter.Quad(alternativeSprite, world, LocalBounds());
        else spriteR->Draw(painter);
    });
    return shot;
}

void SpriteGlow::Blur(const RenderTexture& shot, const View& view) {
    // Half the shot's fineness is enough for a blur: 300 rows at aspect 2 make a shot of 600 by
    // 300 and a picture of 300 by 150.
    if (!doneRT) doneRT = std::make_shared<RenderTexture>(ColumnsFor(referencePixelSize, view) / 2, referencePixelSize / 2);
    SetKernel(prepareMat, bloorSize, view);
    prepareMat.Set("_tresh_params", {treshold, softKnee});
    prepareMat.Set("_CHANNEL_MODE_R", channelToUse == channelMod::Red ? 1.f : 0.f);
    doneRT->Fill(shot.GetSprite(), &prepareMat);
}

void SpriteGlow::PlaceResolver(const View& view) {
    resolver->picture = doneRT->GetSprite();
    resolver->view = view;
    resolver->area = Reach(view);
    resolver->object->layer = object->layer;
    resolver->sortingLayer = spriteR->sortingLayer;
    resolver->order = spriteR->order;
    resolver->material->Set("_GlowColor", inheritSpriteColor ? color * spriteR->color : color);
    // The second blur happens while the child is drawn, with the same radius as the first.
    SetKernel(*resolver->material, bloorSize, view);
}

}
