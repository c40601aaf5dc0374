/*
 * Moves the swimmer and lets it meet things. While it swims, LateUpdate takes small steps, after
 * the finger or along a current, and offers the new position to the maze's contacts. Their Meet
 * calls come back here as Carry, StarLevelUp, MoveInFlow, Win or CollisionWithMaelstrom. The last
 * two end the swimming through Halt, and MainGameManager reads the state to learn the verdict.
 */
#include "games/maze/level/PlayerCharacter.h"
#include "engine/figures/Figure.h"
#include "engine/particles/ParticleSystem.h"
#include "games/maze/level/ClickHandler.h"
#include "games/maze/level/ObjectGenerator.h"
#include "games/maze/rules/Steering.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace maze {

void PlayerCharacter::Settings(SettingList& list) {
    list("view", view)("wake", wake)("clickHandler", clickHandler)("maze", maze);
}

void PlayerCharacter::Startup(const PlayerCharacterCfg& speeds, Vector at, Vector facing) {
    cfg = speeds;
    object->position = at;
    Face(facing);
    starLevel = 0;
    Carry(std::nullopt);
    view->Reset();
    Idle();
}

void PlayerCharacter::Idle() {
    Halt(State::Idle);
    Keep("GravikLabyrinth_Loop");
}

void PlayerCharacter::LateUpdate() {
    for (float seconds = FrameTime(); seconds > 0 && Swimming();) {
        const bool riding = state == State::MoveInFlow;
        // Cuts a long frame into steps of at most longestStep, so that the swimmer cannot leap
        // over a contact. If that were 0.1, a frame of 0.05 seconds at speed 5 would be taken as
        // 0.02, 0.02 and 0.01.
        const float speed = riding ? cfg.speedInFlow : cfg.speed, slice = std::min(seconds, longestStep / std::abs(speed));
        seconds -= slice;
        if (riding) Ride(speed * slice);
        else FollowFinger(speed * slice);
        // Both tests are needed for each contact: an entry may be gone by now, and an earlier Meet
        // in this very loop may have ended the swimming.
        for (const Ref<Contact>& contact : maze->contacts)
            if (Swimming() && contact && contact->Reaches(object->position)) contact->Meet(*this);
    }
}

void PlayerCharacter::FollowFinger(float step) {
    constexpr float minDistance = 0.2f;
    // Without a finger the target is the swimmer's own place, so the distance is 0 and it rests.
    // The minimum distance keeps it from trembling around a target it has reached.
    const Vector target = clickHandler->Target().value_or(object->position);
    const bool moves = Distance(object->position, target) >= minDistance;
    SetStrokes(moves);
    Keep(moves ? "GravikLabyrinth_Step" : "GravikLabyrinth_Loop");
    if (!moves) return;
    Report::Of(*this).Reach("FirstAction");
    SwimTowards(target, step);
}

void PlayerCharacter::MoveInFlow(FlowPart& touched) {
    // During a ride the other parts of the current are touched too, and must not start it again.
    if (state != State::ManualControl) return;
    state = State::MoveInFlow;
    current = touched;
    rideGoal = touched.object->position;
    view->Play("GravikLabyrinth_Jump");
    Sounds::Of(*this).Play("labirint_water");
    Sounds::Of(*this).Play("labirint_gravikwater");
}

void PlayerCharacter::Ride(float step) {
    if (Distance(object->position, rideGoal) > 0.1f) return SwimTowards(rideGoal, step);
    // The ride has two goals, the middle of the touched cell and then the exit. Touched at (2, 2)
    // with the exit at (5, 2), the first arrival swaps the goals and returns; the second finds the
    // exit already there and goes on to end the ride.
    if (std::exchange(rideGoal, current->exit) != current->exit) return;
    // Only now, with the swimmer at the exit, which has no part, can the cells turn to rock
    // without enclosing it.
    current->MarkFlowAsWall();
    state = State::ManualControl;
}

void PlayerCharacter::SwimTowards(Vector target, float step) {
    Face(target);
    object->position = Steer(object->position, target, step, maze->walls);
}

// Straight up or down it keeps its side, or it would flicker.
void PlayerCharacter::Face(Vector point) {
    if (const float ahead = point.x - object->position.x; std::abs(ahead) > 0.15f) view->flipX = ahead < 0;
}

// One that is touched during a ride does not count.
void PlayerCharacter::StarLevelUp() {
    constexpr int most = 3;
    if (state != State::ManualControl) return;
    starLevel = std::min(starLevel + 1, most);
    Dress();
    Report::Of(*this).Set("stars", starLevel);
    Report::Of(*this).Reach("Stars");
}

void PlayerCharacter::Carry(std::optional<Key> newKey) {
    key = newKey;
    Dress();
}

void PlayerCharacter::Dress() {
    // Stars and key are set together, as each change must keep the other: two stars and a key give
    // "Star_2" and "Key".
    view->SetSkins({starLevel > 0 ? "Star_" + std::to_string(starLevel) : "default", key ? "Key" : "default"});
    if (key) view->Joint("carried").SetColor(key->color);
}

// Back goes at once: the level may be busy with a presentation, and leaving then would lose the win.
void PlayerCharacter::Win(Vector fish) {
    Visit::Of(*this).BackButton()->SetActive(false);
    Report::Of(*this).Reach("GameEnd");
    Halt(State::Win);
    Face(fish);
    Keep("GravikLabyrinth_Win");
}

void PlayerCharacter::CollisionWithMaelstrom(Vector eye) {
    Halt(State::CollisionWithMaelstrom);
    object->MoveTo(eye, 0.4f);
    Sounds::Of(*this).Play("labirint_water");
    // Kept so that Lose can wait until the swimmer has gone under before the screen turns dark.
    swallowed = view->Play("GravikLabyrinth_whirlpool");
}

void PlayerCharacter::Halt(State next) {
    state = next;
    clickHandler->StopHandlingInput();
    SetStrokes(false);
}

void PlayerCharacter::SetStrokes(bool on) {
    // Called at every step, so only a change may start or stop the trail and its sound.
    if (on == wake->Emitting()) return;
    if (on) {
        wake->Play();
        Sounds::Of(*this).Play("movementAmbient");
    } else {
        wake->Stop();
        Sounds::Of(*this).Stop("movementAmbient");
    }
}

void PlayerCharacter::Keep(const std::string& animation) {
    // Starting the same loop again at every step would hold it at its beginning.
    if (view->Playing() != animation) view->Loop(animation);
}

}
