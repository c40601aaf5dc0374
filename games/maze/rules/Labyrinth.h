// A level as its grid describes it, checked and put together: lines are followed, keys are paired with their doors.
// A cell is one unit, and the lower left one lies at 0,0.
#pragma once
#include "engine/base/Geometry.h"
#include "engine/base/Result.h"
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace shared {
struct CellGrid;
}

namespace maze {

using Cells = std::vector<engine::Vector>;

struct Wall {
    static constexpr int simple = -1;

    engine::Vector at;
    int type = simple; // or the number of a template
    bool horizontal = false;
};

struct Decoration {
    enum Type { Alga, WallEnd };

    engine::Vector at;
    Type type = Alga;
    int index = 0;
    std::optional<int> viewOrder;
};

struct CheckPoint {
    engine::Vector at;
    float type = 0;
};

struct PreviewPoint {
    int index = 0;
    engine::Vector at;
    float duration = 0; // of the flight there
};

struct DoorKeyPair {
    engine::Vector door, key;
    int colorIndex = 0;
};

struct EvilEaterData {
    Cells flow; // its own cell, then those that it spits over
    float idleDuration = 0, poisonAttackDuration = 0, startDelay = 0;
};

struct MaelstromPointData {
    enum Phase { Hide, Increase, Idle, Decrease };
    struct Interval {
        bool operator==(const Interval&) const = default;

        Phase phase = Hide;
        float duration = 0;
    };

    engine::Vector at;
    std::vector<Interval> states;
};

struct TutorialTrigger {
    enum Action { EvilEater, Door, Flow, GoToPoint };

    engine::Vector at;
    Action action = EvilEater;
    std::optional<int> space; // of a space's triggers, the first that the swimmer enters fires; without one, when it is seen
    bool repeats = false;     // after a loss
};

struct Labyrinth {
    // What is merely odd is logged and left out.
    static engine::Result<Labyrinth> Read(const shared::CellGrid& grid);

    int rows = 0;
    engine::Vector player, target;
    std::optional<engine::Vector> arch, finalDesign;
    std::vector<Wall> walls;
    std::vector<Decoration> decorations;
    Cells stars, corals, rays;
    std::vector<CheckPoint> checkPoints;
    std::vector<Cells> helpPaths, flows;
    std::map<int, DoorKeyPair> pairs; // by compatibility index
    std::vector<EvilEaterData> eaters;
    std::map<int, std::vector<MaelstromPointData>> maelstroms;
    std::vector<PreviewPoint> previewPath; // in the order of the flight
    std::vector<TutorialTrigger> triggers;
    std::map<int, engine::Vector> goToPoints;
};

}
