/*
 * Shows the tractor's state: skins, body animation, wheel spin, dust, and wheels that fall off and
 * are fitted. TractorController calls in with what has happened, and the methods here turn that
 * into animations. Two handles hold what is still to come: later is a delayed change of loop and
 * braking is the slowing of the wheels. Whatever starts a newer state stops the older handle
 * first.
 */
#include "games/tractor/vehicle/TractorVisuals.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace tractor {

void TractorVisuals::Settings(SettingList& list) {
    list("figure", figure)("marker", marker)("wheels", wheels)("dust", dust)("colorSkins", colorSkins);
    list("runWheelRotationSpeed", runWheelRotationSpeed);
}

// "wheel_p1" is a small splash at the front wheel, "wheel_z2" a big one at the back.
void TractorVisuals::Created() {
    figure->eventReached.Subscribe(*this, [this](const FigureNotice& notice) {
        const Side side = notice.event.ends_with('1') ? Side::Front : Side::Back;
        Wheel(side).FindBelow<ParticleSystem>()->Emit(notice.event.starts_with("wheel_z") ? 22 : 6);
    });
}

void TractorVisuals::Update() {
    // Divided by the wheel's scale, so smaller wheels turn faster: at scale 0.5 a wheel spins
    // twice as fast as at 1.
    for (const Ref<Object>& wheel : wheels) wheel->At("Tyre")->rotation -= wheelRotationSpeed * FrameTime() / wheel->scale.x;
}

void TractorVisuals::UpdateSkin(const std::string& color, bool dirt) {
    std::vector<std::string> skins{colorSkins.at(color)};
    // Track 1 carries the dirt animation that RollOut starts, so it has to be stopped when the
    // skin is clean.
    if (dirt) skins.push_back("dirt");
    else figure->Stop(1);
    figure->SetSkins(skins);
    marker->SetSkins(skins);
}

void TractorVisuals::Loop(std::string_view animation) {
    // A delayed loop still pending from LoopAfter would otherwise replace this animation later.
    later.Stop();
    figure->Loop(animation);
}

void TractorVisuals::Play(std::string_view once, std::string_view thenLoop) {
    later.Stop();
    figure->PlayThenLoop(once, thenLoop);
}

void TractorVisuals::LoopAfter(float seconds, std::string_view animation) {
    later.Stop();
    // The name is copied into a string, because the view may point at text that is gone when the
    // delay ends.
    later = CallAfter(*this, seconds, [this, name = std::string(animation)] { figure->Loop(name); });
}

void TractorVisuals::SetRunning(bool inPuddle) {
    // Left running, the braking would go on pulling the wheel speed down to zero after the start.
    braking.Stop();
    wheelRotationSpeed = runWheelRotationSpeed;
    if (inPuddle) dust->Stop();
    else dust->Play();
    Loop(inPuddle ? "8_puddle_loop" : pose::run);
}

void TractorVisuals::RollOut(Condition condition) {
    constexpr float rollTime = 2;
    dust->Stop();
    braking = Animate(*this, wheelRotationSpeed, 0, 3);
    switch (condition) {
    case Condition::Normal: return LoopAfter(rollTime, pose::idle);
    case Condition::Dirty:
        // Play comes before LoopAfter, because Play cancels a pending loop. The rolling loop then
        // gives way to the standing one after two seconds.
        Play("soiled/10_soiled_in", "soiled/10_soiled_loop");
        // On a second track, so the dirt comes in over the body's animation without replacing it.
        figure->Play("dirt_in", {.track = 1});
        figure->Queue("dirt_idle", {.track = 1, .loop = true});
        return LoopAfter(rollTime, pose::dirtyIdle);
    case Condition::Tired: Play("tired/10_tired_in", "tired/10_tired_loop"); return LoopAfter(rollTime, pose::tiredIdle);
    case Condition::Broken:
        Play("broken/10_broken_in", "broken/10_broken_loop");
        for (const Side side : {Side::Front, Side::Back}) SetBroken(side, true);
        return LoopAfter(rollTime, "broken/10_broken_loop_stop");
    }
}

void TractorVisuals::SetBroken(Side side, bool broken) {
    Object &wheel = Wheel(side), &tyre = *wheel.At("Tyre"), &gap = *wheel.At("Gap");
    // A tyre may still be shrinking when a new one is fitted, and the two tweens would fight over
    // its scale.
    tyre.StopTweens();
    tyre.ScaleTo(Vector::Both(broken ? 0 : 1), broken ? 1.5f : 0.8f, broken ? Ease::InBack : Ease::OutBack);
    gap.SetActive(broken);
    gap.scale = {};
    gap.ScaleTo({1, 1}, 1.5f);
}

void TractorVisuals::FitWheel(Side side, const Sprite& sprite) {
    Object& tyre = *Wheel(side).At("Tyre");
    // exchange hands back the old picture: a new design starts from nothing and pops up, while the
    // same one fitted again keeps its present size.
    if (std::exchange(tyre.Get<SpriteRenderer>().sprite, sprite) != sprite) tyre.scale = {};
    SetBroken(side, false);
    Play(pose::miniWin);
}

}
