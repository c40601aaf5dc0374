#include "games/animalpuzzle/Root.h"
#include "engine/scene/Settings.h"
#include "games/animalpuzzle/GameLoop.h"
#include "games/animalpuzzle/PortraitRow.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/tuning/TuningPanel.h"
#include "games/shared/visit/Visit.h"
#include "kit/Analytics.h"

using namespace engine;
using namespace shared;

namespace animalpuzzle {

namespace {

struct AnalyticProperties {
    void Describe(JsonMembers& members) { members("LaunchedFrom", LaunchedFrom); }
    std::string LaunchedFrom;
};

// From the last match until the child has seen its portrait.
constexpr float farewellSeconds = 4;

}

void Root::Settings(SettingList& list) {
    list("game", game);
}

Task<> Root::Run() {
    Visit& visit = Visit::Of(*this);
    auto& analytics = visit.Link<kit::Analytics<AnalyticProperties>>();
    co_await visit.Begin({.channels = {}});
    co_await EndOfFrame(); // the rest of the scene is there by then
    analytics.Properties.LaunchedFrom = kit::LaunchType::FromDto(&visit.Record());
    analytics.GameStart(true);
    const Task<> playing = game->Play(visit.MapLevel(), visit.Record().childAge);
    visit.ReportStarted();
    visit.TakeBackButton();
    Sounds::Of(*this).Play("music");
    if (visit.Record().dev) AddTuning();

    const Cancellation back = visit.NextBack();
    const bool finished = co_await Unless(back, playing);
    if (finished) {
        analytics.GameFinished("Finished");
        co_await Unless(back, Seconds(farewellSeconds));
    }
    game->Stop();
    if (visit.MapLevel()) visit.LeaveToMap(finished);
    else visit.Leave();
}

void Root::AddTuning() {
    TuningPanel& panel = TuningPanel::AddTo(*object);
    panel.Add("Portraits", game->portraits->PORTRAITS_AMOUNT, 1, 10);
    panel.OnApply([this] { game->Restart(); });
}

}
