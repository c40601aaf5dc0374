/*
 * Cuts the black out of a picture, traces what is left, and builds colliders, walls and a sprite
 * from those same pixels when the component starts.
 */
#include "games/shared/terrain/ImageMeshGenerator.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Settings.h"
#include <clipper.hpp>

using namespace engine;

namespace shared {

static constexpr float pixelsPerUnit = 10;

// Of all that is not transparent, in pixels from the lower left.
static ClipperLib::Paths OutlinesOf(const Pixels& pixels) {
    ClipperLib::Paths runs;
    for (int y = 0; y < pixels.height; ++y) {
        const int top = pixels.height - y;
        for (int x = 0; x < pixels.width; ++x) {
            // Each run of visible pixels becomes a rectangle one pixel high. Row 0 is the top one,
            // so in a picture of height 2 its runs lie between 1 and 2.
            const int from = x;
            while (x < pixels.width && pixels.Row(y)[x] != 0) ++x;
            if (x > from) runs.push_back({{from, top - 1}, {x, top - 1}, {x, top}, {from, top}});
        }
    }
    // Joins the rectangles that touch, so that no walls stand between neighbouring pixels; holes
    // come out as rings of their own.
    ClipperLib::SimplifyPolygons(runs, ClipperLib::pftNonZero);
    return runs;
}

static void AddWall(Mesh& mesh, Vector from, Vector to, float depth) {
    const int first = int(mesh.corners.size());
    mesh.corners.insert(mesh.corners.end(), {{.at = from}, {.at = from, .z = depth}, {.at = to, .z = depth}, {.at = to}});
    for (const int corner : {0, 2, 1, 0, 3, 2}) mesh.triangles.push_back(first + corner);
}

void ImageMeshGenerator::Settings(SettingList& list) {
    list("oldTexture", oldTexture)("size", size);
}

void ImageMeshGenerator::Started() {
    if (!oldTexture) return;
    Pixels pixels = oldTexture.Source()->pixels(1);
    // Only an exact match goes, and it must go before the outlines are taken from the same pixels.
    std::ranges::replace(pixels.rgba, Premultiplied(Color{0, 0, 0, 1}), 0u);

    Mesh& walls = object->Add<MeshRenderer>().mesh;
    for (const ClipperLib::Path& ring : OutlinesOf(pixels)) {
        std::vector<Vector>& points = object->Add<EdgeCollider>().points;
        for (const ClipperLib::IntPoint& point : ring) points.push_back(Vector{float(point.X), float(point.Y)} / pixelsPerUnit);
        // Clipper does not repeat a ring's first point, so without this the last side would be
        // missing from collider and walls.
        points.push_back(points.front());
        for (std::size_t i = 1; i < points.size(); ++i) AddWall(walls, points[i - 1], points[i], size);
    }
    object->Add<SpriteRenderer>().sprite = Sprite::FromPixels(oldTexture.Name(), std::move(pixels), pixelsPerUnit, {});
}

}
