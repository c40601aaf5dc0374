/*
 * Lets one finger lift a tool from its dock and carry it about, and turns hints into size, tilt,
 * animation speed and sound. A press moves the object under the panel's drag parent, drags place
 * it there, and a release or PutBack ends in Deselect, which flies it back to the dock. ShowHint
 * sets targets for the bones, and Update eases towards them frame by frame. The panel reads the
 * stored finger through Held, so it changes before the panel is told.
 */
#include "games/seek/tools/SearchTool.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "games/seek/Brand.h"
#include "games/seek/tools/SearchToolPanel.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace seek {

static constexpr float fastFrom = 0.7f, slowestAnimation = 0.1f, fastestAnimation = 3;
static constexpr float smallestHint = 0.3f, hintAgility = 9;

void SearchTool::Settings(SettingList& list) {
    list("kind", kind)("panel", panel)("figure", figure)("searchPoint", searchPoint)("scaler", scaler)("active", active);
    list("scaleBone", scaleBone)("rotationBone", rotationBone)("selectedScale", selectedScale)("lensRadius", lensRadius);
    list("triggerDistance", triggerDistance)("rotationOffset", rotationOffset)("maxHintAngle", maxHintAngle);
    list("slowSound", slowSound)("fastSound", fastSound);
}

void SearchTool::Update() {
    // The cap keeps a long frame from overshooting: 1/30 s covers 0.3 of the way, 1/9 s or more
    // the whole.
    const float share = std::min(hintAgility * FrameTime(), 1.f);
    // Turns the shorter way round: from 350 to 10 the remainder is 20, not -340.
    rotationBone->rotation += std::remainder(targetRotation - rotationBone->rotation, 360.f) * share;
    scaleBone->scale = Between(scaleBone->scale, Vector::Both(targetScale), share);
}

bool SearchTool::Pressed(Touch& touch) {
    if (spentFinger == touch.id) spentFinger.reset();
    if (!panel->Selectable(*this) || finger) return true;
    touch.dragsAtOnce = true;
    finger = touch.id;
    flight.Stop();
    sizing.Stop();
    sizing = scaler->ScaleTo(Vector::Both(selectedScale), 0.3f, Ease::OutBack);
    object->SetParent(panel->DragParent());
    active->SetActive(true);
    figure->Loop(kind == SearchType::Light ? "idle" : "loop");
    Follow(touch);
    panel->OnSelected(*this);
    return true;
}

void SearchTool::Follow(const Touch& touch) {
    object->position = touch.In(*object->Parent()) + Vector{0, Brand::Of(*this).toolOffsetY};
}

void SearchTool::Dragged(Touch& touch) {
    if (finger != touch.id) return;
    if (!panel->Selectable(*this)) return PutBack();
    Follow(touch);
    panel->dragged.Raise(*this);
}

// Also after a press that picked nothing up.
void SearchTool::Released(Touch& touch) {
    // With no finger stored, value_or lets the release through; while one holds the tool, another
    // finger's release is ignored.
    if (spentFinger != touch.id && finger.value_or(touch.id) == touch.id) Deselect();
}

void SearchTool::PutBack() {
    // Kept before Deselect clears it, so that this finger's release does not deselect a second
    // time.
    spentFinger = finger;
    Deselect();
}

void SearchTool::Deselect() {
    finger.reset();
    Beep("");
    targetScale = targetRotation = 0;
    active->SetActive(false);
    figure->speed = 1;
    figure->Loop("idle");
    sizing.Stop();
    sizing = scaler->ScaleTo({1, 1}, 0.3f);
    object->SetParent(*dock);
    flight.Stop();
    flight = object->MoveTo({}, 0.4f, Ease::InOutCubic).OnComplete([this] { Squash(); });
    panel->OnDeselected(*this);
}

void SearchTool::Squash() {
    squashing.Complete();
    squashing = figure->object->PunchScale({0.12f, -0.12f}, 0.3f, 1.5f);
}

void SearchTool::ShowHint(float intensity, float angle) {
    const float share = std::clamp(intensity, 0.f, 1.f);
    // A share of 0.5 gives (1 - cos(pi / 4)) / 2, about 0.15, hence a scale of about 0.43: growth
    // is slow at first.
    targetScale = Between(smallestHint, 1.2f, (1 - std::cos(pi * share * share)) / 2);
    targetRotation = std::clamp(std::remainder(rotationOffset + angle, 360.f), -maxHintAngle, maxHintAngle);
    figure->speed = Between(slowestAnimation, fastestAnimation, share);
    if (intensity != fastFrom) Beep(intensity < fastFrom ? slowSound : fastSound);
}

void SearchTool::ShowNothingLeft() {
    if (kind == SearchType::Sound) return ShowHint(0, -30);
    targetScale = 0;
    Beep("");
}

void SearchTool::Beep(const std::string& id) {
    // Hints may repeat the same id; the sound then runs on instead of starting again.
    if (id == beeping) return;
    if (!beeping.empty()) shared::Sounds::Of(*this).Stop(beeping);
    beeping = id;
    if (!beeping.empty()) shared::Sounds::Of(*this).Play(beeping);
}

}
