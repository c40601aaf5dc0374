#include "games/painting/GameManager.h"
#include "common/log/Logger.h"
#include "games/painting/Config.h"
#include "games/painting/map/MapController.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/tuning/DeveloperButtons.h"
#include "games/shared/visit/SceneSwap.h"
#include "kit/CindralBridge.h"

using namespace engine;
using namespace shared;

namespace painting {

void GameManager::Settings(SettingList& list) {
    list("scenes", scenes)("report", report)("switches", switches)("UseLocalConfig", useLocalConfig);
}

Task<> GameManager::Run() {
    Visit& visit = Visit::Of(*this);
    co_await Begin();
    visit.TakeBackButton();
    Ref<MapController> map = LoadMap();
    visit.ReportStarted();
    Voice::Of(*this).Say(FirstLaunch("Vellicor") ? "game_start_first" : "game_start");
    report->Reach("Map");
    while (true) {
        co_await scenes->Uncover();
        const std::optional<int> slot = co_await Unless(visit.NextBack(), map->Choose());
        if (!slot) co_return visit.Leave();
        co_await map->PlayClick(*slot);
        co_await scenes->Cover();

        const bool completed = co_await PaintPicture(images[*slot]);
        if (completed) kit::GameProtocol::OnProgressChanged(int(progress->Data.CompletedLevels->size()));
        co_await scenes->Cover();
        map = LoadMap();
        report->Reach(completed ? "Map" : "BackOnMap");
    }
}

Task<> GameManager::Begin() {
    Visit& visit = Visit::Of(*this);
    if (switches.UseMockInitializeProtocol) {
        object->Get<kit::CindralBridge>().SwallowMessages();
        switches.IsLocalProgress = true;
    }
    co_await switches.Begin(visit);
    progress = &visit.Link<kit::GameProgress<Progress>>(switches.ProgressClient());
    co_await visit.LoadLate(*progress);
    progress->Data.Mend();
    if (switches.IsLocalProgress) progress->Data.Migrate();

    const kit::InitializeDto& record = visit.Record();
    const Config config = co_await (useLocalConfig ? Ready(Config::Packaged(*this)) : Config::Download(*this, record.configUrl));
    common::Logger::Log("Vellicor", "Config loaded");
    session.threshold = config.ValidationThresholdFull(record.childAge);
    colours = CompletedImages(record.childId);
    images = LoadRecord<ImagesDatabase>(GetScope(), "ImagesDatabase").value().ImagesInfo;
    Sounds::Of(*this).Play("music");
}

Ref<MapController> GameManager::LoadMap() {
    const Ref<MapController> map = scenes->Load<MapController>("Map");
    map->CreateSlots(images);
    map->UpdateSlots(progress->Data, colours);
    map->MoveTo(progress->Data.LastPlayedLevel.value_or(""));
    if (Visit::Of(*this).Record().dev) AddDeveloperButtons(*map);
    return map;
}

void GameManager::AddDeveloperButtons(MapController& map) {
    DeveloperButtons& buttons = DeveloperButtons::AddTo(*map.object);
    buttons.unlockNext.Subscribe(map, [this, &map] {
        const auto next =
            std::ranges::find_if(images, [this](const std::string& name) { return !progress->Data.IsCompleted(name); });
        if (next == images.end()) return;
        progress->Data.LastPlayedLevel = *next;
        CompleteAndSave(*next);
        map.UpdateSlots(progress->Data, colours);
        map.MoveTo(*next);
    });
    buttons.resetProgress.Subscribe(map, [this, &map] {
        progress->ResetData();
        progress->Data.Mend();
        progress->Save();
        for (const Ref<ImageObject>& copy : map.Copies()) colours.Clear(*copy);
        map.UpdateSlots(progress->Data, colours);
        map.MoveTo(images.front());
    });
}

Task<bool> GameManager::PaintPicture(std::string name) {
    progress->Data.LastPlayedLevel = name;
    progress->Save();
    const Ref<GameLoop> loop = scenes->Load<GameLoop>("Game");
    scenes->Uncover();

    const Cancellation back = Visit::Of(*this).NextBack();
    std::optional<Ending> ending;
    while (ending != Ending::Complete) {
        session.tutorial = !progress->Data.AnyLevelCompleted;
        if (!co_await Unless(back, loop->Paint(name, session))) break;
        colours.Store(loop->Image()); // with the win, for the child may leave during its show
        CompleteAndSave(name);
        if (!(ending = co_await Unless(back, loop->Finish()))) break;
        if (ending != Ending::Restart) continue;
        report->Reach("Restart");
        if (!co_await Unless(back, loop->Restart())) break;
    }
    loop->Stop();
    co_return ending == Ending::Complete;
}

void GameManager::CompleteAndSave(const std::string& name) {
    if (switches.UseTestLevel) return;
    progress->Data.Complete(name);
    progress->Save();
}

}
