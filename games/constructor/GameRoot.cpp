#include "games/constructor/GameRoot.h"
#include "engine/base/Log.h"
#include "engine/scene/Settings.h"
#include "games/constructor/GameLoop.h"
#include "games/constructor/MapController.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/tuning/DeveloperButtons.h"
#include "games/shared/visit/SceneSwap.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace constructor {

static constexpr char oldGameId[] = "vi-reverevuzer-ozira";
static constexpr int beyondAllLevels = 40;

void GameRoot::Settings(SettingList& list) {
    list("scenes", scenes);
}

Task<> GameRoot::Run() {
    Visit& visit = Visit::Of(*this);
    analytics = &visit.Link<ConstructorAnalytics>();
    progress = &visit.Link<kit::GameProgress<ConstructorProgressData>>(std::make_shared<kit::MigrationProgressClient>(oldGameId));
    co_await visit.Begin({.channels = {Channel::Music}});
    for (const Channel channel : {Channel::FX, Channel::Voice})
        Sounds::Of(*this).SetLevel(channel, 1); // only the music follows the host
    visit.TakeBackButton();
    const ConstructorProgressData& saved = progress->Data;
    if (const int earned = std::max(saved.oldProgress, 0); saved.LastLevelId < earned) SaveLevel(earned);
    visit.ReportStarted();

    config = FromJsonText<GameConfig>(GetScope().resources.Text("Constructor/game_config").value_or("")).Or({});
    if (config.Levels.empty()) co_return GiveUp("Constructor/game_config names no levels");
    Sounds::Of(*this).Play("music");

    for (int focus = saved.LastLevelId; !visit.Left();) {
        const std::optional<int> level = co_await ChooseLevel(focus);
        if (!level) focus = saved.LastLevelId;
        else focus = co_await PlayLevel(*level) ? *level + 1 : *level;
    }
}

Task<std::optional<int>> GameRoot::ChooseLevel(int focus) {
    Visit& visit = Visit::Of(*this);
    const Ref<MapController> map = co_await scenes->Show<MapController>("ConstructorMap");
    analytics->Properties.Screen = "GameMetaScreen";
    analytics->MetaScreenLoaded();
    map->CreateMap(config.Levels, progress->Data.LastLevelId, focus);

    const Task<int> choosing = map->Choose(analytics);
    if (visit.Record().dev) {
        DeveloperButtons& buttons = DeveloperButtons::AddTo(*map->object);
        const auto goTo = [this, choosing](int level) {
            SaveLevel(level);
            choosing.Stop();
        };
        buttons.unlockNext.Subscribe(*map, [goTo] { goTo(beyondAllLevels); });
        buttons.resetProgress.Subscribe(*map, [goTo] { goTo(0); });
    }

    const Cancellation back = visit.NextBack();
    const std::optional<int> level = co_await Unless(back, choosing);
    if (back.Cancelled()) {
        analytics->ExitButtonTap();
        visit.Leave(WayOut::Recommend);
    }
    co_return level;
}

Task<bool> GameRoot::PlayLevel(int level) {
    Visit& visit = Visit::Of(*this);
    const std::string name = config.Levels[level];
    const Result<ConstuctorConfig> picture = ConstuctorConfig::Load(GetScope().resources, "Constructor/Configs/" + name);
    if (!picture) {
        GiveUp(picture.Why());
        co_return false;
    }
    const Ref<GameLoop> loop = co_await scenes->Show<GameLoop>("ConstructorGame");
    ReportStart();
    analytics->Properties.Level = name;

    const Task<> playing = loop->Play(*picture, level, analytics);
    if (visit.Record().dev) {
        DeveloperButtons& buttons = DeveloperButtons::AddTo(*loop->object);
        buttons.object->At("ResetProgress")->SetActive(false);
        buttons.unlockNext.Subscribe(*loop, [playing] { playing.Stop(); });
    }

    const Cancellation back = visit.NextBack();
    const bool lit = co_await Unless(back, playing), won = lit || !back.Cancelled();
    if (won && level == progress->Data.LastLevelId) SaveLevel(level + 1);
    if (lit) co_await Celebrate(loop, back);
    loop->Stop();
    if (back.Cancelled()) analytics->ExitButtonTap();
    if (won) analytics->Victory(); // a second time, and reports count on that
    co_return won;
}

Task<> GameRoot::Celebrate(Ref<GameLoop> loop, Cancellation back) {
    ConstructorAnalyticsParams& told = analytics->Properties;
    told.Checkpoint = 500;
    told.Status = "Finished";
    analytics->GameFinished("Finished");
    const Task<> show = loop->Celebrate();
    co_await Unless(back, Seconds(1));
    told.Checkpoint = 600;
    told.Screen = "Victory";
    ++told.GameLoopsFinished;
    analytics->Victory();
    co_await Unless(back, show);
}

void GameRoot::ReportStart() {
    ConstructorAnalyticsParams& told = analytics->Properties;
    told.Checkpoint = 100;
    told.Status = "NotFinished";
    told.Screen = "Game";
    ++told.GameLoop;
    analytics->GameStart(true);
}

void GameRoot::SaveLevel(int firstUnfinished) {
    progress->Data.LastLevelId = firstUnfinished;
    progress->Save();
}

void GameRoot::GiveUp(const std::string& why) {
    LogError(why);
    Visit::Of(*this).Leave(WayOut::Exit);
}

}
