/*
 * Serves preferences under keys that web pages choose, and guards the app's own entries in the
 * same database. Every key first passes Refuses. A load then moves an old text from the engine's
 * preferences into the database, or reads the database directly; a save checks the room and the
 * outcome of the latest load before it writes. Loads and saves of texts share one mutex, which
 * also guards the set of unread keys.
 */
#include "app/data/PlayerPrefsHelper.h"
#include "app/data/RealmDatabase.h"
#include "common/log/Checks.h"
#include "engine/base/Strings.h"
#include "engine/storage/Preferences.h"
#include <mutex>
#include <set>

using namespace common;
using namespace engine;

namespace app::PlayerPrefsHelper {

namespace {

constexpr char noKeyToLoad[] = "key to load date is null or empty string";

// Keeps a save from slipping between the read and the write of a move.
std::recursive_mutex moving;
std::set<std::string, std::less<>> unread; // the keys whose latest load has failed

// The texts and integers that the app keeps for itself, in the database or among the engine's preferences.
// A "*" stands for any ending.
constexpr std::string_view ownKeys[] = {
    RealmDatabase::ACCESS_TOKEN_KEY,
    RealmDatabase::AB_TEST_KEY,
    RealmDatabase::DEFAULT_CFG_KEY,
    RealmDatabase::DEFAULT_CFG_CLUSTER_KEY,
    RealmDatabase::CATALOG_CONFIG_KEY,
    "User_*",
    "commandQueueOwner",
    "BackendStorageLastSaveDate",
    "debug_mask_tags",
    "am_fake_uid",
    "AnalyticsGuidKey",
    "ABTesting_UserTestsInfo",
    "timer_record_*",
    "LastLaunchVersion",
    "LastMigrationVersion",
    "onboardingCompleteFlag",
    "StaticContentHash",
    "TextLocalizationHash",
    "SetOfLoadingSceneLabels",
    "device_run_app_*",
    "CapabilitiesInited",
    "PermissionsRequested",
    "SpeechRecognitionPermissionsRequested",
    "first_trigger_notification_id",
    "second_day_notification_id",
    "third_day_notification_id",
    "fifth_day_notification_id",
    "DesktopPushToken",
    "SubscribedPush*",
    "PreloadedGames",
    "lastLaunchedGameTileData",
    "lastLaunchedIslandId*",
    "lastSwitchRecomendationTileDate",
    "lastRecommendationTileIndex",
    "firsTapOnCrossPromoSessionIndex",
    "newYearOnboardingComplete",
    "scroll-position",
};

// An entry with a star is compared by its beginning, the others in full and with case: "User_7" is
// caught by "User_*", but "abtest" is not caught by "abTest".
bool IsOwn(std::string_view key) {
    return std::ranges::any_of(ownKeys, [key](std::string_view own) {
        return own.ends_with('*') ? key.starts_with(own.substr(0, own.size() - 1)) : key == own;
    });
}

// Asks twice with different fallbacks. A stored text gives the same answer both times; a missing
// entry, or a number, gives "one" and "other", which differ. Numbers such as a volume setting are
// therefore not moved.
bool HoldsText(std::string_view key) {
    return Preferences::GetString(key, "one") == Preferences::GetString(key, "other");
}

bool Refuses(std::string_view key, std::string_view ifEmpty) {
    return CheckCritical(key.empty(), ifEmpty) || CheckWarning(IsOwn(key), "key is not a preference");
}

// A value that does not grow always fits.
bool HasRoomFor(std::string_view key, std::string_view value) {
    // This limit comes first, so it binds a value that does not grow as well.
    if (key.size() + value.size() > largestPreference) return false;
    const Result<std::string> before = RealmDatabase::ReadString(key);
    if (before && value.size() <= before->size()) return true;
    // The old value is not subtracted, so a growing value needs room for its full new size. With
    // 33,000,000 bytes used, 600,000 more pass the limit of 33,554,432 even if they replace
    // 500,000.
    return RealmDatabase::UsedSize().Or(0) + key.size() + value.size() <= largestDatabase;
}

// The old entry goes only when the database surely holds a value.
Result<std::string> MoveIntoDatabase(std::string_view key) {
    const Result<std::string> stored = RealmDatabase::ReadString(key);
    if (!stored) return stored;
    // An empty text in the database counts as none here, so the old preference wins over it.
    const std::string text = stored->empty() ? Preferences::GetString(key) : *stored;
    // If the save fails, the old entry stays and the next load tries the move again. The caller
    // gets the text either way.
    if (!stored->empty() || RealmDatabase::SaveString(key, text)) Preferences::DeleteKey(key);
    return text;
}

}

Result<std::string> LoadPrefs(std::string_view key) {
    if (Refuses(key, noKeyToLoad)) return std::string();
    const std::lock_guard held(moving);
    const Result<std::string> text = HoldsText(key) ? MoveIntoDatabase(key) : RealmDatabase::ReadString(key);
    if (text) unread.erase(std::string(key));
    else unread.emplace(key);
    return text;
}

bool SavePrefs(std::string_view key, std::optional<std::string_view> value) {
    if (Refuses(key, "key to save date is null or empty string")) return false;
    // This only warns. A null value is saved as an empty text.
    CheckWarning(!value || value->empty(), "value to save is noll or empty string");
    const std::lock_guard held(moving);
    if (CheckWarning(!HasRoomFor(key, value.value_or("")), "there is no room for this preference")) return false;
    return !unread.contains(key) && RealmDatabase::SaveString(key, value.value_or(""));
}

// Integers are not moved: only the database is asked, and no lock is needed for a single read.
Result<std::string> LoadIntPrefs(std::string_view key) {
    if (Refuses(key, noKeyToLoad)) return std::string();
    const auto number = RealmDatabase::ReadInt(key);
    if (!number) return Failure{number.Why()};
    return ToText(*number);
}

void DeleteAllPlayerPrefs() {
    Preferences::DeleteAll();
}

}
