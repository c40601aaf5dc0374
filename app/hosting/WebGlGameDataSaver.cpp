#include "app/hosting/WebGlGameDataSaver.h"
#include "app/backend/Commands.h"
#include "app/backend/StepOutcome.h"
#include "app/data/RealmDatabase.h"
#include "common/log/DebugTarv.h"
#include "engine/flow/Clock.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

constexpr char migrationToken[] = "migrationToken";

// Beside a game's own key: when play began that the server has not seen, and the text that lost against another.
constexpr char beganSuffix[] = ":began", setAsideSuffix[] = ":set-aside";
// Play on a new device that went on for so long is no fresh start any more.
constexpr std::int64_t secondsOfRealPlay = 3 * 24 * 3600;

// A time below 0 is that of a save which was made, at its opposite, without having seen the server's copy.
struct Copy {
    bool MadeBlind() const { return timeStamp < 0; }

    std::string text;
    std::int64_t timeStamp = 0;
};

std::string Line(std::string_view operation, const std::string& text) {
    return Format("[WebGlGameService.HandleWebViewMsg] | [WebGlGameDataSaver.{0}] {1}", operation, text);
}

// Empty if there is none.
Result<Copy> ReadLocal(const std::string& key) {
    const auto save = RealmDatabase::ReadWebGlGameData(key);
    if (!save) return Failure{save.Why()};
    return *save ? Copy{(*save)->data.value_or(""), (*save)->timeStamp} : Copy{};
}

bool SetAside(const std::string& key, const Copy& loser) {
    return RealmDatabase::SaveWebGlGameData(key + setAsideSuffix, loser.text, std::abs(loser.timeStamp));
}

bool PlayedForDays(const std::string& key, const Copy& blind) {
    const std::int64_t began = ReadLocal(key + beganSuffix).Or({}).timeStamp;
    return began > 0 && -blind.timeStamp - began >= secondsOfRealPlay;
}

Task<StepOutcome<GameProgressResponse>> SaveToServer(std::int64_t accountId, const std::string& gameId, const Copy& copy) {
    const DateTime date = DateTime::FromUnixSeconds(copy.timeStamp).value_or(DateTime::UtcNow());
    return SendAndWait(std::make_shared<ComSaveGameData>(gameId, copy.text, accountId, date));
}

// None if the server has not said; an empty copy if it has none.
Task<std::optional<Copy>> LoadFromServer(Owner& owner, std::int64_t accountId, std::string gameId) {
    const auto load = std::make_shared<ComLoadGameData>(gameId, accountId);
    load->ServerOnly = true;
    const auto answer = SendAndWait(load);
    if (!answer.Done()) co_await FirstOf(owner, answer, RealSeconds(WebGlGameDataSaver::serverPatience));
    if (!answer.Succeeded()) co_return std::nullopt;
    const StepOutcome<GameProgressResponse> outcome = answer.Answer();
    if (outcome.value) co_return Copy{outcome.value->Progress.value_or(""), outcome.value->SavedAt.UnixSeconds()};
    co_return outcome.status == 404 ? std::optional(Copy{}) : std::nullopt;
}

}

std::string WebGlGameDataSaver::LocalGameId(std::int64_t accountId, const std::string& gameId) {
    return Format("{0}_{1}", accountId, gameId);
}

Task<bool> WebGlGameDataSaver::SaveProgress(std::int64_t accountId, std::string gameId, std::string progress) {
    if (gameId.empty()) {
        DebugTarv::LogError(DebugTag::Critical, Line("SaveProgress", "SaveProgressIncomingMessage but gameId empty"));
        co_return false;
    }
    const std::string key = LocalGameId(accountId, gameId);
    const std::int64_t now = DateTime::UtcNow().UnixSeconds();
    const Result<Copy> before = ReadLocal(key);
    if (!before || unread.contains(key)) co_return SetAside(key, {progress, now});
    if (before->timeStamp && before->text == progress) co_return true;
    if (provisional.contains(key) || before->MadeBlind()) {
        if (!before->MadeBlind()) RealmDatabase::SaveWebGlGameData(key + beganSuffix, "", now);
        co_return RealmDatabase::SaveWebGlGameData(key, progress, -now) && co_await RealmDatabase::Synced();
    }
    // Never older than what it replaces, though the clock was set back or another device's runs ahead.
    const Copy copy{progress, std::max(now, before->timeStamp)};
    const bool stored = RealmDatabase::SaveWebGlGameData(key, copy.text, copy.timeStamp);
    const auto sent = SaveToServer(accountId, gameId, copy);
    const bool saved = (stored && co_await RealmDatabase::Synced()) || (co_await sent).success;
    if (saved) DebugTarv::Log(DebugTag::Client, Line("SaveProgress", "game.w.save_progress for gameId: " + gameId));
    else DebugTarv::LogError(DebugTag::Critical, Line("SaveProgress", "Error on game.w.save_progress for gameId: " + gameId));
    co_return saved;
}

