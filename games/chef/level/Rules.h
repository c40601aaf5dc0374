// The rules of catching, apart from what shows them. Lengths are units of the world.
#pragma once
#include "games/chef/Dish.h"

namespace chef {

// A burger with so many pieces gets its top by itself.
inline constexpr int tallestStack = 10;

// A row of plates across the view, each in the middle of its column, with half a column free at both sides.
struct Plates {
    float X(int plate) const { return left + width / float(count + 1) * float(plate + 1); }
    // The margins belong to the outer plates.
    int Under(float x) const;
    int ToBeginOn() const { return count == 3 ? 1 : 2; }
    // By chance, so that the child has to move.
    int AnyBut(int plate) const;
    // So that neighbours do not touch.
    float Scale() const { return width / float(count + 1) / 3.9f; }

    float left = 0, width = 1;
    int count = 3;
};

// Near: low enough to be caught, but beside the burger.
enum class Fall { High, Near, Caught, Missed };

// For a piece so far from the point where it would land on the burger.
Fall JudgeFall(engine::Vector fromLanding);

// Its beat goes on from burger to burger.
class TopBunRhythm {
public:
    bool NextIsTop(int stacked, const LevelConfig& config);

private:
    int fillingCount = 0;
};

}
