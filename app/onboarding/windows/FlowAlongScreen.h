// Lets its element's children flow along the screen's longer side, so that one layout serves standing and lying.
// It goes by the screen's real shape: a desktop's window need not turn when it is asked to.
#pragma once
#include "engine/document/Element.h"
#include "engine/scene/Engine.h"

namespace app {

class FlowAlongScreen : public engine::Component {
public:
    void Update() override {
        const engine::Vector screen = engine::Engine::Current().screenSize;
        object->Get<engine::Element>().style.direction = screen.x > screen.y ? engine::Direction::Row : engine::Direction::Column;
    }
    void Enabled() override { Update(); }
};

}
