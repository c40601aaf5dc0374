// One level as it was drawn, and the rules by which its platforms weigh what is pinned on them.
#pragma once
#include "engine/base/Geometry.h"
#include <optional>
#include <vector>

namespace balance {

// Shapes and Sorter want copies of one thing on a platform, Numbers a sum; the tutorial's bubbles are blank.
enum class LevelKind { Tutorial, Shapes, Sorter, Numbers };

// What a bubble shows and weighs.
struct ObjectInfo {
    // Whether one can stand for the other: dots for a numeral too.
    bool Matches(const ObjectInfo& other) const;

    int Weight = 1;           // more than 0 lifts a platform
    std::optional<int> Value; // none on shapes and blank bubbles
    bool IsDot = false;
    int ShapeId = -1;
    engine::Color Color;
    int Size = 1;
};
using Objects = std::vector<ObjectInfo>;

struct PlatformInfo {
    // With these on it. It is balanced at 0, and too low below that.
    int Weight(const Objects& pinned) const;
    // Those of its objects for which none of these stands.
    Objects Missing(const Objects& pinned) const;
    // Whether that one is right beside the others.
    bool Wants(const ObjectInfo& object, const Objects& others) const;
    bool Sorts() const { return Kind == LevelKind::Shapes || Kind == LevelKind::Sorter; }

    LevelKind Kind = LevelKind::Tutorial;
    Objects ObjectInfos; // a slot and a bubble for each
};

struct LevelInfo {
    static constexpr int mostPlatforms = 3, mostSlots = 3;

    int SlotsCount() const;

    LevelKind Kind = LevelKind::Tutorial;
    std::vector<PlatformInfo> PlatformInfos;
    bool AssembleOnStart = false; // it first shows itself solved
    int AllowErrorsCount = 0;     // pins beyond one for each slot
    bool AttributesInSign = false;
    int MaxDotsInSign = -1; // above it a sign shows a numeral
};

}
