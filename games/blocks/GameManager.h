// A visit. From the catalog: the story, then the map and its levels. From one of the app's maps: the one level that it names.
#pragma once
#include "games/blocks/Database.h"
#include "games/blocks/rules/Config.h"
#include "games/blocks/rules/UserProgress.h"
#include "games/shared/visit/Visit.h"
#include "kit/GameProgress.h"

namespace common {
class Iris;
}

namespace blocks {

class DeveloperPanel;
class GameCycleController;
class Hero;
class IntroLoop;
class MapController;

class GameManager : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    engine::Task<> Run();
    engine::Task<> PlayForMap(int number);
    // Both say no if the child pressed back.
    engine::Task<bool> PlayIntro();
    engine::Task<bool> PlayLevel(int index);
    engine::Task<> PlayFromCatalog();
    engine::Task<std::optional<int>> ChooseOnMap(bool byBackButton);

    void BeginPlaying();
    void EnterMap(bool animate);
    void StartGame(int index, engine::Template<Hero> hero);
    void CompleteAndSave(int index);
    void SetDifficulty(const std::string& name);
    void UpdateDifficulty(const std::string& name);
    void AddDeveloperPanel();
    bool Speaks() const;
    UserProgressDifficultyData& Record() { return progress->Data.progressByDifficulty[difficulty]; }

    engine::Template<IntroLoop> introTemplate;
    engine::Template<MapController> mapTemplate;
    engine::Template<GameCycleController> levelTemplate;
    engine::Template<Hero> defaultHero;
    engine::Ref<common::Iris> iris;

    kit::GameProgress<UserProgressData>* progress = nullptr; // the visit's
    bool branded = false;
    std::string difficulty;
    Config config;
    Database database;
    engine::Ref<MapController> map;
    engine::Ref<GameCycleController> level;
    engine::Ref<DeveloperPanel> developer;
};

}
