/*
 * Walks a list of corner numbers in threes to paint a mesh and to test whether a point lies in it.
 * Both go through ForEachTriangle, so that what can't be painted can't be hit either.
 */
#include "engine/drawing/Mesh.h"
#include "engine/scene/Settings.h"

namespace engine {

template <class Visit> static void ForEachTriangle(const Mesh& mesh, Visit visit) {
    const auto exists = [&](int corner) { return corner >= 0 && corner < std::ssize(mesh.corners); };
    // One or two numbers left over at the end are ignored: seven make two triangles.
    for (std::size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
        const int* three = &mesh.triangles[i];
        if (std::all_of(three, three + 3, exists)) visit(mesh.corners[three[0]], mesh.corners[three[1]], mesh.corners[three[2]]);
    }
}

void Mesh::Settings(SettingList& list) {
    list("corners", corners);
    list("triangles", triangles);
}

void Mesh::Paint(Painter& painter, const Sprite& sprite, const Placement& placement) const {
    const Sprite& shown = sprite ? sprite : Sprite::White();
    ForEachTriangle(*this,
                    [&](const Corner& a, const Corner& b, const Corner& c) { painter.Triangle(shown, placement, a, b, c); });
}

// Counts corners that no triangle uses as well.
Box Mesh::Bounds() const {
    if (corners.empty()) return {};
    Box bounds{corners[0].at, corners[0].at};
    for (const Corner& corner : corners) bounds = bounds.With(corner.at);
    return bounds;
}

bool Mesh::Contains(Vector at) const {
    bool inside = false;
    ForEachTriangle(*this, [&](const Corner& a, const Corner& b, const Corner& c) {
        // Twice the area, with the sign of the winding. Multiplying by it lets triangles of either
        // winding pass the same test. With no area all products would be 0 and pass, hence the
        // check for 0 below.
        const float turn = Cross(b.at - a.at, c.at - a.at);
        // A point right on an edge gives 0 and counts as inside.
        const auto inwardOf = [&](Vector from, Vector to) { return Cross(to - from, at - from) * turn >= 0; };
        inside |= turn != 0 && inwardOf(a.at, b.at) && inwardOf(b.at, c.at) && inwardOf(c.at, a.at);
    });
    return inside;
}

void Read(Corner& corner, const Node& from) {
    SettingList list;
    list("at", corner.at);
    list("uv", corner.uv);
    list("color", corner.color);
    list("z", corner.z);
    list.Read(from);
}

void MeshRenderer::Settings(SettingList& list) {
    Drawable::Settings(list);
    list("mesh", mesh);
    list("sprite", sprite);
}

}
