// Whole frames in which pixels dominate, as they do on a machine without a graphics card.
#include "engine/Rehearsal.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Pixels.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/window/Window.h"
#include "tools/programs/bench/BareQuads.h"
#include "tools/programs/bench/Bench.h"

using namespace engine;

namespace bench {

namespace {

// Draws the same half-transparent squares twice, through the engine's scene and through BareQuads,
// with equal pixels, middles and screen size, so that the difference is the engine's own share.
void TranslucentSprites(Bench& bench, const std::string& name, int count, int side) {
    Rehearsal game;
    const auto window = Window::Open(game, "Bench");
    if (!window) throw std::runtime_error(window.Why());
    Object& scene = game.App().AddEmptyScene("Sprites");
    // Half the screen's height in units. The middles below are in pixels and are divided by the
    // same usualPixelsPerUnit.
    scene.Add<Camera>().size = game.screenSize.y / usualPixelsPerUnit / 2;
    Object& sprites = scene.Add("Sprites");

    Pixels pixels(side, side);
    for (std::uint32_t& pixel : pixels.rgba) pixel = Premultiplied({Random(0, 1), Random(0, 1), Random(0, 1), 0.5f});
    const Sprite sprite = Sprite::FromPixels("noise", pixels);
    // Keeps the squares wholly on a screen that is larger than they are: at a width of 1000 and a
    // side of 64 the reach is 468, and 468 + 32 ends at the edge, 500.
    const Vector reach = (game.screenSize - Vector::Both(float(side))) / 2;
    std::vector<Vector> middles;
    while (std::ssize(middles) < count) {
        middles.push_back(reach * Vector{Random(-1, 1), Random(-1, 1)});
        sprites.Add("One", middles.back() / usualPixelsPerUnit).Add<SpriteRenderer>().sprite = sprite;
    }
    game.Frame();
    const BareQuads bare(pixels, middles, game.screenSize);
    const auto ours = [&] {
        // Switches between 0 and ten pixels, so the parent carries all sprites to another place
        // with each call.
        sprites.position.x = sprites.position.x > 0 ? 0 : 10 / usualPixelsPerUnit; // so far that it must be drawn
        game.Frame();
        // Waits until the pixels are done; otherwise the time would hold little more than the
        // handing over of commands.
        glFinish();
    };
    bench.Compare(name, 1.1, ours, [&] { bare.Frame(); }, 60);
}

}

void PixelCases(Bench& bench) {
    TranslucentSprites(bench, "a whole frame: 2,000 translucent sprites of 64 px", 2000, 64);
    TranslucentSprites(bench, "a whole frame: four of 700 px", 4, 700);
}

}
