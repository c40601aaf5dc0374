/*
 * Recolours the bulbs of a garland each time a countdown runs out. ChangeColors restarts the
 * countdown and gives each bulb an index into BulbInfos, kept in the bulb so that the next round
 * can avoid it; TurnBlinkingType swaps the mode and recolours without waiting.
 */
#include "games/shared/scenery/Garland.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include <numeric>

using namespace engine;

namespace shared {

void GarlandBulbInfo::Settings(SettingList& list) {
    list("MainColor", MainColor)("AddColor", AddColor)("BackColor", BackColor);
}

void GarlandBulb::Settings(SettingList& list) {
    list("MainRenderer", MainRenderer)("AddRenderer", AddRenderer)("BackgroundRenderer", BackgroundRenderer);
}

void GarlandBulb::Paint(const GarlandBulbInfo& info) const {
    if (MainRenderer) MainRenderer->color = info.MainColor;
    if (AddRenderer) AddRenderer->color = info.AddColor;
    if (BackgroundRenderer) BackgroundRenderer->color = info.BackColor;
}

void GarlandSystem::Settings(SettingList& list) {
    list("BulbInfos", BulbInfos)("Delay", Delay)("Type", blinking);
}

void GarlandSystem::Update() {
    if ((timeLeft -= FrameTime()) < 0) ChangeColors();
}

void GarlandSystem::ChangeColors() {
    timeLeft = Delay;
    if (BulbInfos.empty()) return;
    int last = -1;
    for (const Ref<GarlandBulb>& bulb : object->FindAllBelow<GarlandBulb>()) {
        // In the mode All only the first bulb draws, and the rest take its scheme. One by one,
        // `last` is the left neighbour's.
        if (blinking == BlinkingType::OneByOne || last < 0) last = PickScheme({bulb->scheme, last});
        bulb->scheme = last;
        bulb->Paint(BulbInfos[last]);
    }
}

void GarlandSystem::TurnBlinkingType(float delay) {
    Delay = delay;
    blinking = blinking == BlinkingType::All ? BlinkingType::OneByOne : BlinkingType::All;
    ChangeColors();
}

int GarlandSystem::PickScheme(std::initializer_list<int> avoided) const {
    std::vector<int> candidates(BulbInfos.size());
    std::iota(candidates.begin(), candidates.end(), 0);
    // The order counts: with two schemes and {0, 1} avoided, 0 goes and 1 stays as the last
    // candidate, so changing the bulb's own colour comes before differing from its neighbour. A -1
    // removes nothing.
    for (const int one : avoided)
        if (candidates.size() > 1) std::erase(candidates, one);
    return Random(candidates);
}

}
