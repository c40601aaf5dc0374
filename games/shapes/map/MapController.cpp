#include "games/shapes/map/MapController.h"
#include "common/widgets/IdleTimer.h"
#include "engine/scene/Settings.h"
#include "games/shapes/map/MapItem.h"
#include "games/shapes/map/MapWalker.h"
#include "games/shapes/map/RoadMap.h"
#include "games/shapes/map/Scenery.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/touch/CameraPan.h"
#include "games/shared/touch/TouchGround.h"
#include "games/shared/tuning/DeveloperButtons.h"
#include "games/shared/visit/Lasting.h"

using namespace engine;
using namespace shared;

namespace shapes {

constexpr float tapReach = 3;

static Vector& LastTappedPlace() {
    struct LastTapped {
        Vector place;
    };
    return Lasting<LastTapped>().place;
}

void MapController::MapSector::Settings(SettingList& list) {
    list("maxLevelNumber", maxLevelNumber)("fogAt", fogAt)("rightCameraLimit", rightCameraLimit);
}

void MapController::Settings(SettingList& list) {
    list("sectors", sectors)("mapItemsContainer", mapItemsContainer)("fog", fog)("roads", roads);
    list("pan", pan)("hand", hand)("hints", hints)("walker", walker)("sparkles", sparkles);
}

void MapController::Display(const GameProgress& progress, std::optional<int> justBuilt) {
    OpenSector(progress);
    houses = mapItemsContainer->FindAllBelow<MapItem>();
    const Ref<MapItem> next = houses.at(NextHouse(progress, int(houses.size())) - 1);
    float cameraDelay = 0;
    for (const Ref<MapItem>& house : houses) {
        house->Display(StatusOf(house->levelNumber, sectors[sector].maxLevelNumber, progress, justBuilt));
        if (house->Status() != MapItemStatus::JustPlayed) continue;
        SendWalkers(house, next);
        LastTappedPlace() = house->object->WorldPosition(); // it may have been built without a tap
        cameraDelay = 1.5f;
    }

    pan->JumpTo(LastTappedPlace());
    CallAfter(*this, cameraDelay, [this, next] { pan->GlideTo(next->object->WorldPosition(), 1.5f); });
    if (next->Status() == MapItemStatus::Unlocked) hints->due.Subscribe(*this, [this, next] { PointAt(next); });
}

Task<> MapController::PointAt(Ref<MapItem> house) {
    if (co_await pan->BringIntoView(house->object->WorldPosition())) hand->Tap(*house->object);
}

void MapController::OpenSector(const GameProgress& progress) {
    std::vector<int> lastHouses;
    for (const MapSector& one : sectors) lastHouses.push_back(one.maxLevelNumber);
    sector = CurrentSector(lastHouses, progress);
    fog->position.x = sectors[sector].fogAt;
    pan->limits.max.x = sectors[sector].rightCameraLimit;
}

Task<> MapController::LiftFog() {
    Object& lifting = fog->Parent()->Add(Template<>{fog}, Vector{sectors[sector - 1].fogAt, 0});
    Opacity& opacity = lifting.Get<Opacity>();
    co_await Seconds(1.5); // until the camera sets off
    lifting.MoveTo(lifting.position + Vector{8, 0}, 2, Ease::InQuad);
    co_await Animate(opacity, opacity.alpha, 0, 2, Ease::Linear);
    lifting.Destroy();
}

Task<> MapController::SendWalkers(Ref<MapItem> from, Ref<MapItem> to) {
    const std::optional<Path> way = roads->Way(from->adjacentRoad->WorldPosition(), to->adjacentRoad->WorldPosition());
    if (!way) co_return;
    co_await Seconds(1);
    for (int i = 0; i < 3; ++i) {
        co_await Seconds(0.3);
        object->Add(walker).Walk(*way, to, object->FindAllBelow<MapBridge>());
    }
}

Task<> MapController::Introduce() {
    Voice::Of(*this).Say("ruzirirurevo_first_start");
    co_await Seconds(6);
    Voice::Of(*this).Say("ruzirirurevo_map_tutorial_1");
}

Task<MapChoice> MapController::Choose(bool forDeveloper) {
    if (forDeveloper) {
        DeveloperButtons& buttons = DeveloperButtons::AddTo(*object);
        buttons.unlockNext.Subscribe(*this, [this] { chosen.Complete(MapChoice{MapChoice::Unlock}); });
        buttons.resetProgress.Subscribe(*this, [this] { chosen.Complete(MapChoice{MapChoice::Reset}); });
    }
    pan->tapped.Subscribe(*this, &MapController::OnTap);
    return chosen;
}

Task<> MapController::OnTap(Vector at) {
    const Ref<MapItem> house = Nearest(houses, at, tapReach);
    if (!house || chosen.Done()) co_return;
    object->Add(sparkles, at);
    co_await Seconds(0.3);
    if (chosen.Done()) co_return;

    house->AnimateTap();
    const bool locked = house->Status() == MapItemStatus::Locked;
    Sounds::Of(*this).Play(locked ? "mapItemTapDisabled" : "mapItemTapEnabled");
    Report& report = Report::Of(*this);
    if (locked) co_return report.Reach("LockedTap");
    report.Set("level", house->levelNumber);
    report.Reach("HouseTap");
    LastTappedPlace() = house->object->WorldPosition();
    chosen.Complete(MapChoice{MapChoice::House, house->levelNumber, LastTappedPlace()});
}

}
