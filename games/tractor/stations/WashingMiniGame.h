// The wash: the brush leaves bubbles on the dirty tractor, and the hose pops them one by one.
#pragma once
#include "games/tractor/stations/Station.h"

namespace tractor {

class WashingMiniGame : public Station {
public:
    WashingMiniGame() : Station("Washer") {}
    void Settings(engine::SettingList& list) override;
    engine::Task<> Play() override;

private:
    Tool& Offer(const engine::Template<>& tool, int place, const std::string& sound);
    // Until the child takes it.
    void PointAt(Tool& tool);
    void Scrub(Tool& brush);
    engine::Task<> Rinse(Tool& hose);

    engine::Template<> brushTemplate, hoseTemplate, bubbleTemplate;
    int bubblesNeeded = 12;
    float scratchDistance = 0.7f, cleanTime = 0.25f;

    std::vector<engine::Ref<engine::Object>> bubbles;
    engine::Vector lastWashPosition;
    bool washed = false;
};

}
