#include "games/island/Root.h"
#include "engine/scene/Settings.h"
#include "games/island/Analytics.h"
#include "games/island/BuildingManager.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace island {

void Root::Settings(SettingList& list) {
    list("developerButtons", developerButtons);
    list.Operation("GoToNextDay", [this] { GoToNextDay(); });
    list.Operation("ResetSave", [this] { ResetSave(); });
}

Task<> Root::Run() {
    Visit& visit = Visit::Of(*this);
    progress = &visit.Link<kit::GameProgress<IslandProgressData>>();
    co_await visit.Begin(Pausing::Nothing());
    visit.TakeBackButton();
    visit.ReportStarted();
    developerButtons->SetActive(visit.Record().dev);
    Sounds::Of(*this).Play("music");
    LoadIsland();

    co_await visit.BackPressed();
    buildingManager->Stop();
    visit.Leave();
}

void Root::Update() {
    Analytics::Current().CountTime(FrameTime());
}

void Root::LoadIsland() {
    if (buildingManager) {
        buildingManager->Stop();
        buildingManager->object->Scene().Destroy();
    }
    buildingManager = GetScope().AddScene("IslandGameScene")->FindBelow<BuildingManager>();
    buildingManager->chosen.Subscribe(*this, [this](const IslandProgressData& record) {
        progress->Data = record;
        progress->Save();
    });
    buildingManager->Play(progress->Data);
}

void Root::GoToNextDay() {
    progress->Data = buildingManager->Record();
    SaveAsOfYesterday();
}

void Root::ResetSave() {
    progress->ResetData();
    SaveAsOfYesterday();
}

void Root::SaveAsOfYesterday() {
    progress->Data.lastDateDays = Today() - 1;
    progress->Save();
    LoadIsland();
}

}
