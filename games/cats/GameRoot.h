// A visit to the cats: one level after another, until the child goes back.
#pragma once
#include "engine/scene/Object.h"
#include "games/cats/Progress.h"
#include "games/shared/visit/Visit.h"
#include "kit/GameProgress.h"

namespace shared {
class Report;
class SceneSwap;
}

namespace cats {

class CatsAudioView;
class CatsLevel;

class GameRoot : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    engine::Task<> Run();
    // False when the configuration cannot be loaded; then no level is played.
    engine::Task<bool> Begin();
    engine::Task<> PlayLevels();
    // Takes a Ref of its own, because the task lives on after the call that started it.
    engine::Task<> PlayLevel(engine::Ref<CatsLevel> level);
    void SetLevel(CatsLevel& level, int index);
    void ReportStart(const CatsMinigameLevelConfig& level);
    engine::Cancellation AddDeveloperControls(CatsLevel& level);
    // Only for use after Begin: before that, progress is null and the name is still the default,
    // which would pick the place of the shapes.
    int& StoredLevel() { return progress->Data.LevelOf(config.minigameData.Name); }
    void Store(int level);

    engine::Ref<shared::SceneSwap> scenes;
    engine::Ref<shared::Report> report;
    engine::Ref<CatsAudioView> narrator;

    // Belongs to the visit, which hands it out in Begin.
    kit::GameProgress<CatsProgressData>* progress = nullptr;
    CatsMinigamesConfig config;
};

}
