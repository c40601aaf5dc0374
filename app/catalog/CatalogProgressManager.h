// The catalog's own progress: a text for each item, today the level of each island. Every change saves the whole record.
#pragma once
#include "common/services/IProgressProviderWrapper.h"
#include "engine/storage/JsonRecord.h"
#include <map>

namespace app::catalog {

struct CatalogProgress {
    std::map<std::string, std::string> progress;
    void Describe(engine::JsonMembers& members) { members("ProgressData", progress); }
};

class CatalogProgressManager : public engine::Owner {
public:
    // A record that is missing or cannot be read is replaced by an empty one.
    engine::Task<> Initialize(std::shared_ptr<common::IProgressProviderWrapper> provider);
    bool Inited() const { return _catalogProgress.has_value(); }

    std::string GetProgress(const std::string& itemId) const;
    void SetProgress(const std::string& itemId, const std::string& value);
    // For what the child did not earn. It is not saved while the server may hold a record that we have not seen.
    void SetDefault(const std::string& itemId, const std::string& value);

private:
    bool Write(const std::string& itemId, const std::string& value);
    void SaveProgress() const;

    std::shared_ptr<common::IProgressProviderWrapper> _progressProviderWrapper;
    std::optional<CatalogProgress> _catalogProgress;
    bool known = false;
};

}
