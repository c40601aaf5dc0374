// A place on the island, named as its object is. Its buildings are the templates "IslandGame/Buildings/NAME-STAGE-VARIANT".
#pragma once
#include "engine/scene/Object.h"
#include "games/island/Rules.h"

namespace island {

class Building;

class BuildingPoint : public engine::Component {
public:
    engine::Event<Building&, bool /*isRuin*/> tapped;

    void Settings(engine::SettingList& list) override;

    // At once. One that this version of the game does not have is a ruin.
    void CreateBuilding(Style wanted);
    // It counts from here on; Build then replaces what stands, in a cloud of dust.
    void Choose(Style chosen) { style = chosen; }
    engine::Task<engine::Ref<Building>> Build();

    Style GetStyle() const { return style; }
    int MaxStages() const { return maxBuildCounter; }
    engine::Vector MarkerPlace() const { return object->ToWorld(markerAt); }
    engine::Template<Building> TemplateOf(Style of) const;

private:
    int maxBuildCounter = 3; // its stages, the ruin included
    engine::Vector markerAt;
    engine::Template<> particles, celebration;

    Style style;
    engine::Ref<Building> building;
};

}
