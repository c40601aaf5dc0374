/*
 * Walks a field from its start cell and records the points, with the animation between them. `at`
 * is the cell that he is passing, so his ground is the cell below it; Step picks a rule by that
 * ground, and the rule calls Go to carry on or End to stop with an outcome.
 */
#include "games/blocks/rules/PathGenerator.h"

using engine::Vector;

namespace blocks {

namespace {

using enum CellType;
using enum HeroAnimType;
using Type = std::optional<CellType>;

constexpr Vector toRight{0.5f, 0}, toTop{0, 0.5f}, upTheSlope{0.25f, 0.25f};

bool IsFlat(Type cell) {
    return !cell || cell == Full; // below the field lies its floor
}

// TriangleSW has its upright side on the left, so at his own height it is a wall. As ground, its
// top left corner meets him at full height, so he can step onto it.
bool IsVertical(Type cell) {
    return cell == Full || cell == TriangleSW;
}

// As ground, TriangleSE is low on its left side, so he would drop. No value is not a hole, since
// that is the floor.
bool IsHole(Type cell) {
    return cell == Empty || cell == TriangleSE || cell == Finish;
}

// Each step leads one column to the right, or ends the walk; it says whether there is another.
class Walker {
public:
    Walker(const Field& field, Cell start) : field(field), at(start), path{{start.Center()}} {}

    Path ToTheEnd() {
        while (field.At(at))
            if (!Step()) return path;
        return {};
    }

private:
    bool Step() {
        // With the start at 0,0 and the finish at 2,0 on the floor, the points are (0.5, 0.5), (1,
        // 0.5), (2, 0.5) and (2.5, 0.5); the first three carry Walk and the last Win.
        if (Look(0, 0) == Finish) return End(Walk, at.Center(), Win);
        if (IsFlat(Look(0, -1))) return OnFlat();
        if (Look(0, -1) == TriangleSE) return OnRisingSlope();
        return Look(0, -1) == TriangleSW && OnFallingSlope();
    }

    bool OnFlat() {
        const Type next = Look(1, 0);
        const bool climbs = next == TriangleSE;
        if (IsVertical(next) || (climbs && Look(1, 1) != Empty)) return End(Walk, at.Center(), FailWall);
        if (!next || (!climbs && IsHole(Look(1, -1)))) return End(Walk, at.Center() + toRight, FailHole);
        return Go(Walk, at.Center() + toRight, climbs ? 1 : 0);
    }

    bool OnRisingSlope() {
        const Type next = Look(1, 0), ground = Look(1, -1);
        const Vector top = at.Center() + toRight;
        // For `at` 2,1 the center is (2.5, 1.5) and the middle of the slope (2.5, 1), so he stops
        // at (2.75, 1.25), a quarter of a cell before the wall.
        if (IsVertical(next)) return End(MoveUp, at.Center() - toTop + upTheSlope, FailWall);
        if (next == Empty && IsHole(ground)) return End(MoveUp, top, FailHole);
        if (next == TriangleSE) return IsFlat(Look(1, 1)) ? End(MoveUp, top + upTheSlope, FailWall) : Go(MoveUp, top, 1);
        return (!ground || IsVertical(ground)) && Go(MoveUp, top, 0);
    }

    bool OnFallingSlope() {
        const Vector slope = at.Moved(0, -1).Center();
        const Type next = Look(1, -1), ground = Look(1, -2);
        if (next == TriangleSE) // a valley
            return Look(1, 0) == Empty ? Go(MoveDown, slope + toRight, 0) : End(MoveDown, slope, FailWall);
        if (IsVertical(next)) return End(MoveDown, slope + toTop + Vector{0.15f, -0.15f}, FailWall);
        if (ground && !IsVertical(ground)) return End(MoveDown, slope + toRight, FailHole);
        return Go(MoveDown, slope + toRight, -1);
    }

    Type Look(int right, int up) const { return field.At(at.Moved(right, up)); }

    bool Go(HeroAnimType how, Vector to, int rowsUp) {
        // None stands until the next step writes its animation over it; if no rule leads on, it
        // stays as the last part's outcome.
        End(how, to, None);
        at = at.Moved(1, rowsUp);
        return true;
    }

    bool End(HeroAnimType how, Vector to, HeroAnimType outcome) {
        path.back().Anim = how;
        path.push_back({to, outcome});
        return false;
    }

    const Field& field;
    Cell at;
    Path path;
};

}

Path CreatePath(const Field& field) {
    const std::optional<Cell> start = field.Find(Start);
    return start ? Walker(field, *start).ToTheEnd() : Path();
}

}
