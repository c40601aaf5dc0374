#include "games/math/GameRoot.h"
#include "engine/base/Log.h"
#include "engine/scene/Settings.h"
#include "games/math/Rules.h"
#include "games/math/level/LevelController.h"
#include "games/math/map/MapController.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/visit/SceneSwap.h"
#include "games/shared/visit/Visit.h"
#include "kit/LaunchValues.h"

using namespace engine;
using namespace shared;

namespace math {

void GameRoot::Settings(SettingList& list) {
    list("scenes", scenes);
}

Task<> GameRoot::Run() {
    Visit& visit = Visit::Of(*this);
    analytics = &visit.Link<MathAnalytics>();
    progress = &visit.Link<kit::GameProgress<GameProgressData>>();
    co_await visit.Begin({.channels = {Channel::Music}});
    for (const Channel channel : {Channel::FX, Channel::Voice})
        Sounds::Of(*this).SetLevel(channel, 1); // the host sets only the music
    visit.ReportStarted();
    visit.TakeBackButton();
    Log("[math-cindral] Integration language " + visit.Record().language);
    if (const Result<> configured = Configure(); !configured) {
        LogError(configured.Why());
        co_return visit.Leave(WayOut::Exit);
    }

    Sounds::Of(*this).Play("music");
    while (!visit.Left())
        if (variant.IsMiniGame() || co_await ChoosePlanet()) co_await PlayLevel();
}

Result<> GameRoot::Configure() {
    const Visit& visit = Visit::Of(*this);
    const kit::InitializeDto& record = visit.Record();
    const Result<Variant> named = Variant::FromParams(record.webgame ? record.webgame->gameParams : Json());
    if (!named) return Failure{named.Why()};
    variant = *named;
    const Result<GameConfig> loaded = GameConfig::Load(GetScope().resources, variant);
    if (!loaded) return Failure{loaded.Why()};
    config = *loaded;
    if (record.dev)
        for (const std::string& finding : config.Validate(GetScope().resources)) LogError(finding);

    progress->Data.SetGames(int(std::size(variants)), variant.number);
    fromHub = visit.MapLevel().has_value();
    currentLevel = fromHub ? LevelForHub(*visit.MapLevel(), int(config.levels.size())) : progress->Data.Current().levelProgress;
    analytics->Properties.GameName = variant.name;
    analytics->Properties.LaunchedFrom = kit::LaunchType::FromDto(&record).ToString();
    return {};
}

Task<bool> GameRoot::ChoosePlanet() {
    const Ref<MapController> map = co_await scenes->Show<MapController>("Math_MapScene");
    MiniGameProgress& saved = progress->Data.Current();
    analytics->MapShown();
    map->CreateMap(config.levels, saved.levelProgress);
    if (saved.TakeTutorial(Tutorial::Map)) Voice::Of(*this).Say("math_tutorial_levelmap");

    const std::optional<int> chosen = co_await Unless(Visit::Of(*this).NextBack(), map->Choose());
    if (chosen) currentLevel = *chosen;
    else Leave(false);
    co_return chosen.has_value();
}

Task<> GameRoot::PlayLevel() {
    Visit& visit = Visit::Of(*this);
    const Ref<LevelController> level = co_await scenes->Show<LevelController>("Math_GameScene");
    const int index = LevelToPlay(currentLevel, int(config.levels.size()), variant);
    analytics->LevelStarted(currentLevel + 1);
    const Task<> playing = level->Play({config.levels[index], !variant.IsMiniGame(), &progress->Data.Current(), analytics});
    if (visit.Record().dev) OfferDeveloperButtons(*level, index, playing);

    const Cancellation back = visit.NextBack();
    const bool complete = co_await Unless(back, playing) || !back.Cancelled();
    const bool lost = complete && IsLost(variant, currentLevel, level->Context().errorCount, level->Context().hintCount);
    const bool wonForHub = complete && !lost && fromHub;
    if (complete) {
        if (!wonForHub) SaveEnd(lost);
        co_await Unless(back, level->Show());
        if (variant.IsMiniGame()) analytics->LevelFinished(); // in the main game, the full picture has said so
        analytics->LevelOver();
    }
    level->Stop();

    if (wonForHub || (back.Cancelled() && (fromHub || variant.IsMiniGame()))) Leave(wonForHub);
    else if (back.Cancelled()) analytics->ExitButtonTap();
}

void GameRoot::OfferDeveloperButtons(LevelController& level, int index, Task<> playing) {
    level.ShowDeveloperPanel(index);
    level.skipped.Subscribe(*this, [this, playing](int levels) {
        if (playing.Done()) return;
        currentLevel += levels;
        progress->Data.Current().levelProgress += levels;
        playing.Stop();
    });
}

void GameRoot::SaveEnd(bool lost) {
    GameProgressData& data = progress->Data;
    const int levelCount = int(config.levels.size());
    if (lost) {
        currentLevel = data.OnLevelCompletedIncorrectly(currentLevel, levelCount);
        ++data.metaScreenIterations; // so a lost level counts twice
        progress->Save();
    } else if (currentLevel < levelCount) {
        currentLevel = data.OnLevelCompleted(currentLevel);
        progress->Save();
    }
    ++data.metaScreenIterations; // rides along with the next save
}

void GameRoot::Leave(bool won) {
    Visit& visit = Visit::Of(*this);
    if (fromHub) return visit.LeaveToMap(won);
    analytics->Exit();
    visit.Leave(WayOut::Recommend);
}

}
