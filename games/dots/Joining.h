// The rules of joining dots. Each part of a picture is a closed contour; a chain runs from dot to neighbouring dot, and while
// one part is being drawn the others wait.
#pragma once
#include "engine/base/Geometry.h"
#include <optional>
#include <vector>

namespace dots {

struct DotId {
    int part = 0, index = 0;
    bool operator==(const DotId&) const = default;
};

struct Segment {
    DotId from, to;
    bool operator==(const Segment&) const = default;
};

// Waiting: another part is being drawn.
enum class DotState { Invisible, ReadyToSelect, Selected, AbleToConnect, NotAbleToConnect, Waiting, FullyConnected };

class Joining {
public:
    Joining() = default;
    // A contour of one dot counts as drawn, since no finger could ever join it.
    explicit Joining(std::vector<std::vector<engine::Vector>> contours);

    const std::vector<DotId>& Dots() const { return all; }
    engine::Vector PlaceOf(DotId dot) const { return contours[dot.part][dot.index]; }
    DotState StateOf(DotId dot) const;
    // Where the line under the finger starts.
    std::optional<DotId> Selected() const { return selected; }
    bool Completed(int part) const;
    bool Completed() const;
    // What could be drawn next.
    std::vector<Segment> Missing() const;

    // The nearest dot that a finger there can select or connect. A dot reaches half the way to its nearest neighbour, within
    // these bounds; and also a finger that has drawn the line two thirds of the way to it.
    std::optional<DotId> DotAt(engine::Vector finger, float leastReach, float mostReach) const;
    // Of such a dot. It is selected; or joined, and then the chain goes on from it unless it has both its lines.
    std::optional<Segment> Visit(DotId dot);
    // The finger has left the paper.
    void Lift();

private:
    DotId Beside(DotId dot, int step) const;
    bool CanJoin(DotId a, DotId b) const;
    // It has drawn two thirds of the way, and no other dot that the line may go to lies more in its direction.
    bool LineLeadsTo(DotId dot, engine::Vector finger) const;
    float HalfWayToNearest(DotId dot) const;

    std::vector<std::vector<engine::Vector>> contours;
    std::vector<std::vector<bool>> joinedToNext;
    std::vector<DotId> all;
    std::optional<int> editing; // outlasts a chain that has come to a dead end
    std::optional<DotId> selected;
};

}
