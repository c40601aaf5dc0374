// The root: tells a visit from top to bottom, as the full game or as one of the catalog's modes.
#pragma once
#include "games/alphabet/map/MapController.h"
#include "games/shared/visit/TestSwitches.h"
#include "games/shared/visit/Visit.h"

namespace common {
class Iris;
}
namespace shared {
class Report;
class SceneSwap;
}

namespace alphabet {

class Stage;

class IntroLoop : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    struct Outcome {
        bool won = false;
        bool left = false; // by the back button, before the end of its show
    };

    engine::Task<> Run();
    engine::Task<> Begin();
    engine::Task<> RunFullGame();
    engine::Task<Outcome> PlayLetter(MapController::Choice choice);
    engine::Task<> RunLetterRow();
    engine::Task<> RunMapLevel(int number);
    engine::Task<> RunRide();
    void ChooseInCatalog(int alphabetIdx);
    engine::Task<Outcome> PlayAlone();
    engine::Task<Outcome> PlayStage(Step step);
    void CountWin(const Step& step);
    void SaveStage(SymbolProgress stage);
    void AddDeveloperButtons(MapController& map);
    void AddSkipButton(Stage& stage);
    engine::Task<> Cover(float seconds);
    void Reveal();
    GameSettings& Game() const { return GameSettings::Of(*this); }

    engine::Ref<shared::SceneSwap> scenes;
    engine::Ref<common::Iris> iris;
    engine::Ref<shared::Report> report;
    shared::TestSwitches switches;
    bool mockProgress = false; // begins with the resource "mock_progress"
    bool isRemoteLoad = false; // fetches the configuration from:
    std::string ruUrl, enUrl;

    kit::GameProgress<GameProgress>* progress = nullptr;
    bool started = false;
};

}
