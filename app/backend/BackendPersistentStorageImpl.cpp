/*
 * Answers the back-end client from the local database, turning stored texts and times into
 * response types and back. A user is kept as one JSON text, from which both versions of the user
 * response are made. Some reads pass a database failure on, so that the caller can tell "nothing
 * stored" from "could not be read"; others fold the failure into an empty answer. The class holds
 * no state, so the order of calls matters only through what the database contains.
 */
#include "app/backend/BackendPersistentStorageImpl.h"
#include "app/data/RealmDatabase.h"
#include "app/wire/User.h"
#include "common/Exception.h"
#include "engine/base/Log.h"

using namespace engine;

namespace app {

namespace {

// For a read that marks a missing text by an empty one: both become nullopt.
std::optional<std::string> UnlessEmpty(std::string text) {
    if (text.empty()) return std::nullopt;
    return text;
}

// A text that is no user counts as missing.
Result<std::optional<User>> StoredUser(std::int64_t puid) {
    // Two kinds of bad outcome part here. A failed read stays a Failure with its reason, while a
    // text that does not parse becomes a success without a user, so a new answer of the server can
    // take its place.
    const Result<std::string> text = RealmDatabase::LoadUser(puid);
    if (!text) return Failure{text.Why()};
    const Result<User> user = FromJsonText<User>(*text);
    return user ? std::optional(*user) : std::nullopt;
}

// User 7 and game "maze" give "server_7_maze". Saving and loading must build the same key, and
// progress already on a device is found only as long as this form stays.
std::string GameDataKey(std::int64_t userId, const std::string& gameId) {
    return Format("server_{0}_{1}", userId, gameId);
}

// Being noreturn, it lets the methods below that promise a value end with this call and no return
// statement.
[[noreturn]] void NoLomiraRecords() {
    throw common::Exception("NotImplementedException", "This app keeps no records of Lomira");
}

}

std::optional<UserInfoResponse> BackendPersistentStorageImpl::LoadUser(std::int64_t puid) {
    // The return type has no room for a reason, so a failed read looks like a missing user here.
    // LoadUserV2 keeps the two apart.
    const std::optional<User> user = StoredUser(puid).Or(std::nullopt);
    return user ? std::optional(user->ToUserResponse()) : std::nullopt;
}

Result<std::optional<UserInfoResponseV2>> BackendPersistentStorageImpl::LoadUserV2(std::int64_t puid) {
    const auto user = StoredUser(puid);
    if (!user) return Failure{user.Why()};
    // No user is still a success: the result then holds an empty optional.
    return *user ? std::optional((*user)->ToUserResponseV2()) : std::nullopt;
}

void BackendPersistentStorageImpl::SaveUserV2(std::int64_t puid, const UserInfoResponseV2& user) {
    // The record is built from this response alone and nothing is read first, so whatever should
    // survive from the stored user must already be in it.
    RealmDatabase::SaveUser(puid, ToJsonText(User::CreateFrom(user)));
}

bool BackendPersistentStorageImpl::SaveGameData(std::int64_t userId, const std::string& gameId,
                                                const std::optional<std::string>& gameData, DateTime savedAt) {
    return RealmDatabase::SaveWebGlGameData(GameDataKey(userId, gameId), gameData, savedAt.UnixSeconds());
}

Result<std::optional<GameProgressResponse>> BackendPersistentStorageImpl::LoadGameData(std::int64_t userId,
                                                                                       const std::string& gameId) {
    const auto read = RealmDatabase::ReadWebGlGameData(GameDataKey(userId, gameId));
    if (!read) return Failure{read.Why()};
    const std::optional<RealmDatabase::WebGlGameSave>& save = *read;
    // No save is a success that holds nothing; the type is spelled out to say so.
    if (!save) return std::optional<GameProgressResponse>();
    // A stored time that makes no valid date is replaced by the present. The progress is still
    // returned, but it then looks as new as the moment of reading.
    const DateTime savedAt = DateTime::FromUnixSeconds(save->timeStamp).value_or(DateTime::UtcNow());
    return std::optional(GameProgressResponse{.Progress = save->data, .SavedAt = savedAt});
}

void BackendPersistentStorageImpl::SaveVersionSupported(const std::string& version, bool supported) {
    RealmDatabase::SaveVersionSupported(version, supported);
}

std::optional<bool> BackendPersistentStorageImpl::LoadVersionSupported(const std::string& version) {
    return RealmDatabase::GetVersionSupported(version).Or(std::nullopt);
}

void BackendPersistentStorageImpl::SaveAbTest(const std::string& abTest) {
    RealmDatabase::SaveAbTest(abTest);
}

std::optional<std::string> BackendPersistentStorageImpl::LoadAbTest() {
    return RealmDatabase::GetAbTest().Or("");
}

void BackendPersistentStorageImpl::SaveLintaroCatalog(const std::string& catalog) {
    RealmDatabase::SaveCatalogConfig(catalog);
}

std::optional<std::string> BackendPersistentStorageImpl::LoadLintaroCatalog() {
    return UnlessEmpty(RealmDatabase::LoadCatalogConfig().Or(""));
}

Result<std::vector<ICommandRecords::Record>> BackendPersistentStorageImpl::LoadCommands(const std::string& queueId) {
    const auto stored = RealmDatabase::LoadCommands(queueId);
    if (!stored) return Failure{stored.Why()};
    std::vector<Record> records;
    for (const auto& [id, text] : *stored) records.push_back({id, text});
    return records;
}

std::optional<std::int64_t> BackendPersistentStorageImpl::AddCommand(const std::string& queueId, const std::string& text) {
    return RealmDatabase::AddCommand(queueId, text);
}

bool BackendPersistentStorageImpl::ChangeCommand(std::int64_t id, const std::string& text) {
    return RealmDatabase::ChangeCommand(id, text);
}

bool BackendPersistentStorageImpl::RemoveCommands(const std::vector<std::int64_t>& ids) {
    return RealmDatabase::RemoveCommands(ids);
}

Result<std::int64_t> BackendPersistentStorageImpl::LoadQueueOwner() {
    const Result<std::string> owner = RealmDatabase::ReadString(QUEUE_OWNER_KEY);
    if (!owner) return Failure{owner.Why()};
    // A text that is no integer, an empty one included, gives 0; a failed read has already left as
    // a Failure above.
    return ParseInteger(*owner).value_or(0);
}

std::optional<views::LomiraReadProgressResponse> BackendPersistentStorageImpl::LoadLomiraProgress(const std::string&) {
    NoLomiraRecords();
}

void BackendPersistentStorageImpl::SaveLomiraProgress(const std::string&, const views::LomiraReadProgressResponse&) {
    NoLomiraRecords();
}

std::optional<views::LomiraCatalogResponseView> BackendPersistentStorageImpl::LoadLomiraCatalog() {
    NoLomiraRecords();
}

void BackendPersistentStorageImpl::SaveLomiraCatalog(const views::LomiraCatalogResponseView&) {
    NoLomiraRecords();
}

std::optional<views::PindleCatalogResponseView> BackendPersistentStorageImpl::LoadPindleCatalog() {
    Log("BackendPersistentStorageImpl.LoadPindleCatalog not implemented.");
    return std::nullopt;
}

void BackendPersistentStorageImpl::SavePindleCatalog(const views::PindleCatalogResponseView&) {
    Log("BackendPersistentStorageImpl.SavePindleCatalog not implemented.");
}

}
