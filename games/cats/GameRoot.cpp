/*
 * Runs a visit as an endless row of levels beside a wait for the back button. Begin prepares the
 * sounds, the progress and the configuration, and only when it succeeds are levels played. Which
 * level comes next is not handed on but read from the saved progress at each turn of the loop;
 * winning a level, running past the last one and the developer's buttons all change it through
 * Store.
 */
#include "games/cats/GameRoot.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "engine/text/Text.h"
#include "games/cats/level/CatsLevel.h"
#include "games/cats/sound/CatsAudioView.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/RemoteSounds.h"
#include "games/shared/tuning/DeveloperButtons.h"
#include "games/shared/visit/SceneSwap.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace cats {

void GameRoot::Settings(SettingList& list) {
    list("scenes", scenes)("report", report)("narrator", narrator);
}

Task<> GameRoot::Run() {
    Visit& visit = Visit::Of(*this);
    if (co_await Begin()) {
        // Not awaited: the levels go on while this task waits for the back button.
        PlayLevels();
        visit.ReportStarted();
        visit.TakeBackButton();
        co_await visit.BackPressed();
        // The loop of levels never ends by itself, so it is stopped here, before the exit is
        // reported.
        EndWaitingTasks();
        report->Reach("Exit");
    }
    // Reached as well when Begin has failed, so that the child is not left without a game.
    visit.Leave(WayOut::Recommend);
}

Task<bool> GameRoot::Begin() {
    Visit& visit = Visit::Of(*this);
    RemoteSounds& sounds = RemoteSounds::Of(*this);
    sounds.packagedVoices = "CatsMinigames/Audio/voiceover/";
    sounds.packagedStandIns = true; // or nobody would know what the cats want
    sounds.popupForEachClip = true;
    progress = &visit.Link<kit::GameProgress<CatsProgressData>>();
    const Pausing background{.channels = {Channel::Music, Channel::Ambient}};
    co_await visit.Begin(background);
    visit.pauseChanged.Subscribe(*this, [this](bool paused) {
        if (paused) StopEffect(*this);
    });

    Result<CatsMinigamesConfig> loaded = LoadConfig(GetScope().resources, visit.Record(), visit.LanguageName());
    if (!loaded) {
        LogError(loaded.Why());
        co_return false;
    }
    config = std::move(*loaded);
    report->Set("gameName", NameOf(config.minigameData.Name));
    report->Reach("Config");
    co_await sounds.FetchList(); // without it, the game goes on with the packaged clips
    // True only for a child at the first level. The saved place is looked up by the variant's
    // name, so the configuration must be there by now.
    narrator->Startup(StoredLevel() == 0);
    co_return true;
}

Task<> GameRoot::PlayLevels() {
    while (true) {
        const Ref<CatsLevel> level = scenes->Load<CatsLevel>("CatsGameScene");
        // Has to come before PlayLevel, which takes the stored number as an index without checking
        // it.
        SetLevel(*level, StoredLevel());
        StopEffect(*this);
        scenes->Uncover();
        // For anyone but a developer this is a cancellation that nobody triggers, so only the end
        // of the level ends the wait below.
        const Cancellation developer = Visit::Of(*this).Record().dev ? AddDeveloperControls(*level) : Cancellation();
        const Task<> playing = PlayLevel(level);
        co_await Unless(developer, playing);
        // When a button ended the wait, the level is still being played and must stop before its
        // scene is replaced.
        playing.Stop();
        StopEffect(*this);
        co_await scenes->Cover();
    }
}

Task<> GameRoot::PlayLevel(Ref<CatsLevel> level) {
    const int index = StoredLevel();
    ReportStart(config.minigameData.levels[index]);
    const int seriesOfMistakes = co_await level->Play(config, index, *narrator);
    // The shift depends on the child's mistakes, so it need not be one level.
    Store(index + ProgressShift(config.minigameData, index, seriesOfMistakes));
    report->Reach("GameEnd"); // now, for the child may leave during the show
    co_await level->Celebrate();
    narrator->PlayWinPhrases();
}

// Beyond the last level they come by chance, from the middle on. A developer is shown which level it is.
void GameRoot::SetLevel(CatsLevel& level, int index) {
    const MinigameData& game = config.minigameData;
    // With 18 levels and a MinLevel of 10, a stored 18 becomes a number from 10 to 17. It is
    // saved, so a child who leaves now finds the same level again.
    if (index >= std::ssize(game.levels)) Store(index = RandomInteger(game.MinLevel, int(game.levels.size())));
    if (Visit::Of(*this).Record().dev) level.object->At("LevelText")->Get<Text>().text = ToText(game.levels[index].levelIndex);
}

void GameRoot::ReportStart(const CatsMinigameLevelConfig& level) {
    report->Set("level", level.levelIndex == 0 ? "Tutorial" : ToText(level.levelIndex));
    report->Set("stage", level.stage);
    // Begins anew with each level, or the count of the last one would be reported again.
    report->Set("omissions", 0);
    report->Reach("GameStart");
}

// Either button ends the level.
Cancellation GameRoot::AddDeveloperControls(CatsLevel& level) {
    // The copy in goTo and the one returned share their state, so a press reaches the wait in
    // PlayLevels.
    const Cancellation pressed;
    const auto goTo = [this, pressed](int index) {
        // Stored before the cancellation, because the next turn of the loop plays what is stored.
        Store(index);
        pressed.Cancel();
    };
    DeveloperButtons& buttons = DeveloperButtons::AddTo(*level.object);
    buttons.resetProgress.Subscribe(*this, [goTo] { goTo(0); });
    // This may go past the last level; SetLevel then picks another.
    buttons.unlockNext.Subscribe(*this, [this, goTo] { goTo(StoredLevel() + 1); });
    return pressed;
}

void GameRoot::Store(int level) {
    StoredLevel() = level;
    progress->Save();
}

}
