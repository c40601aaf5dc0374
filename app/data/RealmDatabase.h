// The only gate to the local database. Any thread may call, and each operation is one transaction.
// A failure is logged and shows in the answer: saves give false and leave the old value, and reads give a Failure, which never
// means that nothing is stored. Whoever would write what is missing must ask first whether the read has succeeded.
#pragma once
#include "app/wire/GamesDifficulty.h"
#include "app/wire/UserParentData.h"
#include "engine/flow/Task.h"

namespace app::RealmDatabase {

inline constexpr char AB_TEST_KEY[] = "abTest";
inline constexpr char DEFAULT_CFG_KEY[] = "default-config";
inline constexpr char DEFAULT_CFG_CLUSTER_KEY[] = "default-config-cluster";
inline constexpr char CATALOG_CONFIG_KEY[] = "catalog-config";
inline constexpr char USER_KEY[] = "User";
inline constexpr char VENTREL_CACHE_KEY[] = "ventrelCacheExists";
// The text under this key, the parent's access token, is stored encrypted. Never let a page choose this key.
inline constexpr char ACCESS_TOKEN_KEY[] = "hkqjdx_xjaai_oju";

// Texts, integers and flags have their keys to themselves. Remove answers whether there was such a record.
bool SaveString(std::string_view key, std::optional<std::string_view> value);
engine::Result<std::string> ReadString(std::string_view key, std::string_view ifMissing = "");
// For those who must tell a missing text from an empty one.
engine::Result<std::optional<std::string>> FindString(std::string_view key);
bool RemoveString(std::string_view key);
bool SaveInt(std::string_view key, int value);
engine::Result<std::optional<int>> ReadInt(std::string_view key);
bool RemoveInt(std::string_view key);
bool SaveBool(std::string_view key, bool value);
engine::Result<std::optional<bool>> ReadBool(std::string_view key);

// The texts are empty while nothing is stored.
engine::Result<std::string> GetAbTest();
bool SaveAbTest(std::string_view abTest);
engine::Result<std::string> LoadCatalogConfig();
bool SaveCatalogConfig(std::string_view json);
engine::Result<std::string> LoadDefaultConfig();
bool SaveDefaultConfig(std::string_view json);
engine::Result<std::string> LoadUser(std::int64_t puid);
bool SaveUser(std::int64_t puid, std::string_view serializedUser);
std::string VersionSupportedKey(std::string_view version);
engine::Result<std::optional<bool>> GetVersionSupported(std::string_view version);
bool SaveVersionSupported(std::string_view version, bool supported);
engine::Result<bool> GetVentrelCacheFlag();
bool SetVentrelCacheFlag(bool exists);

struct WebGlGameSave {
    std::optional<std::string> data;
    std::int64_t timeStamp = 0; // Unix seconds
    // The server's copy that was last seen, and since when it is known, in Unix seconds; none while there was none to see.
    std::optional<std::string> continues = {};
    std::int64_t continuesSince = 0;
    // What was last on its way to the server, which may have it or not.
    std::optional<std::string> sent = {};
    bool operator==(const WebGlGameSave&) const = default;
};
enum class Overwrite { Always, UnlessNewer };
bool SaveWebGlGameData(std::string_view id, std::optional<std::string_view> data, std::int64_t timeStamp,
                       Overwrite overwrite = Overwrite::Always);
bool SaveWebGlGameData(std::string_view id, const WebGlGameSave& save);
engine::Result<std::optional<WebGlGameSave>> ReadWebGlGameData(std::string_view id);
// The ids that begin so, of saves that the server's copy is not known to equal.
engine::Result<std::vector<std::string>> FindUnsentGameData(std::string_view idPrefix);

// The commands that wait for the back end: a record for each, in their order. None is returned for one that was not stored.
struct QueuedCommand {
    std::int64_t record = 0;
    std::string text; // JSON
};
engine::Result<std::vector<QueuedCommand>> LoadCommands(std::string_view queue);
std::optional<std::int64_t> AddCommand(std::string_view queue, std::string_view text);
bool ChangeCommand(std::int64_t record, std::string_view text);
bool RemoveCommands(const std::vector<std::int64_t>& records);
// The same as one list, the form of earlier versions.
bool SaveCommandQueue(std::string_view id, std::optional<std::string_view> serializedCommands);
engine::Result<std::optional<std::string>> LoadCommandQueue(std::string_view id);

// Only files of the older account scheme have these two (see DataMigration).
struct UserChildSave {
    std::int64_t id = 0;
    std::optional<std::string> name, gender, ageCategory;
    std::vector<std::string> tags;
    std::int64_t birthDate = 0; // ticks
    std::optional<std::string> totalGamesDifficulty;
};
engine::Result<std::optional<UserChildSave>> GetUserChildSave(std::int64_t id);
engine::Result<std::optional<UserParentData>> GetUserParentSave();

// The data is a GamesDifficultyResponse as JSON, and is stored unread.
bool SaveDifficultyOfGames(std::int64_t uid, std::string_view data);
engine::Result<std::optional<GamesDifficultyResponse>> GetDifficultyOfGames(std::int64_t uid);
// A user without stored difficulties starts from the built-in ones for the age in their child record. Only users of the
// older account scheme have one; for all others it is the age that the caller knows.
void SaveDifficultyOfGame(std::int64_t uid, const std::string& gameId, const std::string& difficulty, Language language,
                          std::optional<AgeCategoryV2_0> knownAge = {});

// What is stored outlasts the program at once, and a power cut soon after: a worker brings it to the disk, so that no frame
// waits. True when that is done for all that was stored before.
engine::Task<bool> Synced();
// What all records take up, in bytes.
engine::Result<std::size_t> UsedSize();
// Deletes every record, or none. Alone of all operations, it throws if the database cannot be opened or locked.
bool RemoveAll();
// Closes the calling thread's connection; those of other threads close when these end.
void Dispose();

}
