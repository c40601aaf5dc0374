#include "games/tractor/GameRoot.h"
#include "games/shared/visit/Visit.h"
#include "games/tractor/GameLoop.h"

using namespace engine;
using namespace shared;

namespace tractor {

Task<> GameRoot::Run() {
    Visit& visit = Visit::Of(*this);
    auto& analytics = visit.Link<TractorAnalytics>();
    auto& progress = visit.Link<TractorProgress>();
    const Pausing soundPlaysOn{.channels = {}};
    co_await visit.Begin(soundPlaysOn);
    progress.Data.LastLevelId = std::max(0, progress.Data.LastLevelId);
    GetScope().multiTouch = false;
    visit.TakeBackButton();

    const Ref<GameLoop> loop = GetScope().AddScene("TractorGame")->FindBelow<GameLoop>();
    loop->Play(progress, analytics);
    co_await visit.BackPressed();
    loop->Halt();
    analytics.Exit();
    visit.Leave();
}

}
