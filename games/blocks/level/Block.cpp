/*
 * Switches a block between being held, with its body off and its position set from outside, and
 * falling, when physics moves it. Every change of mode passes through Hold. The place in the field
 * outlasts dragging and falling, so that a refused move can be undone; only ReturnToPanel clears
 * it.
 */
#include "games/blocks/level/Block.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Settings.h"
#include "engine/touch/TouchArea.h"
#include "games/shared/touch/Draggable.h"

using namespace engine;

namespace blocks {

namespace {

constexpr int lyingOrder = 2, carriedOrder = 20;
// A body exactly one cell wide jams above a gap of one cell.
constexpr Vector clearance{0.02f, 0.01f};

// Slopes are at a block's ends only, so this is convex.
std::vector<Vector> OutlineOf(const std::vector<CellType>& cells) {
    // For two cells, right is 0.98 and slope 0.96, so a slope in the first cell puts the top left
    // corner at -0.02, just beside the middle.
    const float right = float(cells.size()) / 2 - clearance.x, top = 0.5f - clearance.y, slope = 1 - 2 * clearance.x;
    const Vector topLeft{cells.front() == CellType::TriangleSE ? slope - right : -right, top};
    const Vector topRight{cells.back() == CellType::TriangleSW ? right - slope : right, top};
    std::vector<Vector> outline{topLeft, {-right, -top}, {right, -top}};
    // A single sloped cell has both top corners at 0.48, and two cells that slope on both sides
    // have them 0.04 apart. Such a pair counts as one point and the outline is a triangle.
    if (topRight.x - topLeft.x > 0.1f) outline.push_back(topRight);
    return outline;
}

}

void Block::Settings(SettingList& list) {
    list("cells", cells)("look", look)("body", body)("BlockMagnetTime", BlockMagnetTime);
    list("velocityThreshold", velocityThreshold)("angleThreshold", angleThreshold);
}

void Block::Created() {
    object->Get<PolygonCollider>().points = OutlineOf(cells);
    object->Get<TouchArea>().size = {float(Length()) + 0.1f, 1.2f};
}

// Tweens stop before the position is set, or a running glide would move the block away again. The
// speeds are cleared so that the next fall starts from rest.
void Block::Hold(Vector at, int order) {
    body->SetEnabled(false);
    body->velocity = {};
    body->angularVelocity = 0;
    object->StopTweens();
    object->position = at;
    look->order = order;
}

void Block::SetOnPanel(Vector at, float scale) {
    Hold(onPanel = at, lyingOrder);
    object->scale = scaleOnPanel = Vector::Both(scale);
}

void Block::ReturnToPanel() {
    place.reset();
    Hold(object->position, carriedOrder);
    // Brings the angle between -180 and 180, so that the block turns back the short way: 350
    // becomes -10.
    object->rotation = std::remainder(object->rotation, 360.f);
    const float seconds = shared::SecondsHome(object->position, onPanel, BlockMagnetTime);
    object->TurnTo(0, seconds);
    object->ScaleTo(scaleOnPanel, seconds);
    gliding = object->MoveTo(onPanel, seconds).OnComplete([this] { look->order = lyingOrder; });
}

void Block::PickUp() {
    Hold(object->position, carriedOrder);
    // A shake may still be tilting the picture.
    look->object->StopTweens();
    look->object->rotation = 0;
    object->ScaleTo({1, 1}, 0.15f, Ease::OutBack);
}

void Block::SetInField(Cell first) {
    place = first;
    Hold(MiddleAt(first), lyingOrder);
    object->rotation = 0;
}

void Block::Fall() {
    Hold(MiddleAt(FirstCell()), lyingOrder);
    // A quick drop cuts off the growing that PickUp began, so the full size is set here.
    object->scale = {1, 1};
    body->SetEnabled(true);
}

bool Block::Rests() const {
    return Dot(body->velocity, body->velocity) <= velocityThreshold;
}

bool Block::Upright() const {
    // Full turns do not count: 358 degrees is -2 and passes the default threshold of 2.5.
    return std::abs(std::remainder(object->rotation, 360.f)) <= angleThreshold;
}

void Block::Shake() {
    // Longer blocks tilt less, 18 degrees for one cell and 6 for three, so that their ends do not
    // swing too far.
    look->object->PunchRotation(18.f / float(Length()), 1);
}

}
