// One launch of a game: what was asked for, and by whom. A late save still lands under its own game and child. Only a guest whose
// account becomes known during the game, by a sign-in or a late answer, goes on in it as that account.
#pragma once
#include "app/messages/MessageBase.h"
#include "engine/flow/Task.h"
#include "engine/storage/Json.h"

namespace app {

class WebGlGameDataSaver;

struct GameSession {
    // Below 1 for a guest.
    static std::int64_t CurrentAccount();

    // Comes before all that is read or stored for the game: as whom the child plays by now.
    const GameSession& GoOn(WebGlGameDataSaver& saver);
    // Tells the app loop, from which the game's start record is made.
    void Announce(const std::string& version) const;
    // With its schemes and variables resolved.
    std::string ResolvedConfigUrl() const;

    std::string gameId, configUrl;
    engine::Json gameParams;
    std::int64_t accountId = CurrentAccount();
};

// A sender of messages that has a game behind it.
class IRunsGame {
public:
    virtual ~IRunsGame() = default;
    virtual GameSession& Session() = 0;
};

// The store's operations for a game that asks by message.
engine::Task<> SaveAndReply(WebGlGameDataSaver& saver, GameSession session, std::string progress, Reply reply);
engine::Task<> LoadAndReply(WebGlGameDataSaver& saver, GameSession session, Reply reply);
engine::Task<> MigrateAndReply(WebGlGameDataSaver& saver, GameSession session, std::string oldGameId, Reply reply);

}
