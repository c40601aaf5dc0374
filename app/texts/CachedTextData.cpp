/*
 * Keeps the text configuration in a file, its hash in the preferences and a copy in memory. The
 * hash decides whether the file counts: saving sets it only after a good write, and resetting it
 * makes GetData answer none though the file is still there. The copy in memory is filled by the
 * first read.
 */
#include "app/texts/CachedTextData.h"
#include "common/log/DebugTag.h"
#include "common/log/DebugTarv.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/storage/Preferences.h"

using namespace engine;
using namespace common;

namespace app {

static constexpr char hashPreference[] = "TextLocalizationHash";
static constexpr char noHash[] = "empty";

CachedTextData& CachedTextData::Instance() {
    static CachedTextData instance;
    return instance;
}

std::optional<TextConfig> CachedTextData::GetData() {
    // Asked even when a copy is in memory, so that a reset hash takes effect at once.
    if (!DataExistsOnDisk()) return std::nullopt;
    return loaded ? loaded : TryToLoadFromDisk();
}

bool CachedTextData::DataExistsOnDisk() const {
    std::error_code unreachable;
    // With an error code the check does not throw; a path that cannot be examined counts as
    // absent.
    return GetHash() != noHash && std::filesystem::exists(GetFilePath(), unreachable);
}

std::optional<TextConfig> CachedTextData::TryToLoadFromDisk() {
    // An unreadable file is taken as empty text. If no configuration comes of it, nothing is kept
    // and the next GetData reads again.
    return loaded = ReadTextConfig(ReadFile(GetFilePath()).Or(""));
}

std::filesystem::path CachedTextData::GetFilePath() const {
    return PersistentFolder() / "TextLocalization.data";
}

std::string CachedTextData::GetHash() const {
    return Preferences::GetString(hashPreference, noHash);
}

void CachedTextData::SaveHash(const std::string& hash) {
    Preferences::SetString(hashPreference, hash);
}

void CachedTextData::ResetHash() {
    SaveHash(noHash);
}

void CachedTextData::SaveToDisk(const TextConfig& textConfig, const std::string& hash) {
    // After a failed write the file may hold anything, so the hash is reset and the file no longer
    // counts.
    SaveHash(TryToSaveToDisk(textConfig) ? hash : noHash);
}

bool CachedTextData::TryToSaveToDisk(const TextConfig& textConfig) {
    // Dropped before the write, so that the next GetData reads the new file and not the old copy.
    loaded.reset();
    const Result<> written = WriteFile(GetFilePath(), WriteTextConfig(textConfig));
    if (!written)
        DebugTarv::LogErrorFormat(DebugTag::Localization, "Localization.CachedTextData save on disk failed. StackTrace: {0}",
                                  written.Why());
    return bool(written);
}

}
