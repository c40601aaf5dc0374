// Dirty rectangles: what looks different on the screen from one frame to the next. A software renderer draws no more than that.
#pragma once
#include "engine/drawing/Painting.h"
#include "engine/drawing/View.h"
#include <span>

namespace engine {

class Changes {
public:
    // Takes all views that show the painting on the screen. What has moved by no more than `behind`, a share of the screen's
    // height, is put back to where it was drawn. What moves slowly is mostly large, and the eye does not see its steps.
    void Follow(Painting& painting, std::span<const View> views, float behind = 0);

    // A few upright boxes, in pixels, that hold all that looks different now.
    const std::vector<Box>& Areas() const { return areas; }

private:
    // A quad as it was last drawn.
    struct Mark {
        std::array<Vertex, 4> corners;
        std::array<Vector, 4> onScreen;
        std::uint32_t quad, drawable;
        Box box, clip;
        const Texture* texture;
        std::uint64_t version; // of what the texture holds
        std::uint8_t blend, effect;
        bool isShownTwice; // by another view, too
    };
    void TakeMarks(const Painting& painting, std::span<const View> views);
    static bool AreAlike(const Mark& a, const Mark& b);
    static bool AreOne(const Mark& a, const Mark& b) { return a.drawable != 0 && a.drawable == b.drawable; }
    bool Differs(const Mark& now, const Mark& before, float tolerance) const;
    void CompareAll(Painting& painting);
    void Compare(std::span<Mark> now, std::span<const Mark> before, Painting& painting);
    static void PutBack(Mark& now, const Mark& before, Painting& painting);
    void Add(const Mark& mark);
    void AddArea(Box area);

    std::vector<Mark> marks, marksBefore;
    std::vector<View> viewsBefore;
    std::vector<Painting::Row> rowsBefore;
    bool effectsChanged = false;
    float mayLag = 0; // in pixels
    int framesOfAll = 0, framesToRest = 0;
    std::vector<Box> areas;
    Box screen;
};

}
