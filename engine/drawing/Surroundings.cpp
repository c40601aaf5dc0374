/*
 * Fills the strips below and above a screen with a patterned ground that follows the colours at
 * the screen's edges. Show drives it all: Follow samples the edge rows now and then and eases
 * `now` towards `wanted`, Paint redraws the kept picture only when the size or colours changed,
 * and then strips and screen are copied into the window.
 */
#include "engine/drawing/Surroundings.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/scene/Engine.h"

namespace engine {

namespace {

constexpr double secondsBetweenLooks = 0.25; // reading pixels makes the graphics card wait
constexpr float secondsToChange = 0.5f;
constexpr float tilesAcross = 2.5f;

// The usual one of a row, whatever small things with dark outlines stand there.
Color UsualOf(const Pixels& row) {
    // The median of each channel by itself. Of 10, 200, 210, 205 and 12 it takes 200, where a mean
    // would be pulled down to 127.
    std::array<float, 3> usual{};
    for (int channel = 0; channel < 3; ++channel) {
        std::vector<std::uint8_t> values;
        for (const std::uint32_t pixel : row.rgba) values.push_back(std::uint8_t(pixel >> channel * 8));
        const auto middle = values.begin() + std::ssize(values) / 2;
        std::ranges::nth_element(values, middle);
        usual[std::size_t(channel)] = float(*middle) / 255;
    }
    return {usual[0], usual[1], usual[2]};
}

// Paler than its ground, or darker on what is pale itself.
Color PatternOn(Color ground) {
    const bool pale = ground.r + ground.g + ground.b > 2.4f;
    return pale ? Color{0.26f, 0.16f, 0.31f, 0.05f} : Color{1, 1, 1, 0.12f};
}

}

Surroundings::Surroundings() : pattern(Sprite::Load(Engine::Current().App().resources, "widgets/surroundings")) {}

Surroundings::Colors Surroundings::ColorsOf(const RenderTexture& screen) {
    const Texture& texture = screen.GetTexture();
    // Rows are counted from the lowest, so row 0 borders the strip below and the last row the
    // strip above.
    return {UsualOf(texture.Read(0, 1)), UsualOf(texture.Read(texture.height - 1, 1))};
}

// Slowly, so that whatever passes an edge does not make them flicker.
void Surroundings::Follow(const RenderTexture& screen) {
    const Clock& clock = Engine::Current().App().GetClock();
    // Without a picture nothing was shown yet, so the first call looks at once, whatever the clock
    // says.
    if (clock.realTime - lastLook > secondsBetweenLooks || !picture) {
        wanted = ColorsOf(screen);
        lastLook = clock.realTime;
    }
    // The first time it takes the wanted colours whole. Later a frame of 0.1 seconds closes a
    // fifth of the remaining distance.
    const float share = picture ? std::min(1.f, clock.unscaledFrameTime / secondsToChange) : 1;
    now = {Between(now.below, wanted.below, share), Between(now.above, wanted.above, share)};
}

void Surroundings::Paint(Vector size, float from, float to) {
    if (!picture || picture->Size() != size) picture = std::make_unique<RenderTexture>(int(size.x), int(size.y));
    painted = now;
    // Scaled by its width, which keeps the pattern's proportions: a window 1000 pixels wide gets
    // tiles 400 wide.
    const Vector tile = pattern.Size() * (size.x / tilesAcross / pattern.Size().x);
    picture->Paint(picture->ViewOf({{}, size}), [&](Painter& painter) {
        for (const auto& [box, ground] : {std::pair{Box{{}, {size.x, from}}, now.below}, {Box{{0, to}, size}, now.above}}) {
            painter.Quad(Sprite::White(), {}, box, ground);
            // Only whole rows are laid, and the rest is shared between both edges. A strip 250
            // high with tiles of 100 gets two rows and a margin of 25.
            const float rows = std::floor(box.Size().y / tile.y), margin = (box.Size().y - rows * tile.y) / 2;
            for (float row = 0; row < rows; ++row) {
                // Every second row starts half a tile further left, outside the picture, so it is
                // staggered and still covers the full width.
                const float bottom = box.min.y + margin + row * tile.y, shift = std::fmod(row, 2.f) * tile.x / 2;
                painter.Tiled(pattern, {}, {{-shift, bottom}, {size.x, bottom + tile.y}}, tile, PatternOn(ground));
            }
        }
    });
}

void Surroundings::Show(const RenderTexture& screen, const Texture& window, Vector corner) {
    const Vector size{float(window.width), float(window.height)};
    const float from = corner.y, to = corner.y + screen.Size().y;
    Follow(screen);
    const auto differ = [](Color a, Color b) { return Premultiplied(a) != Premultiplied(b); };
    // `painted` holds the colours of the last painting, so a still screen costs only the copies
    // below.
    if (!picture || picture->Size() != size || differ(painted.below, now.below) || differ(painted.above, now.above))
        Paint(size, from, to);
    picture->GetTexture().CopyInto(window, {{}, {size.x, from}}, {});
    picture->GetTexture().CopyInto(window, {{0, to}, size}, {0, to});
    screen.GetTexture().CopyInto(window, {{}, screen.Size()}, corner);
}

}
