/*
 * Tries 36 headings, ten degrees apart, and keeps those that suit the angle at which the two
 * spiders meet.
 */
#include "games/mirror/level/Dodge.h"

using namespace engine;

namespace mirror {

// From -180 to 180, against the clock.
static float AngleBetween(Vector from, Vector to) {
    return Degrees(std::atan2(Cross(from, to), Dot(from, to)));
}

// For a meeting angle from 0 to 180; the other half is its mirror image.
static bool IsGood(float meeting, float candidate) {
    if (meeting <= 20) return std::abs(candidate) > 45;
    if (meeting <= 90) return candidate >= 45 || candidate <= -110;
    // At 130 the lower limit is (180 - 130) / 2 - 180 = -155.
    if (meeting <= 160) return candidate >= 0 || candidate <= (180 - meeting) / 2 - 180;
    return candidate >= 0 && candidate <= 160;
}

std::vector<Vector> DodgeDirections(Vector own, Vector other) {
    // Folds both halves into one: a meeting angle of -175 becomes 175, and the candidates' angles
    // change sign with it.
    const float meeting = AngleBetween(other, own), side = meeting < 0 ? -1 : 1;
    std::vector<Vector> good;
    for (int degrees = 0; degrees < 360; degrees += 10) {
        const Vector candidate = Vector::Towards(float(degrees));
        if (IsGood(meeting * side, AngleBetween(candidate, other) * side)) good.push_back(candidate);
    }
    return good;
}

}
