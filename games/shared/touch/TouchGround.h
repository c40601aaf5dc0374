// Lies unseen behind a whole scene, and brings every touch that nothing else takes to the Touchables of its object.
#pragma once
#include "engine/drawing/Drawable.h"
#include <climits>

namespace shared {

class TouchGround : public engine::Drawable {
public:
    TouchGround() {
        sortingLayer.rank = INT8_MIN;
        order = INT_MIN;
    }
    bool TakesTouches() const override { return true; }
    bool Contains(engine::Vector) const override { return true; }
};

// For taps that need not be exact: the component nearest to the point and less than `reach` away. Of two as near, the first.
template <class T> engine::Ref<T> Nearest(const std::vector<engine::Ref<T>>& among, engine::Vector point, float reach) {
    engine::Ref<T> nearest;
    for (const engine::Ref<T>& one : among)
        if (const float away = Distance(one->object->WorldPosition(), point); away < reach) {
            nearest = one;
            reach = away;
        }
    return nearest;
}

}
