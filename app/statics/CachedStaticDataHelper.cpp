/*
 * Keeps the content in a cache file and its hash in the preferences. Save writes the file and then
 * the hash; Load compares the hash before it touches the file, so the two must change in that
 * order.
 */
#include "app/statics/CachedStaticDataHelper.h"
#include "common/files/SystemUtils.h"
#include "common/log/DebugTarv.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"

using namespace engine;
using namespace common;

namespace app::CachedStaticDataHelper {

namespace {
constexpr char hashPreference[] = "StaticContentHash";
}

void Save(const std::string& hash, std::string_view serializedStaticData) {
    const Result<> written = WriteFile(GetFilePath(), serializedStaticData);
    if (written) return SaveHash(hash); // only now, or old content would count as new
    DebugTarv::LogErrorFormat(DebugTag::Client, "StaticContentLoader save json to disk failed. StackTrace: {0}", written.Why());
}

std::optional<GameStatic> Load(const std::string& hash) {
    // Another hash costs neither reading nor parsing.
    if (hash != GetCachedHash()) return std::nullopt;
    const Result<std::string> text = ReadFile(GetFilePath());
    // A failed read is passed on as a failed bundle, so both kinds of failure reach the one log
    // line below.
    const Result<GameStatic> bundle = text ? FromJsonText<GameStatic>(*text, JsonSerializerSettings) : Failure{text.Why()};
    if (bundle) return *bundle;
    DebugTarv::LogErrorFormat(DebugTag::Client, "StaticContentLoader Load from disk failed. StackTrace: {0}", bundle.Why());
    return std::nullopt;
}

std::string GetCachedHash() {
    // Looks only at the preference: "empty" means that no hash has been saved yet.
    return Preferences::GetString(hashPreference, "empty");
}

void SaveHash(const std::string& hash) {
    Preferences::SetString(hashPreference, hash);
}

std::string GetFilePath() {
    return SystemUtils::GetPathInCache("StaticContentConfigs.data");
}

}
