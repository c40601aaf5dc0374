// A web bundle on the content server: the game wrapper's pages, or one web game.
#pragma once
#include "engine/storage/JsonRecord.h"

namespace app {

struct WebBundleInfo {
    WebBundleInfo() = default;
    // Empty texts and a size below 1 are logged, and kept all the same.
    WebBundleInfo(std::string name, std::string version, std::string zip, std::int64_t zipSizeBytes, bool isGame);

    // The folder of the unpacked files: Zip without ".zip". It stays what it was when first asked for.
    const std::string& Url() const;
    std::string Manifest() const;
    std::string ToString() const;

    std::optional<std::string> Name, Version, Zip;
    std::int64_t ZipSizeBytes = 0;
    bool IsGame = false;
    void Describe(engine::JsonMembers& members);

private:
    mutable std::string url;
};

}
