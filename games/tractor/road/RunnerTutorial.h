// A stretch of road on which the camera stands still and the hand shows how to change lanes.
#pragma once
#include "games/tractor/road/RoadItem.h"

namespace tractor {

class RunnerTutorial : public RoadItem {
public:
    engine::Event<> began;
    bool teaches = false;

    void Settings(engine::SettingList& list) override;

private:
    void Entered(TractorController& tractor) override;
    // A tractor that meets no puddle must not drive out of the picture.
    void Exited(TractorController&) override { EndTutorial(); }
    void EndTutorial();

    engine::Vector view{20, 9};
    float startLine = -1.8f, endLine = -3.45f; // the first lane and the second
};

}
