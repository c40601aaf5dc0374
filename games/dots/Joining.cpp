#include "games/dots/Joining.h"
#include <algorithm>
#include <utility>

using namespace engine;

namespace dots {

Joining::Joining(std::vector<std::vector<Vector>> given) : contours(std::move(given)) {
    for (int part = 0; part < int(contours.size()); ++part) {
        joinedToNext.emplace_back(contours[part].size(), contours[part].size() == 1);
        for (int index = 0; index < int(contours[part].size()); ++index) all.push_back({part, index});
    }
}

DotId Joining::Beside(DotId dot, int step) const {
    const int count = int(contours[dot.part].size());
    return {dot.part, (dot.index + step + count) % count};
}

bool Joining::CanJoin(DotId a, DotId b) const {
    if (Beside(b, 1) == a) std::swap(a, b);
    return Beside(a, 1) == b && !joinedToNext[a.part][a.index];
}

DotState Joining::StateOf(DotId dot) const {
    if (!CanJoin(dot, Beside(dot, 1)) && !CanJoin(dot, Beside(dot, -1))) return DotState::FullyConnected;
    if (editing && *editing != dot.part) return DotState::Waiting;
    if (!selected) return DotState::ReadyToSelect;
    if (dot == *selected) return DotState::Selected;
    return CanJoin(*selected, dot) ? DotState::AbleToConnect : DotState::NotAbleToConnect;
}

bool Joining::Completed(int part) const {
    return std::count(joinedToNext[part].begin(), joinedToNext[part].end(), false) == 0;
}

bool Joining::Completed() const {
    return std::ranges::all_of(all, [this](DotId dot) { return StateOf(dot) == DotState::FullyConnected; });
}

std::vector<Segment> Joining::Missing() const {
    std::vector<Segment> missing;
    for (const DotId dot : all)
        if (StateOf(dot) != DotState::Waiting && CanJoin(dot, Beside(dot, 1))) missing.push_back({dot, Beside(dot, 1)});
    return missing;
}

float Joining::HalfWayToNearest(DotId dot) const {
    float nearest = INFINITY;
    for (const DotId other : all)
        if (other != dot) nearest = std::min(nearest, Distance(PlaceOf(other), PlaceOf(dot)));
    return nearest / 2;
}

bool Joining::LineLeadsTo(DotId dot, Vector finger) const {
    if (!selected) return false;
    const Vector from = PlaceOf(*selected);
    const auto detour = [&](DotId to) { return Distance(finger, PlaceOf(to)) - Distance(from, PlaceOf(to)); };
    for (const int step : {-1, 1})
        if (const DotId other = Beside(*selected, step); CanJoin(*selected, other) && detour(other) < detour(dot)) return false;
    return 2 * Distance(finger, PlaceOf(dot)) < Distance(finger, from);
}

std::optional<DotId> Joining::DotAt(Vector finger, float leastReach, float mostReach) const {
    std::optional<DotId> nearest;
    float nearestAway = mostReach;
    for (const DotId dot : all) {
        const DotState state = StateOf(dot);
        const float away = Distance(PlaceOf(dot), finger);
        if (away >= nearestAway || (state != DotState::ReadyToSelect && state != DotState::AbleToConnect)) continue;
        if (away >= leastReach && away >= HalfWayToNearest(dot) && !LineLeadsTo(dot, finger)) continue;
        nearest = dot;
        nearestAway = away;
    }
    return nearest;
}

std::optional<Segment> Joining::Visit(DotId dot) {
    editing = dot.part;
    const std::optional<DotId> from = std::exchange(selected, dot);
    if (!from) return std::nullopt;
    if (Beside(*from, 1) == dot) joinedToNext[dot.part][from->index] = true;
    if (Beside(dot, 1) == *from) joinedToNext[dot.part][dot.index] = true; // both, in a part that is a mere stroke
    if (StateOf(dot) == DotState::FullyConnected) selected.reset();
    if (Completed(dot.part)) editing.reset();
    return Segment{*from, dot};
}

void Joining::Lift() {
    if (std::exchange(selected, std::nullopt)) editing.reset();
}

}
