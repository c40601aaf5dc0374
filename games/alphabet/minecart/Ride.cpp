/*
 * Moves the cart along a track and works out what it takes, hits and flies over. Advance cuts time
 * into steps; in each, Roll updates the timers, speed, x and segment index, and Meet then compares
 * x with that segment's middle. Tap only sets state that the next steps use. Listeners are told
 * through events raised in the middle of a step.
 */
#include "games/alphabet/minecart/Ride.h"
#include "engine/base/Approach.h"

using namespace engine;

namespace alphabet {

static constexpr float reach = 0.9f; // of a crystal or an obstacle, to both sides
static constexpr float slowMotionTime = 0.8f, crashFactor = 0.9f, longestStep = 0.05f;

Ride::Ride(Track of, bool first)
    : track(std::move(of)), first(first), cameraStops(track.CameraStops()), crystalGone(track.path.size()),
      obstacleGone(track.path.size()) {
    if (first && cameraStops.size() > 1) PassCameraStop();
}

void Ride::Advance(float seconds) {
    // In short steps, so that a long frame cannot carry the cart past a crystal.
    for (; seconds > 0; seconds -= longestStep) {
        // At most (3 + 10) * 1.5 * 0.05, about 0.98, is covered in one step, against a window of
        // 1.8 around each middle.
        Roll(std::min(seconds, longestStep) * SlowMotion());
        Meet();
        if (std::exchange(wasInTheAir, InTheAir()) == InTheAir()) continue;
        // In the air without a jump means a gap or a launcher. The 0.8 seconds are counted in
        // slowed time, so they last longer for the player.
        if (InTheAir() && first && !Jumping()) slowMotionLeft = slowMotionTime;
        (InTheAir() ? tookOff : landed).Raise();
    }
}

void Ride::Roll(float seconds) {
    jumpLeft = std::max(0.f, jumpLeft - seconds);
    slowMotionLeft = std::max(0.f, slowMotionLeft - seconds);
    speedFactor = MoveTowards(speedFactor, waiting || Arrived() ? 0 : 1, seconds / (Arrived() ? 0.5f : 0.3f));
    x += Speed() * seconds;
    if (const float angle = Segment().RotationAt(x); std::abs(angle) > 5)
        acc = std::clamp(acc - angle / 45 * seconds * (angle < 0 ? 0.6f : 0.4f), 0.f, 1.f);

    if (std::exchange(index, track.IndexAt(x)) == track.IndexAt(x)) return;
    waiting |= Segment().eventTrigger == PathEvenTrigger::TutorialCrystal;
    entered.Raise(index);
}

void Ride::Meet() {
    const PathSegment& segment = Segment();
    if (std::abs(x - segment.Middle().x) > reach) return;
    if (!crystalGone[index] && (segment.crystal == CrystalType::Lower || (segment.crystal == CrystalType::Upper && Jumping()))) {
        crystalGone[index] = true;
        crystalTaken.Raise(index);
    }
    const bool hangs = segment.obstacle == ObstacleType::Rack;
    // A ground obstacle is spent even when jumped over, so landing beside it does no harm; a rack
    // rolled under stays, as a jump may still hit it.
    if (segment.obstacle == ObstacleType::None || obstacleGone[index] || (hangs && !Jumping())) return;
    obstacleGone[index] = true;
    if (!hangs && Jumping()) return;
    acc *= crashFactor;
    crashed.Raise(index);
}

void Ride::Tap() {
    if (int(track.path.size()) - index < 3) return;
    if (std::exchange(waiting, false)) speedFactor = 1.5f;
    if (!Jumping()) jumpLeft = jumpTime;
}

Vector Ride::Position() const {
    // Runs from 1 through 0 to -1, so the jump's height is 0, then 3, then 0, and it stays 0 when
    // no jump is left.
    const float fromTop = 2 * jumpLeft / jumpTime - 1;
    return {x, Segment().HeightAt(x) + std::max(jumpHeight * (1 - fromTop * fromTop), track.HopAt(x).value_or(0))};
}

float Ride::SlowMotion() const {
    const float depth = std::sin(pi * slowMotionLeft / slowMotionTime);
    return Between(1, 0.3f, depth * depth);
}

}
