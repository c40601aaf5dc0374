/*
 * Ties a launch to an account, and passes a game's save, load and migrate requests to the store,
 * answering each through its reply.
 */
#include "app/hosting/GameSession.h"
#include "app/content/UrlProtocols.h"
#include "app/hosting/WebGlGameDataSaver.h"
#include "app/messages/Loops.h"
#include "app/messages/Messages.h"

using namespace engine;

namespace app {

std::int64_t GameSession::CurrentAccount() {
    return Loops::Global().CurrentVentrel.Uid;
}

// A guest at 0 becomes 42 once account 42 is known, and the store forgets the text last in play
// for 42 in this game; a session already at 7 stays at 7.
const GameSession& GameSession::GoOn(WebGlGameDataSaver& saver) {
    if (const std::int64_t account = CurrentAccount(); accountId < 1 && account > 0) {
        accountId = account;
        saver.ForgetWhatWasInPlay(account, gameId);
    }
    return *this;
}

void GameSession::Announce(const std::string& version) const {
    Loops::App().setWebGameInfo(WebGameInfo{gameId, version, "Content-Game", gameParams});
}

// A URL that cannot be resolved is used as it stands.
std::string GameSession::ResolvedConfigUrl() const {
    return configUrl.empty() ? "" : UrlProtocols::ResolveUrl(configUrl).Or(configUrl);
}

// The session is a copy, so a later GoOn cannot move this save to another account.
Task<> SaveAndReply(WebGlGameDataSaver& saver, GameSession session, std::string progress, Reply reply) {
    reply(SavedProgressMessage(co_await saver.SaveProgress(session.accountId, session.gameId, progress)));
}

Task<> LoadAndReply(WebGlGameDataSaver& saver, GameSession session, Reply reply) {
    reply(LoadedProgressMessage((co_await saver.LoadProgress(session.accountId, session.gameId)).progress));
}

Task<> MigrateAndReply(WebGlGameDataSaver& saver, GameSession session, std::string oldGameId, Reply reply) {
    const MigratedProgress outcome = co_await saver.MigrateProgress(session.accountId, oldGameId, session.gameId);
    reply(MigratedProgressMessage(outcome.migrated, outcome.progress));
}

}
