// Triangles made at run time or listed in a file, and the drawable that shows them.
#pragma once
#include "engine/drawing/Painter.h"

namespace engine {

struct Mesh {
    void Settings(SettingList& list);
    // A triangle that names a corner which is not there is left out. Without a sprite it is plain colour.
    void Paint(Painter& painter, const Sprite& sprite, const Placement& placement = {}) const;
    Box Bounds() const;
    bool Contains(Vector at) const;

    std::vector<Corner> corners;
    std::vector<int> triangles; // three numbers of corners each
};

// { "at": [x, y], "uv": [u, v], "color": "#RRGGBB", "z": 0 }
void Read(Corner& corner, const Node& from);

class MeshRenderer : public Drawable {
public:
    void Settings(SettingList& list) override;
    void Draw(Painter& painter) const override { mesh.Paint(painter, sprite, painter.Placed()); }
    Box Bounds() const override { return mesh.Bounds(); }
    bool Contains(Vector at) const override { return mesh.Contains(at); }

    Mesh mesh;
    Sprite sprite;
};

}
