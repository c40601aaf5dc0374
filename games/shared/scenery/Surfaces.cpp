/*
 * Moves surfaces a little in each Update. Two of the components add to the offset kept in a
 * material, so their motion builds up from frame to frame; the mesh is worked out anew from its
 * corners at rest and the clock.
 */
#include "games/shared/scenery/Surfaces.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared {

namespace {

void Scroll(Material& material, float by) {
    const Value* before = material.values.Find("_Offset");
    // The remainder keeps the offset between -1 and 1, with its sign: 0.95 + 0.1 becomes 0.05. The
    // first call has no offset to add to and sets one.
    material.Set("_Offset", before ? Value(std::fmod(before->x + by, 1.f), before->y) : Value(by));
}

// From 0 to 1, and 0.5 at whole coordinates.
float PerlinNoise(Vector at) {
    const Vector cell{std::floor(at.x), std::floor(at.y)}, within = at - cell;
    // The hash gives a grid corner the same direction each time. At the corner itself the distance
    // is zero and so is the slope, hence 0.5 there.
    const auto slope = [&](Vector corner) {
        const Vector grid = cell + corner;
        const unsigned hash = (unsigned(int(grid.x)) * 73856093u ^ unsigned(int(grid.y)) * 19349663u) * 2654435761u;
        return Dot(Vector::Towards(float((hash >> 16) % 360)), within - corner);
    };
    // Eased shares level out at a cell's edges, so that neighbouring cells meet without a crease.
    const float x = Eased(Ease::InOutSine, within.x), y = Eased(Ease::InOutSine, within.y);
    return 0.5f + 0.7f * Between(Between(slope({0, 0}), slope({1, 0}), x), Between(slope({0, 1}), slope({1, 1}), x), y);
}

}

void MaterialOfsetter::Settings(SettingList& list) {
    list("offsetSpeed", offsetSpeed);
}

void MaterialOfsetter::Update() {
    if (const auto& material = object->Get<Drawable>().material) Scroll(*material, offsetSpeed * FrameTime());
}

void WaterManager::Settings(SettingList& list) {
    list("curveMultiplier", curveMultiplier)("curve", curve)("length", length)("stops", stops);
}

void WaterManager::ChangeWaterValues(Curve speeds, float animationLength, bool stopAtEnd) {
    curve = std::move(speeds);
    length = animationLength;
    stops = stopAtEnd;
    time = 0;
}

void WaterManager::Update() {
    time += FrameTime();
    // Without `stops` the time still grows, but the curve is read no further than `length`.
    if (stops && time > length) return;
    Scroll(object->Get<Drawable>().OwnMaterial(), FrameTime() * curve.At(std::min(time, length)) * curveMultiplier / -10);
}

void PerlinAnimateMesh::Settings(SettingList& list) {
    list("perlinScale", perlinScale)("waveSpeed", waveSpeed)("waveHeight", waveHeight);
}

void PerlinAnimateMesh::Update() {
    const Vector drift = Vector::Both(float(GetClock().time) * waveSpeed);
    // Puts the corners back to rest before they are moved; otherwise the heights would add up
    // frame after frame.
    std::vector<Corner>& corners = object->Get<MeshRenderer>().mesh.corners = rest;
    for (Corner& one : corners) one.at.y += (PerlinNoise(Vector{one.at.x, one.z} * perlinScale + drift) - 0.5f) * waveHeight;
}

}
