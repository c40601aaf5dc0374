#include "app/backend/ProgressCopies.h"
#include "app/backend/Commands.h"
#include "app/backend/ProgressMerge.h"
#include "app/network/HttpClientPool.h"
#include "engine/base/DateTime.h"

using namespace engine;

namespace app::ProgressCopies {

namespace {

std::int64_t Now() {
    return DateTime::UtcNow().UnixSeconds();
}

std::string GameOf(const std::string& key) {
    return key.substr(key.find('_') + 1);
}

// The copy that both ours and the server's have grown from; none if that is not known.
std::optional<std::string> CommonCopy(const Copy& ours, const std::string& server, std::int64_t savedAt) {
    if (ours.sent == server) return server;
    // Every device reads the server's copy just before it replaces it. So a save that is later than the copy that we have seen
    // there, by more than such a read can take, has grown from that copy. An earlier one may have replaced it unread, or the
    // server has gone back to a backup.
    constexpr auto longestRead = std::int64_t(HttpClientWrapper::DEFAULT_TIMEOUT);
    const bool follows = savedAt > ours.continuesSince + longestRead || savedAt <= 0;
    return follows || ours.continues == server ? ours.continues : std::nullopt;
}

}

std::string KeyOf(std::int64_t accountId, const std::string& gameId) {
    return Format("{0}_{1}", accountId, gameId);
}

Result<Copy> Read(const std::string& key) {
    const auto save = RealmDatabase::ReadWebGlGameData(key);
    if (!save) return Failure{save.Why()};
    return save->value_or(Copy());
}

bool Keep(const std::string& key, const std::string& progress, const std::optional<std::string>& grownFrom) {
    const Result<Copy> read = Read(key);
    if (!read) return false;
    Copy copy = *read;
    copy.data = MergeProgress(GameOf(key), grownFrom, progress, copy.data.value_or(""));
    copy.timeStamp = Now();
    return RealmDatabase::SaveWebGlGameData(key, copy);
}

std::optional<std::string> Meet(const std::string& key, const GameProgressResponse& server,
                                const std::optional<std::string>& unkept) {
    const Result<Copy> read = Read(key);
    if (!read && !unkept) return std::nullopt; // a later start can read it, or has it mended
    Copy copy = read.Or({});
    if (unkept) copy.data = unkept;
    const std::string ours = copy.data.value_or(""), theirs = server.Progress.value_or("");
    const std::int64_t savedAt = server.SavedAt.UnixSeconds();

    const std::string merged = MergeProgress(GameOf(key), CommonCopy(copy, theirs, savedAt), ours, theirs);
    const std::optional<std::string> goesUp = merged == theirs ? std::nullopt : std::optional(merged);
    const std::int64_t seenSince = copy.continues == theirs ? copy.continuesSince : std::max(savedAt, Now());
    copy = {merged, merged == ours ? copy.timeStamp : Now(), theirs, seenSince, goesUp};
    if (read && copy != *read) RealmDatabase::SaveWebGlGameData(key, copy);
    return goesUp;
}

void SendWhatWaits(std::int64_t accountId, bool isSecondLook) {
    const std::string prefix = KeyOf(accountId, "");
    for (const std::string& key : RealmDatabase::FindUnsentGameData(prefix).Or({})) {
        const auto save =
            std::make_shared<ComSaveGameData>(key.substr(prefix.size()), Read(key).Or({}).data, accountId, DateTime::UtcNow());
        save->IsOnDevice = true;
        save->IsSecondLook = isSecondLook;
        save->SendAsync();
    }
}

}
