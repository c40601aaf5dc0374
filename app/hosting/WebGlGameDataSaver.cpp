/*
 * Saves, loads and migrates progress texts, each under a key made from account and game id. A save
 * goes to the device and the server at once; a load asks the server first and then brings in the
 * device's copy. Both record the text in `inPlay`, which tells the next save what it has grown
 * from. MigrateProgress is built from these two, so its results follow the same path.
 */
#include "app/hosting/WebGlGameDataSaver.h"
#include "app/backend/Commands.h"
#include "app/backend/ProgressCopies.h"
#include "app/backend/ProgressMerge.h"
#include "app/backend/StepOutcome.h"
#include "app/data/RealmDatabase.h"
#include "common/log/DebugTarv.h"
#include "engine/flow/Clock.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

constexpr char migrationToken[] = "migrationToken";

std::string Line(std::string_view operation, const std::string& text) {
    return Format("[WebGlGameService.HandleWebViewMsg] | [WebGlGameDataSaver.{0}] {1}", operation, text);
}

Task<StepOutcome<GameProgressResponse>> SaveToServer(std::int64_t accountId, const std::string& gameId,
                                                     const std::string& progress, bool isOnDevice) {
    const auto save = std::make_shared<ComSaveGameData>(gameId, progress, accountId, DateTime::UtcNow());
    if (isOnDevice) save->IsOnDevice = true;
    return SendAndWait(save);
}

// None if the server has not said; empty if it has none.
Task<std::optional<GameProgressResponse>> LoadFromServer(Owner& owner, std::int64_t accountId, std::string gameId) {
    const auto load = std::make_shared<ComLoadGameData>(gameId, accountId);
    load->ServerOnly = true;
    const auto answer = SendAndWait(load);
    // A wait that runs out leaves the answer without success, and is then treated like a failed
    // request.
    if (!answer.Done()) co_await FirstOf(owner, answer, RealSeconds(WebGlGameDataSaver::serverPatience));
    if (!answer.Succeeded()) co_return std::nullopt;
    const StepOutcome<GameProgressResponse> outcome = answer.Answer();
    if (outcome.value) co_return outcome.value;
    // Status 404 is an answer, namely that there is no progress; a 500 without a value counts as
    // no answer, and LoadProgress falls back on the device.
    co_return outcome.status == 404 ? std::optional(GameProgressResponse()) : std::nullopt;
}

}

std::string WebGlGameDataSaver::LocalGameId(std::int64_t accountId, const std::string& gameId) {
    return ProgressCopies::KeyOf(accountId, gameId);
}

Task<bool> WebGlGameDataSaver::SaveProgress(std::int64_t accountId, std::string gameId, std::string progress) {
    if (gameId.empty()) {
        DebugTarv::LogError(DebugTag::Critical, Line("SaveProgress", "SaveProgressIncomingMessage but gameId empty"));
        co_return false;
    }
    const std::string key = LocalGameId(accountId, gameId);
    // The base must be read before the new text replaces it. After loading A, a save of B has
    // grown from A, and a following save of C from B. This comes before the first wait, so a save
    // that arrives while another is pending still finds the right base.
    const auto known = inPlay.find(key);
    const std::optional<std::string> grownFrom = known == inPlay.end() ? std::nullopt : std::optional(known->second);
    inPlay[key] = progress;
    // An unchanged text counts as saved, with nothing written or sent.
    if (const auto before = ProgressCopies::Read(key); before && before->data == progress) co_return true;
    const bool stored = ProgressCopies::Keep(key, progress, grownFrom);
    const auto sent = SaveToServer(accountId, gameId, progress, stored);
    // The request is already under way here. If the device has stored and synced the text, the
    // server's answer is not waited for; otherwise the result rests on the server alone.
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
    const std::optional<GameProgressResponse> server = co_await LoadFromServer(*this, accountId, gameId);
    const auto further = server ? ProgressCopies::Meet(key, *server) : std::nullopt; // only now: a save may have come meanwhile
    // Once the server has answered, its text is taken even if it has none, and the device's copy
    // counts through `further` alone. If the server holds A and Meet yields AB, the game gets AB,
    // and AB is sent back without waiting for the outcome.
    const std::optional<std::string> known = server ? server->Progress : ProgressCopies::Read(key).Or({}).data;
    const std::string progress = further.value_or(known.value_or(""));
    DebugTarv::Log(DebugTag::Client,
                   Line("LoadProgress", Format("Server answered: {0} gameId: {1}", server.has_value(), gameId)));
    if (further) SaveToServer(accountId, gameId, progress, true);
    inPlay[key] = progress;
    co_return {progress, server.has_value()};
}

Task<MigratedProgress> WebGlGameDataSaver::MigrateProgress(std::int64_t accountId, std::string oldGameId, std::string gameId) {
    // The two waits of up to 5 seconds overlap instead of adding up to 10.
    const Task<LoadedProgress> own = LoadProgress(accountId, gameId); // side by side, for a server that keeps both waiting
    std::string old = (co_await LoadProgress(accountId, oldGameId)).progress;
    const std::string before = (co_await own).progress;
    // Under the older scheme of accounts, the device kept it by the child's id.
    if (const auto parent = RealmDatabase::GetUserParentSave().Or(std::nullopt); old.empty() && parent && parent->DefaultChildId)
        old = ProgressCopies::Read(LocalGameId(*parent->DefaultChildId, oldGameId)).Or({}).data.value_or("");

    Json marked = Json::Parse(old).Or({});
    // Nothing to hand over, or handed over before: the game keeps its own progress.
    if (old.empty() || marked.FindExact(migrationToken)) co_return {false, before};
    // The token needs an object to sit in. An old text of 12 is a JSON number, so it becomes an
    // object with "12" under progress, and the token beside it.
    if (!marked.IsObject()) marked = Json::Members{{"progress", old}};
    marked.Set(migrationToken, true);
    // The merge takes `old`, not `marked`, which keeps the token out of the new game's progress.
    const std::string all = MergeProgress(gameId, {}, old, before); // another device may have been first, and gone on
    // The old progress is marked only after the merged one is saved. If that save fails, the next
    // attempt can migrate again, though this call still returns the merged text.
    if (co_await SaveProgress(accountId, gameId, all)) SaveProgress(accountId, oldGameId, marked.Compact());
    co_return {true, all};
}

}
