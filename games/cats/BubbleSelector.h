// Two ways to offer a level's bubbles one after the other. They answer places in the row; of an empty row, none.
#pragma once
#include "engine/base/Random.h"
#include <optional>

namespace cats {

struct RandomBubbleSelector {
    std::optional<int> GetNextBubble(int count) const {
        return count > 0 ? std::optional(engine::RandomInteger(0, count)) : std::nullopt;
    }
    bool CanMoveToNextBubble(int) const { return true; }
};

// From left to right, and then from the left again.
class InTutorBubbleSelector {
public:
    std::optional<int> GetNextBubble(int count) {
        if (count == 0) return std::nullopt;
        return counter = CanMoveToNextBubble(count) ? counter + 1 : 0;
    }
    bool CanMoveToNextBubble(int count) const { return counter + 1 < count; }

private:
    int counter = -1;
};

}
