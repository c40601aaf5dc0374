/*
 * Picks the end of a game out of the events the hub logs and reports it as "complete-the-game"
 * through the function given at construction. Subscribe ties OnLogEvent to the hub, and OnLogEvent
 * filters, builds the new parameters and hands them over on the main thread.
 */
#include "app/analytics/DailyManager.h"
#include "app/analytics/AnalyticsManager.h"
#include "common/collections/DictUtils.h"
#include "engine/flow/Threads.h"

using namespace engine;
using namespace common;

namespace app {

DailyManager::DailyManager(AnalyticsManager& hub, Send sendEventInDaily)
    : hub(hub), send(std::make_shared<Send>(std::move(sendEventInDaily))) {}

void DailyManager::Subscribe() {
    // Calling Subscribe twice would otherwise risk reporting one game twice.
    Unsubscribe();
    subscription =
        hub.OnLogEvent.Subscribe([this](const std::string&, const EventParameters& parameters) { OnLogEvent(parameters); });
}

void DailyManager::OnLogEvent(const EventParameters& parameters) const {
    // The value "GameEnd" counts under whatever key it stands; the event's name is not looked at.
    if (std::ranges::none_of(parameters, [](const auto& one) { return one.second.AsText() == "GameEnd"; })) return;
    const auto text = [&](const char* key, const char* otherwise) {
        const Json value = DictUtils::SafeGet(parameters, key);
        return value.IsNull() ? otherwise : value.Plain();
    };
    const EventParameters daily{{"gameId", text("Game", "unknown_gameId")},
                                {"game", text("GameName", "unknown_game")},
                                {"event_type", "complete-the-game"}};
    if (IsMainThread()) return (*send)(daily);
    // The work may run after the manager is gone. It therefore holds a copy of the parameters and
    // a weak pointer, and sends nothing if the function no longer lives.
    Post([daily, living = std::weak_ptr(send)] {
        if (const auto call = living.lock()) (*call)(daily);
    });
}

}
