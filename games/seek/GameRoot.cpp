/*
 * Runs a visit as one coroutine: set up, then go back and forth between the book and a level until
 * the child goes back from the book. A scene is loaded and its task started before Uncover, so it
 * is already set up when it comes into sight, and Run covers the screen again before the next
 * load. Progress moves on when the level signals completion, not when its task ends.
 */
#include "games/seek/GameRoot.h"
#include "engine/scene/Settings.h"
#include "games/seek/Brand.h"
#include "games/seek/Sound.h"
#include "games/seek/level/LevelController.h"
#include "games/seek/map/BookController.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/visit/SceneSwap.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace seek {

void GameRoot::Settings(SettingList& list) {
    list("scenes", scenes);
}

Task<> GameRoot::Run() {
    co_await Begin();
    while (true) {
        const std::optional<int> level = co_await ChooseLevel();
        if (!level) break;
        co_await Cover();
        co_await PlayLevel(*level);
        analytics->ExitButtonTap();
        co_await Cover();
    }
    analytics->Exit();
    Visit::Of(*this).Leave(WayOut::Recommend);
}

Task<> GameRoot::Begin() {
    Visit& visit = Visit::Of(*this);
    const Brand& brand = Brand::Of(*this);
    levels = LoadRecord<std::vector<LevelData>>(GetScope(), "LevelCatalog").value();
    map = *FromJsonText<MapConfig>(GetScope().resources.Text(brand.mapConfig).value());
    analytics = &visit.Link<KovinksAnalytics>();
    progress = &visit.Link<kit::GameProgress<PlayerProgressData>>();
    const Pausing onlyTheMusic{.channels = {Channel::Music}};
    co_await visit.Begin(onlyTheMusic);

    GetScope().Get<VoiceLanguage>().Locale = visit.Language();
    // A saved index below zero, such as -3, becomes 0. Once the last level is won the index equals
    // levels.size(), so it is then no valid index into levels.
    progress->Data.CurrentLevelIndex = std::max(progress->Data.CurrentLevelIndex, 0);
    visit.TakeBackButton();
    visit.ReportStarted();
    analytics->Initialize(brand);
    Sounds::Of(*this).folder = "Kovinks/SFX/";
    Sounds::Of(*this).Play("music");
}

Task<std::optional<int>> GameRoot::ChooseLevel() {
    const Ref<BookController> book = scenes->Load<BookController>(Brand::Of(*this).mapScene);
    analytics->MetaScreenLoaded();
    // The exchange tells one book of a first win and clears the flag, so the book after it is not
    // told again.
    const Task<int> choice = book->Choose({.config = map,
                                           .currentLevel = progress->Data.CurrentLevelIndex,
                                           .levelCount = int(levels.size()),
                                           .progressUpdated = std::exchange(lastLevelCompleted, false)});
    co_await scenes->Uncover();
    // Empty if the back button comes before the choice; Run then ends the visit.
    const std::optional<int> chosen = co_await Unless(Visit::Of(*this).NextBack(), choice);
    book->Close();
    co_return chosen;
}

Task<> GameRoot::PlayLevel(int index) {
    const Ref<LevelController> level = scenes->Load<LevelController>(Brand::Of(*this).gameScene);
    level->completed.Subscribe(*this, [this, index] { OnLevelCompleted(index); });
    // The third argument tells whether the level was won before: with 3 saved, levels 0 to 2 give
    // true and level 3 gives false.
    const Task<> played = level->Play(levels[index], index, index < progress->Data.CurrentLevelIndex, *analytics);
    co_await scenes->Uncover();
    const bool won = co_await Unless(Visit::Of(*this).NextBack(), played);
    if (won) analytics->OnVictory();
    level->Stop();
}

void GameRoot::OnLevelCompleted(int index) {
    // Replaying an earlier level changes nothing: with 3 saved, winning level 1 leaves 3. Saving
    // at this signal keeps the win even if the child goes back before the level's task has ended.
    if (index != progress->Data.CurrentLevelIndex) return;
    lastLevelCompleted = true;
    ++progress->Data.CurrentLevelIndex;
    progress->Save();
}

Task<> GameRoot::Cover() {
    co_await scenes->Cover();
    Voice::Of(*this).Stop();
}

}
