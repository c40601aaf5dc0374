#include "games/tractor/GameLoop.h"
#include "common/widgets/Iris.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Voice.h"
#include "games/tractor/MusicController.h"
#include "games/tractor/road/CameraController.h"
#include "games/tractor/road/LevelGenerator.h"
#include "games/tractor/road/ProgressBar.h"
#include "games/tractor/road/RunnerTutorial.h"
#include "games/tractor/stations/Station.h"

using namespace engine;
using shared::Voice;

namespace tractor {

void GameLoop::Settings(SettingList& list) {
    list("camera", camera)("levelGenerator", levelGenerator)("tractor", tractor)("transition", transition);
    list("progressBar", progressBar)("music", music);
}

Task<> GameLoop::Play(TractorProgress& kept, TractorAnalytics& reported) {
    progress = &kept;
    analytics = &reported;
    analytics->SendStart();
    music->Play();
    SpawnLevel();
    co_await transition->Open();
    Voice::Of(*this).Say("start");
    tractor->StartRun();
}

void GameLoop::Halt() {
    EndWaitingTasks();
    SetEnabled(false);
    for (const Ref<Station>& station : levelGenerator->object->FindAllBelow<Station>()) station->EndWaitingTasks();
}

void GameLoop::Update() {
    for (const Ref<RoadItem>& item : levelGenerator->Items())
        if (item) item->Feel(*tractor);
}

void GameLoop::SpawnLevel() {
    TractorProgressData& data = progress->Data;
    for (const Ref<Object>& tile : levelGenerator->SpawnLevel(LevelConfig::Load(GetScope().resources, data.LastLevelId))) {
        if (const Ref<Station> station = tile->FindBelow<Station>()) Connect(*station);
        if (const Ref<RunnerTutorial> zone = tile->FindBelow<RunnerTutorial>()) {
            zone->teaches = data.Tutorials["Runner"];
            zone->began.Subscribe(*progressBar, &ProgressBar::Hide);
        }
    }
    progressBar->Initialize(levelGenerator->LevelStart(), levelGenerator->LevelEnd());
    analytics->SendGameStart();
}

void GameLoop::Connect(Station& station) {
    using Data = const MiniGameAnalyticsData&;
    station.Initialize(progress->Data);
    station.reached.Subscribe(*this, [this, &station] { StopAt(station); });
    station.completed.Subscribe(*this, &GameLoop::OnMiniGameCompleted);
    station.levelFinished.Subscribe(*this, &GameLoop::OnGameFinished);
    station.started.Subscribe(*this, [this](Data data) { analytics->SendMiniGameStart(data); });
    station.achieved.Subscribe(*this, [this](Data data) { analytics->SendMiniGameAchieved(data); });
    station.exited.Subscribe(*this, [this](Data data) { analytics->SendMiniGameEnd(data); });
}

Task<> GameLoop::StopAt(Station& station) {
    progressBar->Hide();
    co_await station.Play();
    camera->ContinueFollow();
    tractor->StartRun();
    if (!music->chain.IsLooped()) music->chain.EnterLoop({"color_" + tractor->ColorId(), "animal_" + tractor->AnimalId()});
    Voice::Of(*this).Say("next");
    progressBar->Show();
}

void GameLoop::OnMiniGameCompleted(const std::string& id) {
    Voice::Of(*this).Say(progress->Data.Tutorials["Farm"] ? "hw_next_tutor_3" : "stationDone");
    progress->Data.Tutorials[id] = false;
    progress->Save();
}

void GameLoop::OnGameFinished() {
    Voice::Of(*this).Say("levelDone");
    analytics->SendLevelWon(std::exchange(tractor->collected, {}));
    progress->Data.StartTutorial = false;
    ++progress->Data.LastLevelId;
    progress->Save();
    music->chain.FinishLoop();
    SpawnLevel();
}

}
