// A hose: a row of weights on springs, from a fixed point to the tool at its end, drawn by its object's line.
#pragma once
#include "engine/drawing/Line.h"

namespace tractor {

class LinePhysics : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void PhysicsStep() override;
    void LateUpdate() override;

private:
    engine::Vector End() const { return object->ToLocal(end->WorldPosition()); }

    engine::Ref<engine::Object> end; // it begins at its own object
    int segmentsCount = 14;
    std::vector<engine::Vector> points, speeds;
    std::vector<engine::Ref<engine::LineRenderer>> lines;
};

}
