// The workshop: the tractor has lost both wheels, and the child chooses new ones.
#pragma once
#include "games/tractor/stations/Station.h"

namespace tractor {

class WheelChangeMiniGame : public Station {
public:
    WheelChangeMiniGame() : Station("Wheels") {}
    void Settings(engine::SettingList& list) override;
    engine::Task<> Play() override;

private:
    // Gives the first of them.
    engine::Object& OfferWheels();
    void OnWheelReleased(const engine::Object& wheel);

    engine::Template<> wheelTemplate;
    int minWheels = 2, maxWheels = 5;
    float connectionDistance = 1.4f;

    std::map<Side, std::string> fitted; // the names of their pictures
};

}
