#include "games/mirror/AppManager.h"
#include "games/mirror/ContentManager.h"
#include "games/mirror/level/MainGameManager.h"
#include "games/mirror/map/MapController.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/tuning/DeveloperButtons.h"
#include "games/shared/visit/SceneSwap.h"
#include "games/shared/visit/Visit.h"
#include "kit/WebDownloader.h"

using namespace engine;
using namespace shared;

namespace mirror {

void AppManager::Settings(SettingList& list) {
    list("contentManager", contentManager)("scenes", scenes)("report", report);
}

Task<> AppManager::Run() {
    Visit& visit = Visit::Of(*this);
    co_await Init();
    while (true) {
        const Ref<MapController> map = ShowMap();
        const std::optional<LevelPointCfg> point = co_await Unless(visit.NextBack(), map->Choose());
        if (!point) break;
        const bool isLastLevel = map->IsLastLevel(point->LevelIndex);
        if (co_await PlayLevel(*point) && isLastLevel) break;
    }
    visit.Leave();
}

Task<> AppManager::Init() {
    Visit& visit = Visit::Of(*this);
    progress = &visit.Link<kit::GameProgress<PlayerProgressData>>(std::make_shared<kit::MigrationProgressClient>("u2g10-mirror"));
    contentManager->LoadLocalConfig(visit.Link<kit::WebDownloader>());
    co_await visit.Begin({.channels = {Channel::FX, Channel::Music, Channel::Ambient}});
    report->Reach("Begun");
    visit.TakeBackButton();

    Sounds::Of(*this).Play("music");
    Sounds::Of(*this).Play("ambient");
    visit.ReportStarted();
    const bool firstRun = ++progress->Data.RunCount == 1;
    Voice::Of(*this).Say(firstRun ? "first_run_tutorial_intro" : "start_game");
    if (firstRun) progress->Save();
}

Ref<MapController> AppManager::ShowMap() {
    const Ref<MapController> map = scenes->Load<MapController>("Mirror_MapScene");
    report->Reach("Map");
    map->Startup(*contentManager);
    map->Show(progress->Data.CurrentLevelIndex);
    Visit::Of(*this).BackButton()->SetActive(true);
    if (Visit::Of(*this).Record().dev)
        DeveloperButtons::AddUnlockOnlyTo(*map->object).Subscribe(*map, [this, map] {
            UpdateProgress(progress->Data.CurrentLevelIndex);
            map->Show(progress->Data.CurrentLevelIndex);
        });
    return map;
}

Task<bool> AppManager::PlayLevel(LevelPointCfg point) {
    Visit& visit = Visit::Of(*this);
    const Ref<MainGameManager> level = scenes->Load<MainGameManager>("Mirror_GameScene");
    report->Set("level", point.LevelIndex);
    report->Reach("LevelLoaded");

    const Cancellation back = visit.NextBack();
    const std::optional<LocationContent> content =
        (co_await Unless(back, contentManager->GetContent(point.ImageIndex))).value_or(std::nullopt);
    if (content) co_await Unless(back, level->Play(point, contentManager->GetLevelByIndex(point.LevelIndex), *content));
    if (back.Cancelled()) {
        Voice::Of(*this).Stop();
        report->Reach("Left");
        co_return false;
    }
    if (!content) {
        kit::GameProtocol::ShowConnectionErrorPopup();
        co_return true;
    }

    UpdateProgress(point.LevelIndex);
    report->Reach("Won");
    visit.BackButton()->SetActive(false);
    co_await level->Celebrate();
    co_return true;
}

void AppManager::UpdateProgress(int levelIndex) {
    progress->Data.UpdateProgress(levelIndex);
    progress->Save();
}

}
