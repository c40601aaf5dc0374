#include "games/memory/Root.h"
#include "engine/scene/Settings.h"
#include "games/memory/GameLoop.h"
#include "games/memory/MemoryAnalytics.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace memory {

void Root::Settings(SettingList& list) {
    list("game", game)("tuningMenu", tuningMenu);
}

Task<> Root::Run() {
    Visit& visit = Visit::Of(*this);
    auto& analytics = visit.Link<MemoryAnalytics>();
    co_await visit.Begin(Pausing::Nothing());
    visit.ReportStarted();
    visit.TakeBackButton();
    tuningMenu->SetActive(visit.Record().dev);
    Sounds::Of(*this).Play("music");

    analytics.GameStart(true);
    const bool finished = co_await Unless(visit.NextBack(), game->Play(analytics));
    if (finished) analytics.GameFinished("Finished");
    else analytics.Exit();
    game->cleanupLevel();
    visit.Leave();
}

}
