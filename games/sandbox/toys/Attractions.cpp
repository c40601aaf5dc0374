/*
 * Rides that run while a seat is taken, and toys that a finger pushes about. A ride is one endless
 * coroutine that watches its seats and swaps its figure between idle and action, with the creaking
 * as a second task beside it. The toys fill in the hooks of Grip: Grab sets up the movement,
 * Follow turns the finger's goal into the toy's own kind of motion, and LetGo, where there is one,
 * brings it back to rest.
 */
#include "games/sandbox/toys/Attractions.h"
#include "common/scene/Placing.h"
#include "engine/scene/Settings.h"
#include "games/sandbox/GameLoop.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace sandbox {

void Attraction::Settings(SettingList& list) {
    list("figure", figure)("attachables", attachables)("finishesTurn", finishesTurn);
    list("soundStart", soundStart)("soundForward", soundForward)("soundBack", soundBack)("interval", interval);
}

bool Attraction::Occupied() const {
    return std::ranges::any_of(attachables, [](const Ref<Attachable>& seat) { return bool(seat->attached); });
}

Task<> Attraction::Run() {
    // A full turn ends where it began; mixing would wind it back.
    const std::optional<float> mix = finishesTurn ? 0 : 0.5f;
    while (true) {
        figure->Play("idle", {.loop = true, .mix = mix});
        co_await Until([this] { return Occupied(); });
        // Creak has no end of its own, so its handle is kept to stop it once the seats are empty.
        const Task<> creaking = Creak();
        // A wheel looks at its seats only between turns, so a turn that has begun is completed
        // after the last rider has left. Other rides break off the action at once.
        if (finishesTurn)
            while (Occupied()) co_await figure->Play("idle-action", {.mix = mix});
        else {
            figure->Loop("idle-action");
            co_await Until([this] { return !Occupied(); });
        }
        creaking.Stop();
    }
}

Task<> Attraction::Creak() {
    GameLoop::Of(*this).Play(soundStart);
    for (bool forward = true;; forward = !forward) {
        GameLoop::Of(*this).PlayIfSeen(*object, forward ? soundForward : soundBack);
        co_await Seconds(interval);
    }
}

void MovableAttraction::Settings(SettingList& list) {
    list("bounceTarget", bounceTarget)("bouncePower", bouncePower);
}

void MovableAttraction::Grab() {
    Squash(*bounceTarget, bouncePower);
    fallSpeed = 0;
    measuredAt = object->position;
}

void MovableAttraction::Follow(Vector goal) {
    object->position = common::Clamp(goal, Loop().area);
    // Distance is reported in steps of a little over 0.1 s, as the straight line from the last
    // measured place. A quick wave there and back within one step therefore counts for less than
    // its full path.
    if ((sinceMeasured += FrameTime()) <= 0.1f) return;
    sinceMeasured = 0;
    onDragged.Raise(Distance(std::exchange(measuredAt, object->position), object->position));
}

void MovableAttraction::Update() {
    Grip::Update();
    // The exact comparison works because std::max below returns ground itself on landing. A toy
    // let go below its ground is lifted back onto it in the next frame.
    if (Held() || object->position.y == ground) return;
    fallSpeed += 12 * FrameTime();
    object->position.y = std::max(object->position.y - fallSpeed * FrameTime(), ground);
}

void SpringControl::Settings(SettingList& list) {
    list("coil", coil)("releaseCurve", releaseCurve);
}

void SpringControl::Grab() {
    // A swing back that is still going would bend the spring and sound on against the finger, so
    // its waiting task and its tween both end here.
    EndWaitingTasks();
    StopTweens();
}

void SpringControl::Follow(Vector goal) {
    constexpr float farthest = 10; // beyond it the rider would come back by itself
    Vector pull = object->Parent()->ToLocal(goal) - rest;
    const float length = std::min(pull.Length(), farthest);
    // The factor shrinks from 1 to a half: a pull of 2 gives 1.8, one of 5 gives 3.75, and one of
    // 10 or more gives 5. Pulled down, the rider stops at half its resting height.
    pull = pull.Direction() * length * (1 - length / (2 * farthest));
    Bend({pull.x, std::max(pull.y, -rest.y / 2)});
}

// Turns and stretches the coil so that it still reaches the rider; at rest its scale is 1. With
// the rider 2 above the coil and pulled 2 sideways, the coil turns by -45 degrees and stretches to
// 1.41, and the rider tilts by half of that angle.
void SpringControl::Bend(Vector pull) {
    object->position = rest + pull;
    const Vector spring = object->position - coil->position;
    coil->rotation = spring.Angle() - 90;
    coil->scale.y = spring.Length() / Distance(rest, coil->position);
    object->rotation = coil->rotation / 2;
}

Task<> SpringControl::SpringBack() {
    constexpr float duration = 1.5f;
    const Vector pull = object->position - rest;
    const Vector from = pull.Length() < 0.3f ? Vector{0.5f, 0} : pull; // a mere tap rocks it too
    AnimateShare(*this, duration, Ease::Linear, [this, from](float share) { Bend(from * (1 - releaseCurve.At(share))); });
    // The sounds fall at 0, 0.25, 0.5, 0.83 and 1.03 s, within the 1.5 s of the swing.
    for (const float gap : {0.f, 0.25f, 0.25f, 0.33f, 0.2f}) {
        if (gap > 0) co_await Seconds(gap);
        Loop().Play("springs");
    }
}

void Vehicle::Settings(SettingList& list) {
    list("figure", figure)("leftLimit", leftLimit)("rightLimit", rightLimit)("wheels", wheels)("wheelRadius", wheelRadius);
    list("tapSound", tapSound)("dragSound", dragSound);
}

void Vehicle::Grab() {
    figure->Play("track-tap", {.track = 1});
    Loop().Play(tapSound);
}

void Vehicle::Follow(Vector goal) {
    // The step is taken after clamping, so at a limit it is 0: the wheels stand still and the
    // figure goes idle even if the finger moves on.
    const float step = std::clamp(goal.x, leftLimit, rightLimit) - object->position.x;
    object->position.x += step;
    // Rolling without slipping: a step of 0.5 on a radius of 0.5 is one radian, about 57 degrees.
    for (const Ref<Object>& wheel : wheels) wheel->rotation -= Degrees(step / wheelRadius);
    ShowMoving(step);
}

void Vehicle::ShowMoving(float step) {
    const bool moves = std::abs(step) > 0.005f;
    const char* animation = !moves ? "idle" : step < 0 ? "left" : "right";
    // Looping the same animation anew at every step would keep it at its beginning.
    if (figure->Playing() != animation) figure->Loop(animation);
    if (moves) Loop().Play(dragSound);
    else shared::Sounds::Of(*this).Stop(dragSound);
}

}
