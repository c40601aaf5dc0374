// What each analytics event of a built-in game carries, for one launch.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/storage/Json.h"

namespace app {

struct GameSession;

class LaunchedGameData {
public:
    void StartUp(const GameSession& session);
    void SetAnalyticsProperties(const engine::Json& properties, bool clear);
    void OnGameStarted() { startGameTime = engine::DateTime::UtcNow(); }

    // The id as analytics and the gifts know it.
    const std::string& ExtendedId() const { return extendedId; }
    // In whole seconds since the game has started.
    int PlayTime() const;
    // The properties, the event's parameters over them, and the host's values over both.
    engine::Json EventData(const std::string& action, const engine::Json& parameters) const;

private:
    std::string extendedId;
    engine::Json eventProperties;
    std::optional<engine::DateTime> startGameTime;
    bool launchFromIcon = false;
};

}
