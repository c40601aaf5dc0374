/*
 * Drives the tractor in two modes, split by running. On the road Update moves it along x by speed,
 * while tweens change speed and steer y between the lanes. At a station GoToMiniGame stops all of
 * that and one tween carries it to the stop, until StartRun sets it going again. Lane changes
 * arrive through the input component's events, and its IsInputActive is off while the tractor
 * steers or stands at a station.
 */
#include "games/tractor/vehicle/TractorController.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"
#include "games/tractor/vehicle/Animal.h"
#include "games/tractor/vehicle/RunnerInputController.h"

using namespace engine;
using shared::Sounds;

namespace tractor {

void TractorController::Settings(SettingList& list) {
    list("input", input)("lanes", lanes)("visuals", visuals)("animal", animal)("feedPoint", feedPoint)("body", body);
    list("magnetPoint", magnetPoint)("magnetField", magnetField)("magnetReach", magnetReach);
    list("runSpeed", runSpeed)("switchLaneDuration", switchLaneDuration);
}

void TractorController::Started() {
    visuals->UpdateSkin(color, false);
    input->laneTapped.Subscribe(*this, &TractorController::ChangeToLine);
    // Clamped to the lanes there are, so a swipe beyond the outer lane asks for the present one
    // and is ignored.
    input->swiped.Subscribe(*this, [this](int step) { ChangeToLine(std::clamp(lane + step, 0, int(lanes.size()) - 1)); });
}

void TractorController::Update() {
    if (running) object->position.x += speed * FrameTime();
}

void TractorController::StartRun() {
    running = true;
    puddlesUnder = 0;
    visuals->SetRunning(false);
    speedTween = Animate(*this, speed, runSpeed, 2);
    SteerTo(0, 0.5f);
    // Comes shortly before the 0.5 seconds of steering end and input opens, so that a kept tap is
    // dropped before it can be played.
    CallAfter(*this, 0.45f, [this] { input->ClearInputs(); }); // taps that were meant for the station
}

Task<> TractorController::ChangeToLine(int wanted) {
    if (!running || wanted == lane) co_return;
    const bool down = wanted > lane;
    Sounds::Of(*this).Play(down ? "laneDown" : "laneUp");
    visuals->Play(down ? "5_down" : "5_top", pose::run);
    changedLine.Raise();
    // Moves one lane however far the wanted one is: a tap on lane 2 from lane 0 leads to lane 1.
    co_await SteerTo(lane + (down ? 1 : -1), switchLaneDuration);
}

Task<> TractorController::SteerTo(int next, float seconds) {
    lane = next;
    input->IsInputActive = false;
    steering = Animate(*this, object->position.y, lanes.at(lane)->WorldPosition().y, seconds, Ease::InOutSine);
    // Input opens again only if the awaited tween yields true.
    if (co_await steering) input->IsInputActive = true;
}

Tween TractorController::GoToMiniGame(Vector stop, Condition condition) {
    running = false;
    speed = 0;
    // Left running, this tween would keep raising speed and the steering would pull y away from
    // the move to the stop.
    speedTween.Stop();
    steering.Stop();
    input->IsInputActive = false;
    if (condition != Condition::Normal) Sounds::Of(*this).Play(condition == Condition::Dirty ? "dirty" : "empty");
    visuals->UpdateSkin(color, condition == Condition::Dirty);
    visuals->RollOut(condition);
    return object->MoveTo(stop, 2.5f);
}

void TractorController::EnterPuddle(float speedInIt) {
    if (!running) return;
    ++collected.puddles;
    ++puddlesUnder;
    Sounds::Of(*this).Play("sad");
    Sounds::Of(*this).Play("splash");
    // Otherwise the start-up tween would write over the puddle's speed in the next frame.
    speedTween.Stop();
    speed = speedInIt;
    visuals->SetRunning(true);
}

void TractorController::ExitPuddle() {
    // Puddles may overlap: after two entries the first exit leaves one underneath and changes
    // nothing, and the second restores the speed. An exit without a counted entry is ignored, as
    // after StartRun has reset the count.
    if (!running || puddlesUnder == 0 || --puddlesUnder > 0) return;
    leftPuddle.Raise();
    speed = runSpeed;
    visuals->SetRunning(false);
}

void TractorController::EatFood() {
    ++collected.fruits;
    feedPoint->Get<ParticleSystem>().Emit(8);
    // The fruit is counted and the particles fly even when no animal is aboard.
    if (!animal->object->Active()) return;
    Sounds::Of(*this).Play("eat");
    animal->EatFood();
}

bool TractorController::Attracts(Vector point) const {
    // The reach shrinks with the field: magnetReach 5 at scale 0.5 attracts within 2.5.
    return magnetField->Active() && Distance(point, Front()) < magnetReach * magnetField->scale.x;
}

Task<> TractorController::ApplyMagnet(float seconds) {
    ++collected.bonuses;
    Sounds::Of(*this).Play("magnet");
    // A magnet picked up while the field is still shrinking stops that tween and starts again at
    // full size.
    magnetField->StopTweens();
    magnetField->SetActive(true);
    magnetField->scale = {1, 1};
    co_await Seconds(seconds);
    if (co_await magnetField->ScaleTo({}, 0.5f)) magnetField->SetActive(false);
}

void TractorController::SetColor(const std::string& id) {
    color = id;
    visuals->UpdateSkin(color, false);
    Sounds::Of(*this).Play("happy2");
    visuals->Play("6_scene_flare");
}

void TractorController::SetNewAnimal(const std::string& id) {
    animalId = id;
    animal->object->SetActive(true);
    animal->Become(id);
    animal->Board();
    Sounds::Of(*this).Play("happy1");
    visuals->Play("7_scene_trailer");
}

void TractorController::ClearAnimal() {
    animal->object->SetActive(false);
}

void TractorController::Clean() {
    visuals->UpdateSkin(color, false);
    visuals->Play(pose::miniWin);
    Cheer();
}

void TractorController::ChangeWheel(Side side, const Sprite& sprite) {
    visuals->FitWheel(side, sprite);
    Cheer();
}

void TractorController::Cheer() {
    Sounds::Of(*this).Play("happy");
    Sounds::Of(*this).Play("clean");
}

}
