// The visit: from the catalog, the map and its levels in turn; from the game map, one level.
#pragma once
#include "games/mosaic/Database.h"
#include "games/mosaic/UserProgress.h"
#include "games/shared/visit/TestSwitches.h"
#include "games/shared/visit/Visit.h"

namespace shared {
class Report;
class SceneSwap;
}

namespace mosaic {

class MapController;

class GameManager : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    enum class MapOpenedFrom { FirstLaunch, LevelFinished, BackButton };

    engine::Task<> Run();
    engine::Task<> Begin();
    engine::Ref<MapController> OpenMap(MapOpenedFrom from);
    void AddDeveloperButtons(MapController& map);
    // Says whether the right photo was chosen, and whether its celebration was seen to the end.
    struct Outcome {
        bool won = false, celebrated = false;
    };
    engine::Task<Outcome> PlayLevel(std::string name);
    void CompleteAndSave(const std::string& name, int stars);

    engine::Ref<shared::SceneSwap> scenes;
    engine::Ref<shared::Report> report;
    shared::TestSwitches switches;

    Database database;
    Names figures; // those on the map
    kit::GameProgress<UserProgress>* progress = nullptr;
    std::vector<SlotState> slotsSeen; // as the child left the map; what has changed since is shown happening
};

}
