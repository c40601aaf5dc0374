#include "engine/drawing/RenderTexture.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Screen.h"
#include "engine/scene/Engine.h"
#include <numeric>

namespace engine {

static Renderer& TheRenderer() {
    return Engine::Current().Get<Screen>().GetRenderer();
}

RenderTexture::RenderTexture(int width, int height, float pixelsPerUnit) {
    TheRenderer();
    auto picture = std::make_shared<Picture>();
    picture->name = "render texture";
    picture->ownTexture = std::make_shared<Texture>(std::max(width, 1), std::max(height, 1));
    picture->size = {float(picture->ownTexture->width), float(picture->ownTexture->height)};
    picture->packing = {.texture = picture->ownTexture.get(), .span = {1, 1}, .sharpUpTo = INFINITY};
    sprite = Sprite(std::move(picture), pixelsPerUnit);
    Clear();
}

void RenderTexture::Clear(Color color) {
    GetTexture().Clear(color);
}

void RenderTexture::Draw(const std::vector<Object*>& objects, View view, const Material* material) {
    view.pixels = Size();
    DrawList list;
    list.Gather(objects);
    // Gathering has untied their clips from those above them; the screen's next gathering ties them again.
    const auto clipped = [](const Object* one) { return one->Parent() && one->Parent()->FindAbove<Clip>(); };
    if (std::ranges::any_of(objects, clipped)) Engine::Current().TreeChanged();
    list.Place();
    TheRenderer().Take([&](Painting& painting) { list.Paint(painting, {view.PixelsPerUnit(), material}); });
    TheRenderer().Draw(view, GetTexture());
}

void RenderTexture::Paint(View view, const std::function<void(Painter&)>& paint, const Material* material) {
    view.pixels = Size();
    view.layers = {};
    view.overlay = false;
    TheRenderer().Take([&](Painting& painting) {
        const Placement world;
        Painter painter(painting);
        painter.brush = {.placement = &world, .material = material, .pixelsPerUnit = view.PixelsPerUnit()};
        painter.Begin();
        paint(painter);
        painting.sequence.resize(painting.pieces.size());
        std::iota(painting.sequence.begin(), painting.sequence.end(), 0);
    });
    TheRenderer().Draw(view, GetTexture());
}

void RenderTexture::Fill(const Sprite& with, const Material* material) {
    const Box all{{}, Size()};
    Paint(ViewOf(all), [&](Painter& painter) { painter.Quad(with, {}, all); }, material);
}

Pixels RenderTexture::Read() const {
    return GetTexture().Read();
}

}
