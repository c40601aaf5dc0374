/*
 * Turns the course of one game into analytics, raised on two static events for others to send on.
 * The game's own steps are reported by calls from outside, the win screen's by subscriptions made
 * in the constructor, each of which ends at its first firing. The win screen's event also sets
 * victoryShown, which decides whether a back press is reported for the game or for the win screen.
 */
#include "app/hosting/minigames/MiniGameAnalyticHandler.h"
#include "app/ui/win/CongratulateMessage.h"
#include "app/ui/win/ContentCommonUI.h"
#include "engine/base/Strings.h"
#include "kit/minigame/MiniGameBase.h"

using namespace engine;

namespace app {

MiniGameAnalyticHandler::MiniGameAnalyticHandler(Ref<kit::MiniGameBase> game, MiniGameType type) : game(game), type(type) {
    ContentCommonUI::OnCongratulateScreenShow.Subscribe(*this, [this](bool shown) {
        ContentCommonUI::OnCongratulateScreenShow.Unsubscribe(*this);
        victoryShown = shown;
        RaiseVictoryEvent(shown ? "Start" : "Stop");
    });
    ReportOnce(CongratulateMessageSpine::CoinButtonShown, "NextPlayStart");
    ReportOnce(CongratulateMessageBase::CoinsButtonClicked, "NextPlayTap");
}

void MiniGameAnalyticHandler::ReportOnce(Event<>& event, const char* action) {
    // The event is captured by reference and the action as a bare pointer, so both must outlive
    // the handler: callers pass static events and string literals.
    event.Subscribe(*this, [this, &event, action] {
        event.Unsubscribe(*this);
        RaiseVictoryEvent(action);
    });
}

void MiniGameAnalyticHandler::RaiseContentGameEvent(const char* action) const {
    using enum MiniGameType;
    common::EventParameters parameters{{"Action", action}, {"GameName", NameOf(type)}};
    const auto* progress = dynamic_cast<const kit::IMiniGameProgressAnalytic*>(game.Get());
    if (progress && (type == Cats || type == Read || type == Math || type == Syntax)) {
        const int level = progress->GetAnalyticsLevelId();
        // A negative level is sent as "g": Syntax at level 3 gives Stage "3", Cats at level -1
        // gives Level "g".
        parameters.emplace_back(type == Syntax ? "Stage" : "Level", level < 0 ? "g" : ToText(level));
    }
    SendContentGameAction.Raise("Content-Game", parameters);
}

void MiniGameAnalyticHandler::RaiseVictoryEvent(const char* action) const {
    SendVictoryEvent.Raise("Victory", {{"Action", action}, {"GameName", NameOf(type)}});
}

}
