// The progress store of all games and of the catalog: one text for each account and id, on the device and on the back end.
// How the two come together where they differ is told in backend/ProgressCopies.h. It keeps no connection of its own: the
// back-end service sends for it.
#pragma once
#include "engine/flow/Task.h"

namespace app {

struct LoadedProgress {
    std::string progress;
    // If not, an empty progress need not mean a new child.
    bool serverAnswered = false;
};

struct MigratedProgress {
    bool migrated = false;
    std::string progress;
};

class WebGlGameDataSaver : public engine::Owner {
public:
    static constexpr double serverPatience = 5; // seconds

    static std::string LocalGameId(std::int64_t accountId, const std::string& gameId);

    // Whether either copy was written; the one on the device outlasts a power cut by then.
    engine::Task<bool> SaveProgress(std::int64_t accountId, std::string gameId, std::string progress);
    // Also brings the older copy up to date.
    engine::Task<LoadedProgress> LoadProgress(std::int64_t accountId, std::string gameId);
    // Gives a game the progress of its forerunner, once; otherwise its own.
    engine::Task<MigratedProgress> MigrateProgress(std::int64_t accountId, std::string oldGameId, std::string gameId);
    // What is saved next comes from elsewhere, and takes nothing away from what the account has.
    void ForgetWhatWasInPlay(std::int64_t accountId, const std::string& gameId) { inPlay.erase(LocalGameId(accountId, gameId)); }

private:
    // The progress that each game has loaded or saved last, by the device's key. Its next save has grown from that, even if
    // another device's progress has come in since.
    std::map<std::string, std::string> inPlay;
};

}
