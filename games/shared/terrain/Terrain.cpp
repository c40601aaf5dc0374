/*
 * Keeps the ground of each block as whole-number polygons and derives from them what is asked or
 * drawn. Startup lays the blocks row by row; ExecuteClip changes the polygons of those near an
 * outline, and Refresh then renews their edges, slices, area and colliders. IsSolid and the face
 * use the slices, DistanceToEdge and the rims the edges, SolidShare the areas. Blocks are measured
 * from the object's place, so world places have it subtracted first.
 */
#include "games/shared/terrain/Terrain.h"
#include "engine/drawing/Painter.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Settings.h"
#include <clipper.hpp>

using namespace engine;
using ClipperLib::cInt;
using ClipperLib::IntPoint;
using ClipperLib::Paths;

namespace shared {
namespace {

// Clipping is exact in whole numbers: a point on a block's border comes back exactly on it, which is how seams are known.
constexpr double clipUnits = 100'000;

// Rounds, because a float may lie just below its number: 0.7f would be cut off to 69999 instead of
// 70000.
IntPoint ToClip(Vector at) {
    return {cInt(std::llround(at.x * clipUnits)), cInt(std::llround(at.y * clipUnits))};
}

Vector FromClip(double x, double y) {
    return {float(x / clipUnits), float(y / clipUnits)};
}

// Non-zero filling lets the shape run either way round, and holes from earlier results stay holes
// because Clipper winds them against their outer ring.
Paths Combined(const Paths& subject, const ClipperLib::Path& shape, ClipperLib::ClipType how) {
    ClipperLib::Clipper clipper;
    clipper.AddPaths(subject, ClipperLib::ptSubject, true);
    clipper.AddPath(shape, ClipperLib::ptClip, true);
    Paths result;
    clipper.Execute(how, result, ClipperLib::pftNonZero, ClipperLib::pftNonZero);
    return result;
}

// The rings, broken wherever they run along a side of the box.
std::vector<Outline> EdgesOf(const Paths& rings, IntPoint low, IntPoint high) {
    const auto onSeam = [&](IntPoint a, IntPoint b) {
        return (a.X == b.X && (a.X == low.X || a.X == high.X)) || (a.Y == b.Y && (a.Y == low.Y || a.Y == high.Y));
    };
    std::vector<Outline> edges;
    for (const ClipperLib::Path& ring : rings) {
        bool running = false;
        for (std::size_t i = 0; i < ring.size(); ++i) {
            const IntPoint from = ring[i], to = ring[(i + 1) % ring.size()];
            // An outline begins at the ring's start or after a seam. Of five sides with the third
            // on a seam, the first two and the last two make two outlines that meet at the ring's
            // first point; a ring without seams gives one that ends where it began.
            const bool ran = std::exchange(running, !onSeam(from, to));
            if (!running) continue;
            if (!ran) edges.push_back({FromClip(from.X, from.Y)});
            edges.back().push_back(FromClip(to.X, to.Y));
        }
    }
    return edges;
}

// Lower left, lower right, upper right, upper left.
using Trapezium = std::array<Vector, 4>;

// Cuts the rings level at each of their points. Between two such cuts no sides cross, so they pair up from left to right.
std::vector<Trapezium> Slices(const Paths& rings) {
    std::vector<cInt> levels;
    for (const ClipperLib::Path& ring : rings)
        for (const IntPoint& point : ring) levels.push_back(point.Y);
    std::ranges::sort(levels);
    levels.erase(std::unique(levels.begin(), levels.end()), levels.end());

    std::vector<Trapezium> slices;
    std::vector<std::array<Vector, 2>> sides;
    for (std::size_t level = 1; level < levels.size(); ++level) {
        const cInt low = levels[level - 1], high = levels[level];
        sides.clear();
        for (const ClipperLib::Path& ring : rings)
            for (std::size_t i = 0, before = ring.size() - 1; i < ring.size(); before = i++) {
                const IntPoint a = ring[before], b = ring[i];
                // Every point is a level, so a side with just one end at or below low spans the
                // whole band. Level sides are skipped, which keeps the division below from zero.
                if ((a.Y <= low) == (b.Y <= low)) continue;
                const auto at = [&](cInt y) { return FromClip(a.X + double(b.X - a.X) * (y - a.Y) / (b.Y - a.Y), y); };
                sides.push_back({at(low), at(high)});
            }
        // Sorted by their middles, since two sides may share a point at one end: in the lower
        // slice of a rhombus both start at the same x.
        std::ranges::sort(sides, {}, [](const auto& side) { return side[0].x + side[1].x; });
        for (std::size_t i = 1; i < sides.size(); i += 2)
            slices.push_back({sides[i - 1][0], sides[i][0], sides[i][1], sides[i - 1][1]});
    }
    return slices;
}

}

struct Terrain::Block {
    int x = 0, y = 0;
    ClipperLib::Path square;
    Paths polygons;
    // All of these follow from the polygons.
    double area = 0;
    std::vector<Outline> edges;
    std::vector<Trapezium> slices;
    std::vector<Ref<EdgeCollider>> colliders;
};

// These stand here because the vector of blocks needs the whole Block, which the header only
// announces.
Terrain::Terrain() = default;
Terrain::~Terrain() = default;

void Terrain::Rim::Settings(SettingList& list) {
    list("width", stroke.width)("color", stroke.startColor)("offset", offset)("behind", behind);
}

void Terrain::Settings(SettingList& list) {
    Drawable::Settings(list);
    list("blockSize", blockSize)("stopsBodies", stopsBodies)("friction", friction)("face", face)("rims", rims);
}

Box Terrain::Bounds() const {
    return {{}, blockSize * Vector{float(columns), float(rows)}};
}

// Set blockSize, stopsBodies and friction before, as blocks and colliders are made from them here.
// All children of the object go, not just the colliders.
void Terrain::Startup(int newColumns, int newRows) {
    object->DestroyChildren();
    blocks.clear();
    columns = newColumns;
    rows = newRows;
    const IntPoint size = ToClip(blockSize);
    for (int y = 0; y < rows; ++y)
        for (int x = 0; x < columns; ++x) {
            // Borders are multiples of one rounded size, so neighbours share them exactly: with a
            // size of 2 the first block ends and the second begins at 200000.
            const cInt left = x * size.X, bottom = y * size.Y, right = left + size.X, top = bottom + size.Y;
            const ClipperLib::Path square{{left, bottom}, {right, bottom}, {right, top}, {left, top}};
            Refresh(blocks.emplace_back(Block{x, y, square, {square}}));
        }
}

std::optional<Terrain::Reach> Terrain::ExecuteClip(const Outline& outline, ClipType type) {
    const Vector origin = object->WorldPosition();
    Box box{Vector::Both(INFINITY), Vector::Both(-INFINITY)};
    ClipperLib::Path shape;
    for (const Vector point : outline) {
        box = box.With(point - origin);
        shape.push_back(ToClip(point - origin));
    }
    if (blocks.empty() || !box.Overlaps(Bounds())) return std::nullopt;

    // Clamped, as the box may stick out: with four columns of 2, a box from -0.5 to 3.2 reaches
    // columns 0 and 1.
    const auto index = [](float at, float size, int count) { return int(std::clamp(at / size, 0.f, float(count - 1))); };
    const Reach reach{index(box.min.x, blockSize.x, columns), index(box.min.y, blockSize.y, rows),
                      index(box.max.x, blockSize.x, columns), index(box.max.y, blockSize.y, rows)};
    for (int y = reach.yMin; y <= reach.yMax; ++y)
        for (int x = reach.xMin; x <= reach.xMax; ++x) {
            Block& block = blocks[y * columns + x];
            // Adding could spill over the block, so the union is cut back to its square; taking
            // away cannot grow it.
            Paths result = type == ClipType::Sub ? Combined(block.polygons, shape, ClipperLib::ctDifference)
                                                 : Combined(Combined(block.polygons, shape, ClipperLib::ctUnion), block.square,
                                                            ClipperLib::ctIntersection);
            if (result == block.polygons) continue;
            block.polygons = std::move(result);
            Refresh(block);
        }
    return reach;
}

void Terrain::Refresh(Block& block) {
    // The sides of the whole are no seams: there the box is moved out of the way.
    IntPoint low = block.square[0], high = block.square[2];
    // With blocks of 2, low.X becomes -1 in the leftmost of three columns. No point lies there, so
    // the side at 0 stays an edge while the one at 200000 is a seam.
    low = {low.X - (block.x == 0), low.Y - (block.y == 0)};
    high = {high.X + (block.x == columns - 1), high.Y + (block.y == rows - 1)};
    block.edges = EdgesOf(block.polygons, low, high);
    block.slices = Slices(block.polygons);
    block.area = 0;
    for (const auto& [a, b, c, d] : block.slices) block.area += (b.x - a.x + c.x - d.x) / 2 * (d.y - a.y);
    if (stopsBodies) PlaceColliders(block);
}

// Colliders are kept and given new points, so one may carry another outline after a cut; only the
// surplus is destroyed and only what is lacking is added.
void Terrain::PlaceColliders(Block& block) {
    for (; block.colliders.size() > block.edges.size(); block.colliders.pop_back()) block.colliders.back()->object->Destroy();
    while (block.colliders.size() < block.edges.size())
        block.colliders.push_back(object->Add("EdgeCollider").Add<EdgeCollider>([this](EdgeCollider& edge) {
            edge.touchable = false;
            edge.friction = friction;
        }));
    for (std::size_t i = 0; i < block.edges.size(); ++i) block.colliders[i]->points = block.edges[i];
}

float Terrain::SolidShare() const {
    double area = 0;
    for (const Block& block : blocks) area += block.area;
    return blocks.empty() ? 0 : float(area / (blockSize.x * blockSize.y * double(blocks.size())));
}

bool Terrain::IsSolid(Vector at) const {
    at -= object->WorldPosition();
    if (blocks.empty() || !Bounds().Contains(at)) return false;
    // On the right border the division gives one too many: 8 / 2 is 4, where the last of four
    // columns is 3.
    const int x = std::min(int(at.x / blockSize.x), columns - 1), y = std::min(int(at.y / blockSize.y), rows - 1);
    return std::ranges::any_of(blocks[y * columns + x].slices, [at](const Trapezium& slice) {
        const auto& [a, b, c, d] = slice;
        // How far up the slice the point lies. With a left side going from 0 to 1 and a right one
        // from 4 to 3, a share of 0.25 makes 0.25 to 3.75 solid, both ends included.
        const float share = (at.y - a.y) / (d.y - a.y);
        return share >= 0 && share <= 1 && at.x >= Between(a.x, d.x, share) && at.x <= Between(b.x, c.x, share);
    });
}

std::optional<float> Terrain::DistanceToEdge(Vector from, Vector direction) const {
    from -= object->WorldPosition();
    std::optional<float> nearest;
    for (const Block& block : blocks)
        for (const Outline& edge : block.edges)
            for (std::size_t i = 1; i < edge.size(); ++i) {
                const float before = Cross(direction, edge[i - 1] - from), after = Cross(direction, edge[i] - from);
                // With both ends on one side of the line there is no crossing. Past this, before
                // and after differ, so the division below works: -1 and 3 cross at a quarter of
                // the way. A negative distance lies behind the start.
                if ((before < 0) == (after < 0)) continue;
                const float distance = Dot(Between(edge[i - 1], edge[i], before / (before - after)) - from, direction);
                if (distance >= 0 && distance < nearest.value_or(INFINITY)) nearest = distance;
            }
    return nearest;
}

void Terrain::Draw(Painter& painter) const {
    const auto drawRims = [&](bool behind) {
        for (const Rim& rim : rims) {
            if (rim.behind != behind) continue;
            Stroke stroke = rim.stroke;
            stroke.endColor = stroke.startColor;
            const Placement place = painter.Placed() * Placement{.x = rim.offset.x, .y = rim.offset.y};
            for (const Block& block : blocks)
                for (const Outline& edge : block.edges) stroke.Paint(painter, edge, place);
        }
    };
    drawRims(true);
    if (face)
        for (const Block& block : blocks) DrawFace(painter, block);
    drawRims(false);
}

void Terrain::DrawFace(Painter& painter, const Block& block) const {
    const Vector tile = face.Size();
    // The tile is found from the block's middle, well away from the tile's borders, where rounding
    // could pick the next one. With blocks of 2 and a tile of 4, the fourth column has its middle
    // at 1.75, so it lies in tile 1 and covers 0.5 to 1 of it.
    const Vector middle = Vector{float(block.x) + 0.5f, float(block.y) + 0.5f} * blockSize / tile;
    const Vector first{std::floor(middle.x), std::floor(middle.y)};
    const auto corner = [&](Vector at) {
        const Vector uv = at / tile - first;
        return Corner{at, {std::clamp(uv.x, 0.f, 1.f), std::clamp(uv.y, 0.f, 1.f)}};
    };
    for (const auto& [a, b, c, d] : block.slices)
        painter.Quad(face, painter.Placed(), {corner(a), corner(b), corner(c), corner(d)});
}

}
