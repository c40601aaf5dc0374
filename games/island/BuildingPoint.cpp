#include "games/island/BuildingPoint.h"
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"
#include "games/island/Building.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace island {

void BuildingPoint::Settings(SettingList& list) {
    list("maxBuildCounter", maxBuildCounter)("markerAt", markerAt)("particles", particles)("celebration", celebration);
}

Template<Building> BuildingPoint::TemplateOf(Style of) const {
    return GetScope().LoadTemplate<Building>("IslandGame/Buildings/" + object->name + "-" + of.ToString());
}

void BuildingPoint::CreateBuilding(Style wanted) {
    style = TemplateOf(wanted) ? wanted : Style{};
    if (building) building->object->Destroy();
    building = object->Add(TemplateOf(style), Vector{});
    building->tapped.Subscribe(*this, [this, isRuin = style.stage == 0] { tapped.Raise(*building, isRuin); });
}

Task<Ref<Building>> BuildingPoint::Build() {
    co_await Seconds(1);
    Sounds::Of(*this).Play("island_construct1");
    object->Add(particles);
    building->object->Shake({0.1f, 0.03f}, 2);
    co_await Seconds(2);
    CreateBuilding(style);
    Object& risen = *building->object;
    risen.ScaleTo(std::exchange(risen.scale, risen.scale * Vector{0.8f, 0.2f}), 0.9f, Ease::OutElastic);
    object->Add(celebration, Vector{0, 1.5f});
    Sounds::Of(*this).Play("cheer");
    co_return building;
}

}
