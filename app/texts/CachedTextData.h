// A downloaded text table on disk. It counts only while a hash is stored for it.
#pragma once
#include "app/texts/TextConfig.h"
#include <filesystem>

namespace app {

class CachedTextData {
public:
    static CachedTextData& Instance();

    // The file is read once. One that cannot be read counts as none.
    std::optional<TextConfig> GetData();
    bool DataExistsOnDisk() const;
    std::optional<TextConfig> TryToLoadFromDisk();
    std::filesystem::path GetFilePath() const;

    // "empty" while there is none.
    std::string GetHash() const;
    void SaveHash(const std::string& hash);
    void ResetHash();

    // After a failure the hash is reset.
    void SaveToDisk(const TextConfig& textConfig, const std::string& hash);
    bool TryToSaveToDisk(const TextConfig& textConfig);

private:
    std::optional<TextConfig> loaded;
};

}
