/*
 * Drops pieces that lie wholly behind something opaque from the painting's sequence. Views are
 * walked from the front one back, and each view's pieces from the end of the sequence, so the
 * covers gathered so far always lie in front of the piece being tested. The covers are shared by
 * the views, because a front view also hides what the views behind it show. Hidden pieces are only
 * marked on the way and erased at the end.
 */
#include "engine/drawing/Hidden.h"
#include "engine/device/Pace.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Projection.h"
#include "engine/drawing/Quads.h"

namespace engine {

namespace {

// Larger pieces skip the test quad by quad, which bounds its cost; they still go once the whole
// screen is covered.
constexpr std::uint32_t mostQuads = 32; // of a piece that is looked at
constexpr float rounding = 1;

// Goes through what one view shows, from front to back.
class FrontToBack {
public:
    FrontToBack(Painting& painting, std::vector<Box>& covers, const View& view)
        : painting(painting), covers(covers), view(view), screen{{}, view.pixels}, onScreen(view) {}

    // Whether it is hidden. What is not becomes a cover itself, if it can.
    bool Hides(const Painting::Piece& piece) {
        if (HidesAll()) return true;
        // Tested before its own wall is added, or a piece could be hidden by itself.
        if (!covers.empty() && piece.count <= mostQuads && IsHidden(piece)) return true;
        if (piece.wall) AddWall(piece);
        return false;
    }

private:
    // A cover of the whole screen is always stored alone, so looking at the first is enough.
    bool HidesAll() const { return !covers.empty() && covers.front() == screen; }

    // One visible quad keeps the whole piece, though different covers may hide different quads.
    bool IsHidden(const Painting::Piece& piece) {
        for (std::uint32_t quad = piece.first; quad != piece.first + piece.count; ++quad)
            if (!IsHidden(&painting.vertices[std::size_t(quad) * 4])) return false;
        return true;
    }

    // The part on the screen must fit into a single cover. Two covers that hide it only together
    // do not count, which errs towards drawing.
    bool IsHidden(const Vertex* corners) const {
        const Box seen = Common(onScreen.Around(corners), screen);
        for (const Box& cover : covers)
            if (cover.Contains(seen.min) && cover.Contains(seen.max)) return true;
        return false;
    }

    void AddWall(const Painting::Piece& piece) {
        // The piece holds the wall's index plus one; 0 means that it has none.
        const Painting::Wall& wall = painting.walls[piece.wall - 1];
        if (!view.InFront(wall.z)) return;
        Box box = Common({onScreen(wall.box.min, wall.z), onScreen(wall.box.max, wall.z)}, view.Seen(piece.clip));
        // A cover that stays a little behind leaves no gap. At the screen's edges there is nothing beside it.
        const float rim = rounding + Pace::withoutFocus.heights * view.pixels.y;
        // With a rim of 3, a wall from x 0 to 900 on a wider screen covers 0 to 897.
        if (box.min.x > 0) box.min.x += rim;
        if (box.min.y > 0) box.min.y += rim;
        if (box.max.x < screen.max.x) box.max.x -= rim;
        if (box.max.y < screen.max.y) box.max.y -= rim;
        if (box == screen) covers.assign(1, screen);
        else if (box.min.x < box.max.x && box.min.y < box.max.y) covers.push_back(box);
    }

    Painting& painting;
    std::vector<Box>& covers; // on the screen
    const View& view;
    const Box screen;
    const Projection onScreen;
};

}

void LeaveOutHidden(Painting& painting, std::span<const View> views) {
    if (painting.walls.empty()) return;
    // Marking instead of erasing keeps the reverse iterators valid during the walk.
    constexpr std::uint32_t hidden = UINT32_MAX;
    std::vector<Box> covers;
    for (std::size_t number = views.size(); number-- > 0;) {
        const View& view = views[number];
        // Covers are upright boxes, which a turned view does not fit. The views behind it are left
        // alone too, but marks already made still count.
        if (view.rotation != 0) break;
        // What several views show is left alone.
        const auto isForThisAlone = [&](std::uint8_t audience) {
            // The views share one sequence, so a piece hidden in one view would vanish from the
            // others as well.
            return Shows(view, audience) &&
                   std::ranges::count_if(views, [&](const View& one) { return Shows(one, audience); }) == 1;
        };
        // Worked out once for each audience rather than for each piece.
        std::array<bool, overlayAudience + 1> own{};
        for (std::uint8_t audience = 0; audience < own.size(); ++audience) own[audience] = isForThisAlone(audience);

        FrontToBack search(painting, covers, view);
        for (auto piece = painting.sequence.rbegin(); piece != painting.sequence.rend(); ++piece)
            if (*piece != hidden && own[painting.pieces[*piece].audience] && search.Hides(painting.pieces[*piece]))
                *piece = hidden;
        // Clearing wipes out what the views behind have drawn. This comes after the view's own
        // pieces, which are drawn on top of the cleared screen.
        if (view.camera && view.camera->clears) covers.assign(1, {{}, view.pixels});
    }
    std::erase(painting.sequence, hidden);
}

}
