// Orders its object's Group by its height: what stands lower on the road is drawn in front.
#pragma once
#include "engine/drawing/Drawable.h"

namespace tractor {

class DepthSorter : public engine::Component {
public:
    void Created() override { startOrder = object->Get<engine::Group>().order; }
    void LateUpdate() override {
        object->Get<engine::Group>().order = startOrder + std::abs(20 - int(object->WorldPosition().y)) * 5 + (onTop ? 8 : 0);
    }

    bool onTop = false; // of whatever else is on its lane

private:
    int startOrder = 0;
};

}
