// A visit to the island. It has no end but the back button.
#pragma once
#include "engine/scene/Object.h"
#include "games/island/Rules.h"
#include "games/shared/visit/Visit.h"
#include "kit/GameProgress.h"

namespace island {

class BuildingManager;

class Root : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }
    void Update() override;

private:
    engine::Task<> Run();
    void LoadIsland();
    // For developers.
    void GoToNextDay();
    void ResetSave();
    void SaveAsOfYesterday();

    engine::Ref<engine::Object> developerButtons;
    engine::Ref<BuildingManager> buildingManager;
    kit::GameProgress<IslandProgressData>* progress = nullptr; // the visit's, which outlasts this
};

}
