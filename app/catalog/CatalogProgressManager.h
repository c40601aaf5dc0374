// The catalog's own progress: a text for each item, today the level of each island. Every change saves the whole record.
#pragma once
#include "common/services/IProgressProviderWrapper.h"
#include "engine/flow/Event.h"
#include "engine/storage/JsonRecord.h"
#include <map>
#include <set>

namespace app::catalog {

struct CatalogProgress {
    std::map<std::string, std::string> progress;
    void Describe(engine::JsonMembers& members) { members("ProgressData", progress); }
};

class CatalogProgressManager : public engine::Owner {
public:
    // The server's newer record has come in behind the device's.
    engine::Event<> changed;

    // Waits for the server only if the device has no record, and then a moment. One that is missing or cannot be read is replaced
    // by an empty one.
    engine::Task<> Initialize(std::shared_ptr<common::IProgressProviderWrapper> provider);
    bool Inited() const { return _catalogProgress.has_value(); }
    // Goes on when no newer record can come in any more.
    engine::Task<> Settled() const { return latestTaken; }

    std::string GetProgress(const std::string& itemId) const;
    void SetProgress(const std::string& itemId, const std::string& value);
    // For what the child did not earn. It is not saved while the server may hold a record that we have not seen.
    void SetDefault(const std::string& itemId, const std::string& value);

private:
    using Text = std::optional<std::string>;
    engine::Task<> TakeLatest(engine::Task<Text> latest);
    bool Write(const std::string& itemId, const std::string& value);
    void SaveProgress() const;

    std::shared_ptr<common::IProgressProviderWrapper> _progressProviderWrapper;
    std::optional<CatalogProgress> _catalogProgress;
    std::set<std::string> earned; // since the catalog was opened
    bool known = false;
    engine::Task<> latestTaken;
};

}
