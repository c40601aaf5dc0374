// What changed on the screen from one frame to the next, and how quickly it moves. While little does, little is drawn.
#pragma once
#include "engine/drawing/Painting.h"
#include "engine/drawing/View.h"
#include <span>

namespace engine {

class Changes {
public:
    static constexpr float farthestBehind = 0.009f; // in heights
    // The views are all that show the painting on the screen. What has moved no farther than `behind`, in heights, since it was
    // drawn stays there, also in the painting: most of what moves slowly is large, and the eye does not miss its steps.
    void Follow(Painting& painting, std::span<const View> views, float behind = 0);

    // A few upright boxes, in pixels, that hold all that looks different now.
    const std::vector<Box>& Areas() const { return areas; }
    // How far the quickest thing came, in heights of the screen. A change of colour or of an effect counts as well.
    // None if so much has come or gone that nobody can tell.
    std::optional<float> Moved() const { return moved; }

private:
    // A quad as it was last drawn, with its corners on the screen.
    struct Mark {
        std::array<Vertex, 4> corners;
        std::array<Vector, 4> inWorld;
        std::uint32_t quad;
        int waited; // frames
        Box box, clip;
        const Texture* texture;
        std::uint64_t version; // of what the texture holds
        std::uint8_t blend, effect;
    };
    void TakeMarks(const Painting& painting, std::span<const View> views);
    static bool AreAlike(const Mark& a, const Mark& b);
    void Compare(Mark& now, const Mark& before, bool effectsChanged, Painting& painting);
    void Add(const Mark& mark);
    void AddArea(Box area);

    std::vector<Mark> marks, marksBefore;
    std::vector<View> viewsBefore;
    float mayLag = 0; // in pixels
    std::vector<Painting::Row> rowsBefore;
    std::vector<Box> areas;
    std::optional<float> moved;
    Box screen;
};

}
