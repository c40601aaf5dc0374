/*
 * Moves the companion by jumps between the hideouts and his dock, and plays his animations. Every
 * jump goes through Jump, which keeps it in jumping; Update reads that, and calls him back to the
 * edge he was left behind once he idles. The dock's height and depth are those he had when
 * created, while its x is searched anew in the camera's resting view.
 */
#include "games/seek/level/GravikController.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "engine/touch/TouchArea.h"
#include "games/seek/Sound.h"
#include "games/seek/level/Hideout.h"
#include "games/seek/level/LevelScrollController.h"

using namespace engine;

namespace seek {

static constexpr float halfWidth = 1;

void GravikController::Settings(SettingList& list) {
    list("figure", figure)("scroll", scroll)("beside", beside)("leapTime", leapTime)("dockInset", dockInset);
}

void GravikController::Created() {
    dockY = object->position.y;
    dockDepth = object->z;
}

void GravikController::Update() {
    // The way back must not cut short a jump or another animation.
    if (!jumping.Done() || figure->Playing() != "nuvi_idle") return;
    const Box view = scroll->RestingView(object->z);
    if (object->position.x < view.min.x || object->position.x > view.max.x)
        ReturnToDock(EdgeDock(object->position.x > view.max.x));
}

// As near to that edge as he covers no hideout.
float GravikController::EdgeDock(bool right) const {
    const Box view = scroll->RestingView(dockDepth);
    // In a view from -10 to 10 with an inset of 4, he tries -6, -5.75 and so on from the left, or
    // 8, 7.75 and so on from the right.
    const float least = view.min.x + dockInset, most = view.max.x - dockInset / 2; // the tools lie on the left
    for (float inwards = 0; inwards < most - least; inwards += 0.25f)
        if (const float x = right ? most - inwards : least + inwards; !CoversHideout(x)) return x;
    // With hideouts all along, or a view too narrow to search, he stands at the edge all the same.
    return right ? most : least;
}

bool GravikController::CoversHideout(float x) const {
    return std::ranges::any_of(beside->FindAllBelow<Hideout>(), [x](const Ref<Hideout>& hideout) {
        // Scenery may be covered, as nobody needs to tap it.
        if (!hideout->Clickable) return false;
        const Box body = hideout->object->FindBelow<TouchArea>()->WorldBounds();
        return x > body.min.x - halfWidth && x < body.max.x + halfWidth;
    });
}

void GravikController::StandAtDock() {
    object->position = {EdgeDock(false), dockY};
}

Task<> GravikController::Play(std::string_view animation) {
    return figure->PlayThenLoop(animation, "nuvi_idle");
}

void GravikController::SetSearchLoop() {
    figure->Loop("nuvi_search");
}

Task<> GravikController::PlayWinAnimation() {
    co_await Seconds(1.925);
    co_await Play("nuvi_cam_front2");
}

void GravikController::Flip() {
    figure->flipX = !figure->flipX;
}

Task<> GravikController::JumpTo(const Hideout& hideout) {
    return Jump(hideout.object->ToWorld(hideout.Markers.GravikDock), hideout.object->World().z - 0.05f);
}

Task<> GravikController::ReturnToDock(float x) {
    return Jump({x, dockY}, dockDepth);
}

Task<> GravikController::Jump(Vector target, float depth) {
    jumping.Stop();
    // The depth has a tween of its own, which would pull against the new leap.
    object->StopTweens();
    return jumping = Leap(target, depth);
}

Task<> GravikController::Leap(Vector target, float depth) {
    object->scale.x = target.x < object->position.x ? -1 : 1;
    PlaySound(*this, "kovinks_location_gravik_jump");
    // Started before he leaves the ground and awaited after the landing: he faces forward again
    // when both are over.
    const Task<> animation = Play("nuvi_jump");
    co_await Seconds(0.2);
    Animate(*object, object->z, depth, leapTime, Ease::InOutQuad);
    co_await object->JumpTo(target, 2, leapTime);
    co_await animation;
    object->scale.x = 1;
}

}
