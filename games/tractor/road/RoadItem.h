// Something that the tractor can drive into: a pickup, a puddle, the approach to a station.
#pragma once
#include "engine/scene/Object.h"

namespace tractor {

class TractorController;

class RoadItem : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    // In every frame.
    void Feel(TractorController& tractor);

protected:
    virtual void Entered(TractorController&) = 0;
    virtual void Exited(TractorController&) {}

    engine::Box area{{-0.8f, -0.7f}, {2, 0.7f}}; // in which the tractor's front wheel touches it

private:
    bool magnetic = false;
    bool touched = false;
};

}
