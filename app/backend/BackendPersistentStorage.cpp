/*
 * Answers web commands from the records on the device and stores the server's answers there.
 * LoadResponse and SaveResponse choose by the command's type, the first match wins, and what they
 * do not know goes on to the sibling helpers. Edits of the user, of game progress and of reading
 * progress change the stored copy already in LoadResponse; SaveResponse later brings it in line
 * with the answer. Weigh settles a queued progress save against what the server holds. The user's
 * record is looked up by puid and moved to its newer form on first need.
 */
#include "app/backend/BackendPersistentStorage.h"
#include "app/backend/Commands.h"
#include "app/backend/IBackendPersistentStorageImpl.h"
#include "app/backend/ProgressCopies.h"
#include "app/backend/SiblingCommands.h"
#include "app/backend/sending/HttpStatus.h"
#include "app/config/RemoteConfig.h"
#include "engine/storage/Preferences.h"

using namespace engine;

namespace app {

namespace {

using Records = IBackendPersistentStorageImpl;

template <class T> std::optional<T> GetResponse(const WebCommandBase<T>& command) {
    return command.ResponseFor("BackendPersistentStorage", true);
}

// Without a value the response stays empty, which says that the device has no answer. A string is
// passed as it is, since turning it into JSON again would put it in quotes; other types become
// JSON text.
template <class T> LocalResponse Stored(const std::optional<T>& value) {
    if (!value) return {};
    if constexpr (std::is_same_v<T, std::string>) return {LocalResponseType::Persisted, HttpStatus::OK, value};
    else return {LocalResponseType::Persisted, HttpStatus::OK, ToJsonText(*value)};
}

// The older form has no place for experiments, so they are lost on this way. Whoever converts back
// has to supply them, as SaveUpdatedUser does.
UserInfoResponse ToUser(const UserInfoResponseV2& user) {
    return {.Auth = user.Auth, .Account = user.Account, .Personal = user.Personal, .App = user.App};
}

UserInfoResponseV2 ToUserV2(const UserInfoResponse& user, std::optional<UserInfoResponseV2Experiments> experiments = {}) {
    return {.Auth = user.Auth,
            .Account = user.Account,
            .Personal = user.Personal,
            .App = user.App,
            .Experiments = std::move(experiments)};
}

// One bad answer about experiments must not spoil the starts that follow.
std::optional<std::string> IfConfiguration(std::optional<std::string> text) {
    // Applied both before storing and after loading, so a stored text that fails the check is not
    // handed out either.
    if (IsNullOrEmpty(text) || !RemoteConfig::CheckAnswer(*text)) return std::nullopt;
    return text;
}

std::optional<AppVersionResponse> LoadVersion(Records& records, const ComCheckVersionSupported& check) {
    const std::optional<bool> supported = records.LoadVersionSupported(check.Version);
    // Nothing stored for this version differs from a stored false: the first gives no answer, the
    // second answers that the version is not available.
    if (!supported) return std::nullopt;
    return AppVersionResponse{.Available = *supported};
}

// It succeeds even if this copy cannot be stored: the queue has it too.
std::optional<GameProgressResponse> SaveProgress(Records& records, const ComSaveGameData& save) {
    records.SaveGameData(save.UserId, save.GameId, save.Data, save.Date);
    return GameProgressResponse{.Progress = save.Data, .SavedAt = save.Date};
}

// The answer to a load that was ahead in the queue may have put the server's older copy in its place meanwhile.
void ConfirmProgress(Records& records, const ComSaveGameData& save) {
    const auto stored = records.LoadGameData(save.UserId, save.GameId);
    // Writes if no copy is there or the stored one is older in whole seconds: with a save from
    // second 160, a copy from 100 is replaced, one from 160 or 200 stays. If reading fails,
    // nothing is written.
    if (stored && (!*stored || (*stored)->SavedAt.UnixSeconds() < save.Date.UnixSeconds())) SaveProgress(records, save);
}

std::optional<views::LomiraReadProgressResponse> EditReadProgress(Records& records, const ComLomiraProgressPost& edit) {
    auto progress = records.LoadLomiraProgress(edit.UserId);
    // Without stored progress, or without a list in it, there is nothing to edit, and what was
    // loaded is returned unchanged.
    if (!progress || !progress->Progresses) return progress;
    const auto book = std::ranges::find(*progress->Progresses, edit.BookId, &views::LomiraProgressItemResponse::BookId);
    // A book that is not in the list is not added; the list is then stored and returned as it was.
    if (book != progress->Progresses->end()) {
        if (!book->Progress) book->Progress.emplace();
        book->Progress->Current = edit.NewCurrent;
        book->SavedAt = edit.Date;
    }
    records.SaveLomiraProgress(edit.UserId, *progress);
    return progress;
}

LocalResponse LoadSiblingResponse(Records& records, const IWebCommand& command) {
    if (const auto* get = command.As<ComLomiraProgressGet>()) return Stored(records.LoadLomiraProgress(get->UserId));
    if (const auto* edit = command.As<ComLomiraProgressPost>()) return Stored(EditReadProgress(records, *edit));
    if (command.As<ComLomiraCatalogGet>()) return Stored(records.LoadLomiraCatalog());
    if (command.As<ComPindleCatalogGet>()) return Stored(records.LoadPindleCatalog());
    return {};
}

void SaveSiblingResponse(Records& records, const IWebCommand& command) {
    if (const auto* reading = command.As<LomiraProgressCommand>()) {
        if (const auto progress = GetResponse(*reading)) records.SaveLomiraProgress(reading->UserId, *progress);
    } else if (const auto* books = command.As<ComLomiraCatalogGet>()) {
        if (const auto catalog = GetResponse(*books)) records.SaveLomiraCatalog(*catalog);
    } else if (const auto* drawings = command.As<WebCommandBase<views::PindleCatalogResponseView>>()) {
        // Matches by the type of the answer, so any command that brings this catalogue refreshes
        // the stored one, not just ComPindleCatalogGet.
        if (const auto catalog = GetResponse(*drawings)) records.SavePindleCatalog(*catalog);
    }
}

}

bool BackendPersistentStorage::IsInSavingBlackList(const IWebCommand& command) const {
    return command.As<ComExperimentGenerate>() || command.As<ComPindleNewGenerationPost>() ||
           command.As<ComPindleGenerationAcceptPut>();
}

// Not a plain read: EditUser, SaveProgress and EditReadProgress write to the records, so that
// later loads see the change before the server has answered.
LocalResponse BackendPersistentStorage::LoadResponse(const IWebCommand& command) {
    if (command.As<ComUserGet>()) return Stored(LoadUser());
    if (command.As<ComUserGetV2>()) return Stored(LoadOrMigrateUser());
    if (const auto* edit = command.As<ComUserUpdate>()) return Stored(EditUser(*edit));
    if (command.As<ComExperimentGenerate>()) return Stored(IfConfiguration(records.LoadAbTest()));
    if (const auto* check = command.As<ComCheckVersionSupported>()) return Stored(LoadVersion(records, *check));
    if (const auto* save = command.As<ComSaveGameData>()) return Stored(SaveProgress(records, *save));
    // A load marked ServerOnly gets no stored copy: it falls through the remaining checks and ends
    // with an empty response. A failed read counts as no copy.
    if (const auto* load = command.As<ComLoadGameData>(); load && !load->ServerOnly)
        return Stored(records.LoadGameData(load->UserId, load->GameId).Or(std::nullopt));
    if (command.As<ComLintaroCatalogGetJson>()) return Stored(records.LoadLintaroCatalog());
    return LoadSiblingResponse(records, command);
}

void BackendPersistentStorage::SaveResponse(const IWebCommand& command) {
    // Set for each command that comes here, even if its answer turns out to hold nothing to store.
    Preferences::SetString(LAST_SAVE_DATE_KEY, ToJsonText(DateTime::UtcNow()));
    // Covers whatever command answers with the newer user record, by the type of the answer.
    if (const auto* user = command.As<WebCommandBase<UserInfoResponseV2>>()) {
        SaveUserV2(GetResponse(*user));
    } else if (const auto* update = command.As<ComUserUpdate>()) {
        SaveUpdatedUser(*update);
    } else if (const auto* create = command.As<ComAppCreate>()) {
        SaveApp(*create);
    } else if (const auto* experiments = command.As<ComExperimentGenerate>()) {
        if (const auto answer = IfConfiguration(GetResponse(*experiments))) records.SaveAbTest(*answer);
    } else if (const auto* check = command.As<ComCheckVersionSupported>()) {
        if (const auto answer = GetResponse(*check)) records.SaveVersionSupported(check->Version, answer->Available);
    } else if (const auto* load = command.As<ComLoadGameData>()) {
        // The answer to a ServerOnly load is not stored, so it cannot replace the device's own
        // copy.
        if (const auto saved = GetResponse(*load); saved && !load->ServerOnly)
            records.SaveGameData(load->UserId, load->GameId, saved->Progress, saved->SavedAt);
    } else if (const auto* save = command.As<ComSaveGameData>()) {
        ConfirmProgress(records, *save);
    } else if (const auto* catalog = command.As<ComLintaroCatalogGetJson>()) {
        if (const auto text = GetResponse(*catalog)) records.SaveLintaroCatalog(*text);
    } else {
        SaveSiblingResponse(records, command);
    }
}

// Sends the device's copy as it is now, not as it was when the save was queued. A save that the device had no room for is
// compared as it is.
bool BackendPersistentStorage::Weigh(IWebCommand& write, const IWebCommand& look) {
    // Needs the command itself and not a const view, because its data and date may be rewritten
    // before it goes out. Other pairs of commands have nothing to compare and get true.
    auto* save = dynamic_cast<ComSaveGameData*>(&write);
    const auto* load = look.As<ComLoadGameData>();
    if (!save || !load) return true;
    // The load must already have its HTTP response, which is read here unchecked. An answer that
    // cannot be parsed leaves server empty, and the save then goes on without a comparison date.
    const Result<GameProgressResponse> server = ParseResponse<GameProgressResponse>(load->HttpResponse->body);

    const std::string key = ProgressCopies::KeyOf(save->UserId, save->GameId);
    // Tries to store the data now if the save was not marked as on the device. If that fails too,
    // the data is handed to Meet directly, since the stored copies do not contain it.
    const bool isKept = save->IsOnDevice.value_or(false) || ProgressCopies::Keep(key, save->Data.value_or(""), std::nullopt);
    const auto left = ProgressCopies::Meet(key, server.Or({}), isKept ? std::nullopt : save->Data);
    // Data left over from the meeting is sent; with none left the save takes over the server's
    // progress. If there is neither, it keeps its own data.
    if (left || server) save->Data = left ? left : server->Progress;
    // Nothing is left that the server lacks, so the answer is false. Otherwise a save from second
    // 100 against a server copy from 160 is dated 161 below.
    if (!left && server) return false;
    // Later than what it replaces, whosever clock was wrong.
    if (server) save->Date = std::max(save->Date, server->SavedAt.AddSeconds(1)).ToUtc();
    return true;
}

// Hands out the same records object that the answers are stored in, not a copy, so it must not be
// used after this storage is gone.
ICommandRecords& BackendPersistentStorage::CommandRecords() {
    return records;
}

std::optional<UserInfoResponse> BackendPersistentStorage::LoadUser() const {
    // A puid of 0 or less means that no user is known, and the records are not asked.
    return puid > 0 ? records.LoadUser(puid) : std::nullopt;
}

// Keeps two cases apart: a failed Result means the record could not be read, an empty optional
// that there is none. LoadOrMigrateUser and SaveUpdatedUser rely on the difference.
Result<std::optional<UserInfoResponseV2>> BackendPersistentStorage::LoadUserV2() const {
    return puid > 0 ? records.LoadUserV2(puid) : std::optional<UserInfoResponseV2>();
}

// Under the id that the record itself names.
void BackendPersistentStorage::SaveUserV2(const std::optional<UserInfoResponseV2>& user) const {
    if (user && user->Auth) records.SaveUserV2(user->Auth->Puid, *user);
    else LogError("[BackendPersistentStorage.SaveUserV2] can't save user, ex: the answer names no user");
}

std::optional<UserInfoResponseV2> BackendPersistentStorage::LoadOrMigrateUser() const {
    const auto stored = LoadUserV2();
    // Only a successful read that found nothing goes on to the migration. After a failed read
    // nothing is returned, or the older record could overwrite a newer one that is merely
    // unreadable at the moment.
    if (!stored || *stored) return stored.Or(std::nullopt);
    const std::optional<UserInfoResponse> old = LoadUser();
    if (!old) return std::nullopt;
    const UserInfoResponseV2 migrated = ToUserV2(*old);
    SaveUserV2(migrated);
    Log("[BackendPersistentStorage.LoadComUserGetV2] local user response migrated to userV2");
    return migrated;
}

// Changes the fields that the edit carries and leaves the others. It needs a record in the newer
// form and does not migrate an older one; without it there is no local answer.
std::optional<UserInfoResponse> BackendPersistentStorage::EditUser(const ComUserUpdate& edit) const {
    std::optional<UserInfoResponseV2> user = LoadUserV2().Or(std::nullopt);
    if (!user) return std::nullopt;
    // The personal part may be missing and is then created, so that the edit has somewhere to go.
    PersonalInfoResponse& personal = user->Personal ? *user->Personal : user->Personal.emplace();
    if (edit.NewName) personal.Name = edit.NewName;
    if (edit.NewBirthDate) personal.BirthDate = edit.NewBirthDate;
    if (edit.NewGender) personal.Gender = edit.NewGender;
    // Stored under puid, the id it was loaded by, and not under the id inside the record.
    records.SaveUserV2(puid, *user);
    return ToUser(*user);
}

// This answer has no experiments, so the stored ones stay.
void BackendPersistentStorage::SaveUpdatedUser(const ComUserUpdate& update) const {
    const std::optional<UserInfoResponse> user = GetResponse(update);
    if (!user) return;
    const auto stored = LoadUserV2();
    // If the stored record cannot be read, nothing is saved, because its experiments would be
    // wiped out. If there simply is none, the answer is stored without experiments.
    if (stored) SaveUserV2(ToUserV2(*user, *stored ? (*stored)->Experiments : std::nullopt));
}

void BackendPersistentStorage::SaveApp(const ComAppCreate& create) const {
    const std::optional<AppInfoResponse> app = GetResponse(create);
    if (!app) return;
    // The answer holds just the app part, so it needs a whole user to go into. An older record is
    // migrated for this; with no record at all the answer is not stored.
    std::optional<UserInfoResponseV2> user = LoadOrMigrateUser();
    if (!user) return;
    user->App = app;
    SaveUserV2(user);
}

}
