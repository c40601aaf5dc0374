/*
 * Lays a stroke between two points, lets colour run along it and finally fades it out. Configure
 * must come first, because LightUp takes its ends from the sketch.
 */
#include "games/shared/fireflies/FireflyLine.h"
#include "engine/drawing/Line.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Settings.h"
#include "games/shared/fireflies/ConstuctorConfig.h"

using namespace engine;

namespace shared {

static constexpr float dustPerUnit = 9;

void FireflyLine::Settings(SettingList& list) {
    list("sketch", sketch)("glow", glow)("core", core)("dust", dust);
}

void FireflyLine::Configure(Vector start, Vector end) {
    const float length = Distance(start, end);
    // The object sits in the middle and is turned along the stroke, so its points lie on the local
    // x axis, half the length to each side.
    object->position = (start + end) / 2;
    object->rotation = (end - start).Angle();
    sketch->points = {{-length / 2, 0}, {length / 2, 0}};
    if (!dust) return;
    dust->area = {length, 0.1f};
    // Rounded up, so even a very short stroke leaves a grain; a length of 2 gives 18.
    dust->bursts = {{.count = int(std::ceil(length * dustPerUnit))}};
}

void FireflyLine::LightUp(const std::string& colorName) {
    const Color tint = LightOf(colorName);
    glow->color = Between(tint, Color{}, 0.22f);
    core->color = Between(tint, Color{}, 0.7f);
    if (dust) dust->colors = {glow->color, glow->color, core->color};
    AnimateShare(*this, 0.6f, Ease::OutQuad, [this](float share) {
        const Vector start = sketch->points.front();
        // Glow and core get the same points, so they grow together from the start.
        glow->points = core->points = {start, Between(start, sketch->points.back(), share)};
    });
}

Task<> FireflyLine::Shine() {
    sketch->shown = false;
    Animate(*this, core->stroke.width, core->stroke.width * 2, 0.5f, Ease::InOutSine).PingPong().Times(6);
    co_await Seconds(3);
    dust->Play();
    Animate(*this, core->stroke.width, 0, 1);
    // Both widths shrink for one second, so waiting for the glow covers the core as well.
    co_await Animate(*this, glow->stroke.width, 0, 1);
    glow->shown = core->shown = false;
}

}
