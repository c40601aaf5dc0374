/*
 * Runs one visit from its beginning to its end. Run links the saved progress, opens the visit,
 * reads the language's configuration and starts the game scene, then waits for the back button
 * while the game plays. LoadGameScene builds a course from the configuration and the progress, and
 * each level it loads comes back through OnLevelLoaded, which reports it and remembers it for the
 * next visit. The configuration has to be in place before the first scene, since both of these
 * read it.
 */
#include "games/bridges/GameRoot.h"
#include "engine/base/Log.h"
#include "engine/scene/Settings.h"
#include "games/bridges/BridgesGameManager.h"
#include "games/bridges/TestingUIController.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/RemoteSounds.h"
#include "games/shared/visit/Lasting.h"
#include "games/shared/visit/SceneSwap.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace bridges {

namespace {

// What analytics say until a visit's first level is there: that of the last visit.
struct LastReported {
    void SetIn(Report& report) const {
        // The index counts from 0, the report from 1: index 4 is reported as level 5.
        report.Set("level", index + 1);
        report.Set("stage", stage);
    }

    int index = 0, stage = 0;
};

}

void GameRoot::Settings(SettingList& list) {
    list("scenes", scenes)("testingUI", testingUI);
}

Task<> GameRoot::Run() {
    Visit& visit = Visit::Of(*this);
    progress = &visit.Link<BridgesProgress>();
    RemoteSounds& sounds = RemoteSounds::Of(*this);
    sounds.packagedVoices = "BridgesGame/voiceover/";
    sounds.packagedStandIns = true; // a block that only speaks would be guesswork without them
    co_await visit.Begin({.channels = {}});
    visit.ReportStarted();

    co_await sounds.FetchList(); // without it, the game goes on with the packaged clips
    const auto text = GetScope().resources.Text("BridgesGame/game_config_" + visit.LanguageName());
    auto read = FromJsonText<ReadingConfig>(text.value_or(""));
    // After a failure the game still goes on, with the configuration as it was constructed.
    if (read) config = std::move(*read);
    else LogError("Bridges: the configuration cannot be read: " + read.Why());

    if (visit.Record().dev) {
        testingUI->Initialize(progress->Data);
        // The data has changed already when this is raised, so it is saved first and then played
        // by a new scene.
        testingUI->progressChanged.Subscribe(*this, [this] {
            progress->Save();
            LoadGameScene();
        });
    }
    // Not awaited, so that Run can listen for the back button meanwhile.
    LoadGameScene();
    visit.TakeBackButton();
    co_await visit.BackPressed();
    Report::Of(*this).Reach("Exit");
    visit.Leave();
}

Task<> GameRoot::LoadGameScene() {
    const Ref<BridgesGameManager> manager = scenes->Load<BridgesGameManager>("Bridges_GameScene");
    scenes->Uncover();
    // Set before GameStart, so that this event has a level and a stage too; with nothing
    // remembered they are 1 and 0.
    Lasting<LastReported>("Bridges").SetIn(Report::Of(*this));
    Report::Of(*this).Reach("GameStart");
    manager->LevelLoaded.Subscribe(*this, &GameRoot::OnLevelLoaded);
    BridgesCourse course({config, ReadingFace::ShapeIds(*this), UnfitWords(GetScope().resources)}, progress->Data,
                         [this] { progress->Save(); });
    // True ends the visit from here, without the back button.
    if (co_await manager->Run(std::move(course))) Visit::Of(*this).Leave();
}

void GameRoot::OnLevelLoaded(const BridgesLevel& level) {
    // Only a Random level goes by its own index. Any other, such as an Error level, is reported as
    // the place in the course that the child has reached.
    const int index = level.type == LevelType::Random ? level.index : progress->Data.LastLevelId;
    (Lasting<LastReported>("Bridges") = {index, config.Levels[index].Stage}).SetIn(Report::Of(*this));
    Report::Of(*this).Reach("Level");
    if (testingUI->object->Active()) testingUI->Refresh(level, config.Levels[level.index].Stage);
}

}
