/*
 * Carries a visit from its beginning to its exit. Run waits for the visit to begin, loads the
 * stages, puts an unusable stage number right and reports the start. It then plays the main scene,
 * once more for every cancelled reload, until Play ends by itself. The testers' buttons use that
 * loop: they change the progress, save it and cancel, and the newly loaded scene starts from the
 * changed progress.
 */
#include "games/tindrels/GameRoot.h"
#include "engine/base/Strings.h"
#include "games/shared/maps/QAButtons.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/visit/Visit.h"
#include "games/tindrels/NavigationController.h"
#include "kit/LaunchValues.h"
#include "kit/LocalJsonLoader.h"

using namespace engine;
using namespace shared;

namespace tindrels {

Task<> GameRoot::Run() {
    Visit& visit = Visit::Of(*this);
    progress = &visit.Link<PlayerProgress>();
    const Pausing soundPlaysOn{.channels = {}};
    co_await visit.Begin(soundPlaysOn);
    config = kit::LocalJsonLoader::LoadFromResource<GameConfig>(GetScope().resources, "Tindrels/config");
    // A stored stage of 99 in a shorter list would index past its end later on. The reset starts
    // at stage 0 and adds one to the completions.
    if (const int stage = progress->Data.CurrentStage; stage < 0 || stage >= std::ssize(config.Stages))
        progress->Data.ResetForNewGamePlus();
    ReportStart();
    visit.TakeBackButton();
    visit.ReportStarted();
    // Started before the loop, so a reload does not start the music again. Speech is stopped
    // between rounds.
    Sounds::Of(*this).Play("music");

    while (!co_await Unless(reload = {}, Play())) Voice::Of(*this).Stop();
    Report::Of(*this).Reach("Exit");
    visit.Leave();
}

void GameRoot::ReportStart() {
    Report& report = Report::Of(*this);
    if (std::exchange(progress->Data.FirstSession, false)) {
        report.Set("firstSession", true);
        progress->Save();
    }
    report.Set("launchedFrom", kit::LaunchType::FromDto(&Visit::Of(*this).Record()).ToString());
    report.Set("completions", progress->Data.GameCompletions);
    report.Reach("GameStart");
}

// The controller gets its own copy of config, which leaves this one whole for the next round.
// Initialize comes before Uncover, so the screens are set up by the time they are seen.
Task<> GameRoot::Play() {
    SceneSwap& scenes = object->Get<SceneSwap>();
    const Ref<NavigationController> navigation = scenes.Load<NavigationController>("Tindrels_MainScene");
    navigation->Initialize(*progress, config);
    scenes.Uncover();
    const kit::InitializeDto& record = Visit::Of(*this).Record();
    if (record.dev) AddQAButtons(*navigation);
    // ./play tindrels --record FILE --param level=7, where the file says "dev": true.
    if (record.dev && record.webgame && record.webgame->gameParams.Find("level"))
        co_await navigation->TryLevel(int(record.webgame->gameParams["level"].AsInteger()));
    else co_await navigation->Run();
}

void GameRoot::AddQAButtons(NavigationController& navigation) {
    QAButtons& buttons = QAButtons::AddTo(*navigation.object, [this] {
        const int index = progress->Data.CurrentStage;
        if (index >= std::ssize(config.Stages)) return std::string();
        return Format("stage: {0} ({1}/{2})", config.Stages[index].Id, index, config.Stages.size() - 1);
    });
    const auto saveAndReload = [this] {
        progress->Save();
        Cancellation(reload).Cancel();
    };
    buttons.Add("Reset", [this, saveAndReload] {
        progress->ResetData();
        saveAndReload();
    });
    buttons.Add("Next", [this, saveAndReload] {
        progress->Data.Advance(config);
        saveAndReload();
    });
    buttons.Add("Finish level", [&navigation] { navigation.FinishCurrentLevel(); });
}

}
