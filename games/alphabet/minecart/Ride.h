// The rules of a ride. One x says where the cart is; all that it meets follows from that.
// Slow motion is the ride's own matter: it never touches the game's clock.
#pragma once
#include "engine/flow/Event.h"
#include "games/alphabet/minecart/Track.h"

namespace alphabet {

class Ride {
public:
    static constexpr float baseSpeed = 3, jumpTime = 1, jumpHeight = 3;

    // These three come with the segment's index.
    engine::Event<int> entered, crystalTaken, crashed;
    engine::Event<> tookOff, landed;

    // The first ride of a letter slows down at every gap, and passes the first camera stop.
    Ride(Track track, bool first);

    void Advance(float seconds);
    // A jump, unless it is in one or nearly at the station. Also ends the wait at the first crystal.
    void Tap();
    // After the roller coaster.
    void PassCameraStop() { cameraStops.erase(cameraStops.begin()); }

    const PathSegment& Segment() const { return track.path[index]; }
    engine::Vector Position() const;
    float Speed() const { return speedFactor * (baseSpeed + acc * 10); }
    bool Jumping() const { return jumpLeft > 0; }
    bool InTheAir() const { return Jumping() || track.HopAt(x); }
    // From 1 down to 0.3 and back.
    float SlowMotion() const;
    // The view's right edge goes no further.
    float CameraStop() const { return cameraStops.front(); }
    bool OutOfView() const { return x > CameraStop() + 2; }
    bool WaitsForTap() const { return waiting; }
    bool Arrived() const { return index + 1 == int(track.path.size()); }

    const Track track;

private:
    void Roll(float seconds);
    void Meet();

    bool first;
    std::vector<float> cameraStops;
    std::vector<bool> crystalGone, obstacleGone;
    int index = 0;
    float x = 2, acc = 0, speedFactor = 1;
    float jumpLeft = 0, slowMotionLeft = 0; // seconds
    bool waiting = false, wasInTheAir = false;
};

}
