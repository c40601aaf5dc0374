#include "games/music/Root.h"
#include "games/music/GameLoop.h"
#include "games/music/MusicAnalytics.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace music {

Task<> Root::Run() {
    Visit& visit = Visit::Of(*this);
    analytics = &visit.Link<MusicAnalytics>();
    co_await visit.BeginWithoutHandshake({.clock = false, .touches = false, .channels = {Channel::Voice}});

    while (true) {
        const Ref<Object> scene = GetScope().AddScene("Music_Scene");
        const Ref<GameLoop> game = scene->FindBelow<GameLoop>();
        visit.TakeBackButton();
        if (visit.Record().dev) game->AddTuning();

        const Task<> playing = StartRoutine(PlayLevels(game));
        const bool won = co_await Unless(visit.NextBack(), playing);
        StopRoutines();
        game->EndWaitingTasks();
        Voice::Of(*this).Stop();
        if (!won) analytics->Exit();
        visit.Leave(won ? WayOut::RecommendWithCatalog : WayOut::Recommend);

        co_await visit.Continued();
        scene->Destroy();
    }
}

Task<> Root::PlayLevels(Ref<GameLoop> game) {
    analytics->onSceneLoaded();
    game->monsterTapped.Subscribe(*game, [this] { analytics->onMonsterTap(); });
    for (int level = 0; level < game->LevelCount(); ++level) {
        const bool last = level + 1 == game->LevelCount();
        analytics->onLevelStart();
        co_await game->Play(level);
        if (last) analytics->GameFinished("Finished");
        co_await game->HearTheSongOut();
        if (last) break;
        co_await game->SendMonstersHome();
        analytics->onLevelComplete();
    }
    analytics->onVictory();
    co_await game->Celebrate();
}

}
