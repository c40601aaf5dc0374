/*
 * Turns a touch test made every frame into single Entered and Exited calls for the derived items.
 */
#include "games/tractor/road/RoadItem.h"
#include "engine/scene/Settings.h"
#include "games/tractor/vehicle/TractorController.h"

using namespace engine;

namespace tractor {

void RoadItem::Settings(SettingList& list) {
    list("area", area)("magnetic", magnetic);
}

void RoadItem::Feel(TractorController& tractor) {
    if (!IsEnabled()) return;
    const bool now = area.Contains(object->ToLocal(tractor.Front())) || (magnetic && tractor.Attracts(object->WorldPosition()));
    // The new state is stored and the old one compared, so nothing happens while the touch merely
    // lasts.
    if (std::exchange(touched, now) == now) return;
    if (now) Entered(tractor);
    else Exited(tractor);
}

}
