// What lies on the lanes: fruit for the animal, magnets that draw it in, flowers that blow away, and puddles.
#pragma once
#include "games/tractor/road/RoadItem.h"

namespace tractor {

class FoodPickup : public RoadItem {
    void Entered(TractorController& tractor) override { FlyTo(tractor); }
    engine::Task<> FlyTo(engine::Ref<TractorController> tractor);
};

class MagnetPickup : public RoadItem {
public:
    void Settings(engine::SettingList& list) override;

private:
    void Entered(TractorController& tractor) override { JumpOn(tractor); }
    engine::Task<> JumpOn(engine::Ref<TractorController> tractor);

    float magnetTime = 6;
};

class DandelionPickup : public RoadItem {
    void Entered(TractorController& tractor) override;
};

class Puddle : public RoadItem {
public:
    void Settings(engine::SettingList& list) override;

private:
    void Entered(TractorController& tractor) override;
    void Exited(TractorController& tractor) override;

    float enterSpeed = 2.2f;
};

}
