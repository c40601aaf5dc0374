/*
 * Turns written tracks into segments and answers, for a given x, how high and steep the rails are
 * and how far above them the cart flies. The constructor reads the words, chains the segments end
 * to end and derives the launchers' flights; the queries only read these. HopAt tells flying from
 * rolling by whether it returns a value at all, and a ride relies on that.
 */
#include "games/alphabet/minecart/Track.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace alphabet {

using enum PathSegmentType;

static constexpr float steepness = 0.45f, hopHeight = 1.6f, hopRunUp = 0.6f, beyondStation = 9;

// At its start and at its end; in between it changes evenly.
static std::pair<float, float> SlopesOf(PathSegmentType type) {
    // A segment should begin with the slope the one before ends with, as ClimbStart and Climb meet
    // at 0.45; otherwise the rails have a kink.
    switch (type) {
    case ClimbStart: return {0, steepness};
    case Climb: return {steepness, steepness};
    case ClimbEnd: return {steepness, 0};
    case DiveStart: return {0, -steepness};
    case Dive: return {-steepness, -steepness};
    case DiveEnd: return {-steepness, 0};
    default: return {0, 0};
    }
}

// In segments, and above the rails.
static std::pair<float, float> ReachOf(Launcher launcher) {
    // The length counts from the launcher's middle. Four segments for balloons end in the middle
    // of the fourth one after it, clearing three gaps; 1.8 for a geyser clears one gap with 0.3 of
    // a segment to spare.
    switch (launcher) {
    case Launcher::Spring: return {2, 5.5f};
    case Launcher::Geyser: return {1.8f, 4.5f};
    default: return {4, 4};
    }
}

void WrittenTrack::Settings(SettingList& list) {
    list("place", place)("path", path);
}

float PathSegment::HeightAt(float x) const {
    const auto [from, to] = SlopesOf(type);
    // The slope at half the share is the mean slope from the start to x. At the end of ClimbStart
    // that is 0.225, so the rise is 0.225 of the width.
    return start.y + (x - start.x) * Between(from, to, (x - start.x) / width / 2);
}

float PathSegment::RotationAt(float x) const {
    const auto [from, to] = SlopesOf(type);
    return Degrees(std::atan(Between(from, to, (x - start.x) / width)));
}

static PathSegment ReadSegment(const std::string& text) {
    PathSegment segment;
    const auto take = []<class T>(T& field, const std::string& word) {
        const std::optional<T> value = FromName<T>(word);
        if (value) field = *value;
        return value.has_value();
    };
    // The enums are tried in a fixed order and the first that knows a word takes it, so a name
    // shared by two would reach only the first.
    for (const std::string& word : SplitNonEmpty(text, " ")) {
        if (word == "Gap") segment.visible = false;
        else if (word == "Stop") segment.cameraStop = true;
        else if (word == "Water") segment.water = true;
        else if (!take(segment.type, word) && !take(segment.eventTrigger, word) && !take(segment.obstacle, word) &&
                 !take(segment.crystal, word) && !take(segment.launcher, word) && !take(segment.wayside, word))
            throw std::runtime_error("a track has no '" + word + "'");
    }
    return segment;
}

Track::Track(const std::vector<std::string>& written) {
    // One string may hold several segments: "Line, Gap" followed by "Line" makes three.
    for (const std::string& text : SplitNonEmpty(Join(written, ","), ",")) path.push_back(ReadSegment(text));
    // Also keeps the path from being empty, which IndexAt and CameraStops count on.
    if (path.empty() || path.back().type != EndStation) path.push_back({.type = EndStation});
    for (std::size_t i = 1; i < path.size(); ++i) {
        const float x = path[i - 1].start.x + PathSegment::width;
        path[i].start = {x, path[i - 1].HeightAt(x)};
    }
    for (const PathSegment& segment : path) {
        if (segment.launcher == Launcher::None) continue;
        const auto [length, height] = ReachOf(segment.launcher);
        flights.push_back({segment.Middle().x, segment.Middle().x + length * PathSegment::width, height, segment.launcher});
    }
}

std::string Track::GeneratePath(int amount) {
    const auto after = [](PathSegmentType last) -> std::vector<PathSegmentType> {
        // Repeats are weights: after a Line, a dive starts in 3 cases of 7.
        if (last == Line) return {DiveStart, DiveStart, DiveStart, Line, Line, Line, Line};
        if (last == DiveStart) return {DiveEnd, Dive, Dive, Dive};
        if (last == Dive) return {DiveEnd, Dive};
        return {Line};
    };
    std::vector<std::string> names;
    for (PathSegmentType last = Line; std::ssize(names) < amount;) names.push_back(NameOf(last = Random(after(last))));
    return Join(names, ", ");
}

int Track::IndexAt(float x) const {
    return std::clamp(int(std::floor(x / PathSegment::width)), 0, int(path.size()) - 1);
}

const Track::Flight* Track::FlightAt(float x) const {
    const auto found = std::ranges::find_if(flights, [x](const Flight& flight) { return flight.from <= x && x < flight.to; });
    return found == flights.end() ? nullptr : &*found;
}

Launcher Track::LauncherAt(float x) const {
    const Flight* flight = FlightAt(x);
    return flight ? flight->by : Launcher::None;
}

std::optional<float> Track::HopAt(float x) const {
    if (const Flight* flight = FlightAt(x)) {
        const float share = (x - flight->from) / (flight->to - flight->from), fromTop = 2 * share - 1;
        if (flight->by != Launcher::Balloons) return flight->height * (1 - fromTop * fromTop);
        // Full height is held from a share of 1 / 3.5, about 0.29, to 0.71, with a smooth rise and
        // descent around it.
        const float rise = std::min(1.f, 3.5f * std::min(share, 1 - share)); // balloons glide
        return flight->height * rise * rise * (3 - 2 * rise);
    }
    // Looking 0.6 both ways makes the hop start before the gap and end after it. The divisor
    // widens the arc by the same 0.6, so its height is 0 at both ends.
    for (const float near : {x - hopRunUp, x + hopRunUp}) {
        const PathSegment& gap = path[IndexAt(near)];
        if (gap.visible) continue;
        const float fromMiddle = (x - gap.Middle().x) / (PathSegment::width / 2 + hopRunUp);
        return hopHeight * (1 - fromMiddle * fromMiddle);
    }
    return std::nullopt;
}

std::vector<float> Track::CameraStops() const {
    std::vector<float> stops;
    for (const PathSegment& segment : path)
        if (segment.cameraStop) stops.push_back(segment.Middle().x);
    stops.push_back(path.back().start.x + beyondStation);
    return stops;
}

// After the last of 12 tracks, index 11, comes 1 and not 0; a single track repeats itself.
int NextTrack(int index, int tracks) {
    return index + 1 < tracks ? index + 1 : std::min(1, tracks - 1);
}

}