Task<LoadedProgress> WebGlGameDataSaver::LoadProgress(std::int64_t accountId, std::string gameId) {
    if (gameId.empty()) {
        DebugTarv::LogError(DebugTag::Critical, Line("LoadProgress", "game.w.load_progress but gameId empty"));
        co_return {};
    }
    const std::string key = LocalGameId(accountId, gameId);
    if (const Result<Copy> known = ReadLocal(key); !known) unread.insert(key);
    else if (unread.erase(key); known->timeStamp == 0) provisional.insert(key);
    const std::optional<Copy> server = co_await LoadFromServer(*this, accountId, gameId);
    const Result<Copy> read = ReadLocal(key); // only now: a save may have come meanwhile
    if (!read || unread.contains(key)) co_return {server ? server->text : "", server.has_value()};
    Copy local = *read;

    if (!server) {
        DebugTarv::Log(DebugTag::Client, Line("LoadProgress", "Server load fail gameId: " + gameId + ". Used local progress"));
        co_return {local.text, false};
    }
    provisional.erase(key);
    const bool differ = !local.text.empty() && !server->text.empty() && local.text != server->text;
    const bool isConflict = differ && local.timeStamp <= 0;
    if (local.MadeBlind() && (!isConflict || PlayedForDays(key, local))) local.timeStamp = -local.timeStamp;
    if (local.text.empty() || (server->timeStamp >= local.timeStamp && !server->text.empty())) {
        DebugTarv::Log(DebugTag::Client, Line("LoadProgress", "Use server data for gameId: " + gameId));
        if (isConflict) SetAside(key, local);
        if (server->timeStamp > 0 || !server->text.empty())
            RealmDatabase::SaveWebGlGameData(key, server->text, server->timeStamp);
        co_return {server->text, true};
    }
    DebugTarv::Log(DebugTag::Client, Line("LoadProgress", "Use local data for gameId: " + gameId));
    if (isConflict) SetAside(key, *server);
    if (local.timeStamp <= 0) local.timeStamp = DateTime::UtcNow().UnixSeconds();
    if (local.timeStamp != read->timeStamp) RealmDatabase::SaveWebGlGameData(key, local.text, local.timeStamp);
    SaveToServer(accountId, gameId, local);
    co_return {local.text, true};
}

Task<MigratedProgress> WebGlGameDataSaver::MigrateProgress(std::int64_t accountId, std::string oldGameId, std::string gameId) {
    const Task<LoadedProgress> own = LoadProgress(accountId, gameId); // side by side, for a server that keeps both waiting
    std::string old = (co_await LoadProgress(accountId, oldGameId)).progress;
    const MigratedProgress unchanged{false, (co_await own).progress};
    // Under the older scheme of accounts, the device kept it by the child's id.
    if (const auto parent = RealmDatabase::GetUserParentSave().Or(std::nullopt); old.empty() && parent && parent->DefaultChildId)
        old = ReadLocal(LocalGameId(*parent->DefaultChildId, oldGameId)).Or({}).text;

    Json marked = Json::Parse(old).Or({});
    if (old.empty() || marked.FindExact(migrationToken)) co_return unchanged;
    if (!marked.IsObject()) marked = Json::Members{{"progress", old}};
    marked.Set(migrationToken, true);
    if (co_await SaveProgress(accountId, gameId, old)) SaveProgress(accountId, oldGameId, marked.Compact());
    co_return {true, old};
}

}
