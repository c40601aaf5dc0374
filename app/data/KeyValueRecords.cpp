// RealmDatabase: texts, integers and flags under keys.
#include "app/data/DatabaseHandle.h"
#include "app/data/RealmDatabase.h"
#include "common/Exception.h"
#include "common/log/DebugTarv.h"
#include "engine/base/Log.h"
#include "engine/storage/KeyStore.h"

using namespace common;
using namespace engine;

namespace app::RealmDatabase {

namespace {

// What differs between the three kinds of values.
struct Kind {
    // The long name goes into failure reports and the short one into breadcrumbs, so both
    // spellings have to be kept when a kind is added.
    std::string_view name, shortName; // as logs and breadcrumbs call it
    std::string_view select, upsert, remove;
};

// The numbered parameters let the upsert use the value twice, for the insert and for the update,
// while it is bound once. Saving under an existing key therefore overwrites its row instead of
// failing on the duplicate.
constexpr Kind texts{"String", "Str", "SELECT data FROM StringPersistedData WHERE _id = ?",
                     "INSERT INTO StringPersistedData (_id, data) VALUES (?1, ?2) ON CONFLICT DO UPDATE SET data = ?2",
                     "DELETE FROM StringPersistedData WHERE _id = ?"};
constexpr Kind integers{"Int", "Int", "SELECT data FROM IntPersistedData WHERE _id = ?",
                        "INSERT INTO IntPersistedData (_id, data) VALUES (?1, ?2) ON CONFLICT DO UPDATE SET data = ?2",
                        "DELETE FROM IntPersistedData WHERE _id = ?"};
// There is no statement for removing a flag. The last member stays an empty view, so this kind
// must not be passed to Remove.
constexpr Kind flags{"Bool", "Bl", "SELECT data FROM BoolPersistedData WHERE _id = ?",
                     "INSERT INTO BoolPersistedData (_id, data) VALUES (?1, ?2) ON CONFLICT DO UPDATE SET data = ?2"};

// Tells an encrypted token from one that an earlier version kept in the clear.
constexpr std::string_view encryptedMarker = "encrypted-1:";

// The default for the error is evaluated where the call stands. Inside a catch block it picks up
// the exception being handled; a caller outside of one has to pass its own. The value becomes part
// of the report's text, so a secret must not be handed over in the clear.
template <class Value>
void ReportSave(const Kind& kind, std::string_view key, const Value& value, std::exception_ptr error = std::current_exception()) {
    ReportDatabaseFailure(Format("[RealmDatabase.Save{0}] Exception on save key = {1} and value = {2}. ", kind.name, key, value),
                          error);
}

// Reports and hands back the same error as a Failure, so that a caller can return it in one
// statement.
Failure ReportRead(const Kind& kind, std::string_view key, std::exception_ptr error = std::current_exception()) {
    ReportDatabaseFailure(Format("[RealmDatabase.Read{0}] Exception on read key = {1}. ", kind.name, key), error);
    return {Describe(error)};
}

// Exceptions end here: the caller gets false after a report, otherwise whatever the write
// answered. The closing breadcrumb is left in both cases.
template <class Value> bool Save(const Kind& kind, std::string_view key, const Value& value) {
    LeaveBreadcrumb({"[Sv", kind.shortName, "] START key:", key});
    bool saved = false;
    try {
        saved = DatabaseHandle().Write(kind.upsert, {key, value});
    } catch (const std::exception&) {
        ReportSave(kind, key, value);
    }
    LeaveBreadcrumb({"[Sv", kind.shortName, "] END key:", key});
    return saved;
}

// The member pointer picks the getter, and with it the type of the value. There are three
// outcomes: a Failure if the database threw, an empty optional if there is no row or the getter
// finds nothing in it, and otherwise the value.
template <class Value>
Result<std::optional<Value>> Read(const Kind& kind, std::string_view key, std::optional<Value> (SqlRow::*column)(int) const) {
    LeaveBreadcrumb({"[Rd", kind.shortName, "] START key:", key});
    try {
        // A read that throws here skips the closing breadcrumb, so a START without its END marks a
        // failed read.
        const std::optional<SqlRow> row = DatabaseHandle()->First(kind.select, {key});
        LeaveBreadcrumb({"[Rd", kind.shortName, "] END key:", key});
        return row ? (*row.*column)(0) : std::nullopt;
    } catch (const std::exception&) {
        return ReportRead(kind, key);
    }
}

bool Remove(const Kind& kind, std::string_view key) {
    try {
        return DatabaseHandle().Write(kind.remove, {key});
    } catch (const std::exception&) {
        ReportDatabaseFailure(Format("[RealmDatabase.Remove{0}] Exception on remove! key = {1}. ", kind.name, key));
        return false;
    }
}

// True means that the caller must stop.
bool RefusesEmptyKey(std::string_view key, std::string_view operation) {
    if (key.empty()) DebugTarv::LogWarningFormat(DebugTag::Client, "[RealmDatabase.{0}] key is null or empty string", operation);
    return key.empty();
}

// Encrypting and decrypting both fetch the key here. Under a different key name, tokens that are
// already stored could no longer be read.
Result<SecretKey> TokenKey() {
    return FileKeyStore().Key("account-token");
}

// None, after a report, if there is no key to encrypt with.
std::optional<std::string> EncryptToken(std::string_view token) {
    const Result<SecretKey> key = TokenKey();
    // A missing key becomes a failed encryption that carries the key's reason, so the one check
    // below covers both cases.
    const Result<std::string> encrypted = key ? Encrypt(*key, token) : Failure{key.Why()};
    if (encrypted) return std::string(encryptedMarker) + *encrypted;
    // The report gets an empty value in place of the token, which keeps the clear text out of it.
    // No exception is being handled at this point, so one is made from the reason.
    ReportSave(texts, ACCESS_TOKEN_KEY, "", std::make_exception_ptr(Exception(encrypted.Why())));
    return std::nullopt;
}

// Replaces a clear token in its row by the encrypted one. If that fails, the clear token stays,
// and the next read comes through here again because the marker is still missing.
void EncryptStoredToken(std::string_view clear) {
    const std::optional<std::string> encrypted = EncryptToken(clear);
    if (!encrypted) return;
    try {
        const DatabaseHandle database;
        // A token that was saved meanwhile stays.
        database.Write("UPDATE StringPersistedData SET data = ? WHERE _id = ? AND data = ?",
                       {encrypted, ACCESS_TOKEN_KEY, clear});
        // With a write-ahead log, SQLite puts the changed page into the log first, and the
        // database file keeps the old page with the clear token until the log is carried over.
        // That is why this follows the update.
        Sqlite::EmptyLog(DatabaseHandle::File());
    } catch (const std::exception&) {
        // Only the encrypted form is reported, not the clear one.
        ReportSave(texts, ACCESS_TOKEN_KEY, encrypted);
    }
}

// The marker alone decides. A stored "abc" has none, so it is encrypted in place and returned as
// it is. From "encrypted-1:XYZ" the 12 characters of the marker are cut off, and "XYZ" is
// decrypted.
Result<std::optional<std::string>> TokenOf(const std::string& stored) {
    if (!stored.starts_with(encryptedMarker)) {
        // The answer does not depend on this step: the caller gets the token even if it could not
        // be encrypted.
        EncryptStoredToken(stored);
        return std::optional(stored);
    }
    const Result<SecretKey> key = TokenKey();
    const Result<std::string> token = key ? Decrypt(*key, stored.substr(encryptedMarker.size())) : Failure{key.Why()};
    // A token that cannot be decrypted is a failure, not a missing token, and its row is left as
    // it is.
    if (!token) return ReportRead(texts, ACCESS_TOKEN_KEY, std::make_exception_ptr(Exception(token.Why())));
    return std::optional(*token);
}

std::string UserKey(std::int64_t puid) {
    return Format("{0}_{1}", USER_KEY, puid);
}

}

// Only a token with content is encrypted. A null or empty one is stored without the marker, and
// FindString hands such a value back without looking for one.
bool SaveString(std::string_view key, std::optional<std::string_view> value) {
    if (key != ACCESS_TOKEN_KEY || !value || value->empty()) return Save(texts, key, value);
    const std::optional<std::string> encrypted = EncryptToken(*value);
    // Without an encrypted form nothing is written: the previous token stays, and the clear one
    // does not reach the database.
    return encrypted && Save(texts, key, encrypted);
}

// Keeps "no value" apart from an empty text, which ReadString can do only through its fallback.
Result<std::optional<std::string>> FindString(std::string_view key) {
    auto stored = Read(texts, key, &SqlRow::Text);
    if (key == ACCESS_TOKEN_KEY && stored && !IsNullOrEmpty(*stored)) return TokenOf(**stored);
    return stored;
}

// The fallback stands in for a missing value only. A stored empty text comes back empty, and a
// failed read stays a Failure instead of turning into the fallback.
Result<std::string> ReadString(std::string_view key, std::string_view ifMissing) {
    auto text = FindString(key);
    if (!text) return Failure{text.Why()};
    return *text ? std::move(**text) : std::string(ifMissing);
}

bool RemoveString(std::string_view key) {
    return Remove(texts, key);
}

bool SaveInt(std::string_view key, int value) {
    return Save(integers, key, value);
}

Result<std::optional<int>> ReadInt(std::string_view key) {
    const auto stored = Read(integers, key, &SqlRow::Integer);
    if (!stored) return Failure{stored.Why()};
    return *stored ? std::optional(int(**stored)) : std::nullopt;
}

bool RemoveInt(std::string_view key) {
    return Remove(integers, key);
}

// An empty key is refused before the database is touched. Texts and integers have no such check
// here.
bool SaveBool(std::string_view key, bool value) {
    return !RefusesEmptyKey(key, "SaveBool") && Save(flags, key, value);
}

// An empty key answers like a key without a value, not like a failed read.
Result<std::optional<bool>> ReadBool(std::string_view key) {
    if (RefusesEmptyKey(key, "ReadBool")) return std::optional<bool>();
    const auto stored = Read(flags, key, &SqlRow::Integer);
    if (!stored) return Failure{stored.Why()};
    // Flags are stored as integers, and any number but 0 reads as true.
    return *stored ? std::optional(**stored != 0) : std::nullopt;
}

Result<std::string> GetAbTest() {
    return ReadString(AB_TEST_KEY);
}

bool SaveAbTest(std::string_view abTest) {
    return SaveString(AB_TEST_KEY, abTest);
}

Result<std::string> LoadCatalogConfig() {
    return ReadString(CATALOG_CONFIG_KEY);
}

bool SaveCatalogConfig(std::string_view json) {
    return SaveString(CATALOG_CONFIG_KEY, json);
}

Result<std::string> LoadDefaultConfig() {
    return ReadString(DEFAULT_CFG_KEY);
}

bool SaveDefaultConfig(std::string_view json) {
    return SaveString(DEFAULT_CFG_KEY, json);
}

Result<std::string> LoadUser(std::int64_t puid) {
    return ReadString(UserKey(puid));
}

bool SaveUser(std::int64_t puid, std::string_view serializedUser) {
    return SaveString(UserKey(puid), serializedUser);
}

// The version follows without a separator: "1.2" gives "versionSupported1.2". The key is never
// empty, even for an empty version, so the check for empty keys does not stop it.
std::string VersionSupportedKey(std::string_view version) {
    return "versionSupported" + std::string(version);
}

Result<std::optional<bool>> GetVersionSupported(std::string_view version) {
    return ReadBool(VersionSupportedKey(version));
}

bool SaveVersionSupported(std::string_view version, bool supported) {
    return SaveBool(VersionSupportedKey(version), supported);
}

// A flag that was never stored reads as false, while a failed read stays a Failure, so callers can
// tell the two apart.
Result<bool> GetVentrelCacheFlag() {
    const auto stored = ReadBool(VENTREL_CACHE_KEY);
    if (!stored) return Failure{stored.Why()};
    return stored->value_or(false);
}

bool SetVentrelCacheFlag(bool exists) {
    return SaveBool(VENTREL_CACHE_KEY, exists);
}

}
