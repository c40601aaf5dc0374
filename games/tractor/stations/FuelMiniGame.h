// The fuel pump: the hose in the tractor's own colour is held to it until the gauge is full.
#pragma once
#include "games/tractor/stations/Station.h"

namespace tractor {

class FuelMiniGame : public Station {
public:
    FuelMiniGame() : Station("Fuel") {}
    void Settings(engine::SettingList& list) override;
    engine::Task<> Play() override;

private:
    void OfferHoses();
    Tool* HoseAtTank() const;
    engine::Task<> Pump();
    engine::Task<> Refuse();
    void Fill(float amount);

    engine::Template<> hoseTemplate;
    engine::Ref<engine::Object> meter, arrow;
    std::vector<float> meterBouncePoints;
    int minHoses = 3;
    float fillSpeed = 0.25f; // of the gauge, a second

    std::vector<engine::Ref<Tool>> hoses;
    engine::Ref<Tool> rightHose;
    float fillAmount = 0;
    std::size_t bounces = 0;
};

}
