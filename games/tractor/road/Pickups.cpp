/*
 * Defines what each item does when the tractor's touch begins or ends. Fruit and magnets are moved
 * onto the tractor, jump to their place there, take effect on landing and then destroy themselves.
 * Dandelions count at once and stay on the road, while puddles act on both entering and leaving.
 */
#include "games/tractor/road/Pickups.h"
#include "engine/figures/Figure.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"
#include "games/tractor/road/DepthSorter.h"
#include "games/tractor/vehicle/TractorController.h"

using namespace engine;
using shared::Sounds;

namespace tractor {

// It leaves its lane, and goes with the tractor from now on.
static void TakeAboard(RoadItem& item, Object& carrier) {
    // A disabled item ignores Feel, so it can be neither entered again nor left during its flight.
    item.SetEnabled(false);
    item.object->At("Shadow")->Destroy();
    // The sorter would otherwise overwrite the fixed order below in its next LateUpdate.
    item.object->Get<DepthSorter>().SetEnabled(false);
    item.object->Get<Group>().order = 600;
    item.object->SetParent(carrier);
}

Task<> FoodPickup::FlyTo(Ref<TractorController> tractor) {
    TakeAboard(*this, *tractor->feedPoint);
    Sounds::Of(*this).Play("fruit");
    // The item is now a child of the feed point, so the jump to zero ends there even while the
    // tractor drives on.
    co_await object->JumpTo({}, 2.2f, 0.5f);
    tractor->EatFood();
    object->Destroy();
}

void MagnetPickup::Settings(SettingList& list) {
    RoadItem::Settings(list);
    list("magnetTime", magnetTime);
}

Task<> MagnetPickup::JumpOn(Ref<TractorController> tractor) {
    TakeAboard(*this, *tractor->magnetPoint);
    object->PunchRotation(25, 1);
    co_await object->JumpTo({}, 1, 1);
    tractor->ApplyMagnet(magnetTime);
    object->Destroy();
}

void DandelionPickup::Entered(TractorController& tractor) {
    // Disabling comes first, so that one flower is counted once.
    SetEnabled(false);
    ++tractor.collected.flowers;
    Sounds::Of(*this).Play("flower");
    object->Get<DepthSorter>().onTop = true;
    object->FindBelow<ParticleSystem>()->Emit(14);
    object->Get<Figure>().PlayThenLoop("Out", "Off");
}

void Puddle::Settings(SettingList& list) {
    RoadItem::Settings(list);
    list("enterSpeed", enterSpeed);
}

void Puddle::Entered(TractorController& tractor) {
    tractor.EnterPuddle(enterSpeed);
}

void Puddle::Exited(TractorController& tractor) {
    tractor.ExitPuddle();
}

}
