// The visit: the gallery and a picture, in turn.
#pragma once
#include "games/painting/CompletedImages.h"
#include "games/painting/GameLoop.h"
#include "games/painting/Progress.h"
#include "games/shared/visit/TestSwitches.h"
#include "games/shared/visit/Visit.h"

namespace shared {
class Report;
class SceneSwap;
}

namespace painting {

class MapController;

class GameManager : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    // Created starts the coroutine Run, hands it to the Visit and returns, so its end is no sign
    // that the map or the session is ready.
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

    // The tests read this once a MapController exists; before that the session may still hold its
    // default.
    float Threshold() const { return session.threshold; }

private:
    engine::Task<> Run();
    engine::Task<> Begin();
    engine::Ref<MapController> LoadMap();
    void AddDeveloperButtons(MapController& map);
    // Says whether the child left it by the complete button.
    engine::Task<bool> PaintPicture(std::string name);
    void CompleteAndSave(const std::string& name);

    engine::Ref<shared::SceneSwap> scenes;
    engine::Ref<shared::Report> report;
    shared::TestSwitches switches;
    bool useLocalConfig = false;

    std::vector<std::string> images;
    // Null at first, so code that reads the progress has to come after the step that sets it.
    kit::GameProgress<Progress>* progress = nullptr;
    CompletedImages colours;
    Session session;
};

}
