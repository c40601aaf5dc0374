// A view's way from the world to the screen, for many points.
#pragma once
#include "engine/drawing/Painting.h"
#include "engine/drawing/View.h"

namespace engine {

class Projection {
public:
    explicit Projection(const View& view) : view(view), turn(Vector::Towards(-view.rotation)), widening(view.Widening()) {}

    // In pixels. Meaningless for what lies behind the viewer.
    Vector operator()(Vector at, float z) const {
        const Vector away = at - view.position;
        const float half = view.fieldOfView > 0 ? widening * (z - view.z) : view.size;
        const Vector turned{away.x * turn.x - away.y * turn.y, away.x * turn.y + away.y * turn.x};
        return (turned / (Vector{view.aspect, 1} * half) + Vector::Both(1)) / 2 * view.pixels;
    }
    // The upright box round a quad.
    Box Around(const Vertex* corners) const {
        const Vector first = (*this)(corners[0].at, corners[0].z);
        Box box{first, first};
        for (int i = 1; i < 4; ++i) box = box.With((*this)(corners[i].at, corners[i].z));
        return box;
    }

private:
    const View& view;
    const Vector turn;
    const float widening;
};

inline bool Shows(const View& view, std::uint8_t audience) {
    return audience == overlayAudience ? view.overlay : !view.overlay && (view.layers.bits >> audience & 1);
}

}
