// How far things on the screen move from one frame to the next.
#pragma once
#include "engine/drawing/Painting.h"
#include "engine/drawing/View.h"
#include <span>

namespace engine {

class Motion {
public:
    // Of the quickest since the call before, in heights of the screen. A change of colour or of an effect counts as well.
    // None if so much has come or gone that nobody can tell.
    std::optional<float> Follow(const Painting& painting, std::span<const View> views);

private:
    struct Mark {
        Box box;        // in heights of the screen
        Vector picture; // where it lies on its page
        std::uint32_t color;
        bool seen;
    };
    void TakeMarks(const Painting& painting, std::span<const View> views);

    std::vector<Mark> marks, marksBefore;
    std::vector<Painting::Row> rowsBefore;
};

}
