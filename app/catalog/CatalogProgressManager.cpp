/*
 * Keeps the catalog's record in memory and writes all of it back through the provider. Initialize
 * must come first: it takes the device's record, the server's or an empty one, and if the server
 * is late, TakeLatest merges its answer in later. `known` tells whether an answer has come, and
 * `earned` which items must survive that merge.
 */
#include "app/catalog/CatalogProgressManager.h"
#include "app/catalog/TileCatalogSettings.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/flow/Clock.h"

using namespace engine;

namespace app::catalog {

using TileCatalogSettings::CATALOG_ITEM_ID;

// For a device without a record. The levels grow in when they come.
static constexpr double patienceForServer = 2;

// An empty text is simply no record; one that cannot be read is logged. Callers get none for both.
static std::optional<CatalogProgress> TryDeserializeProgress(const std::string& text) {
    if (text.empty()) return std::nullopt;
    const Result<CatalogProgress> record = FromJsonText<CatalogProgress>(text);
    if (record) return *record;
    LogError("[CatalogProgressManager.TryDeserializeProgress] deserialization progress exception. message: " + record.Why() +
             ". json: " + text);
    return std::nullopt;
}

Task<> CatalogProgressManager::Initialize(std::shared_ptr<common::IProgressProviderWrapper> provider) {
    _progressProviderWrapper = provider;
    const Task<Text> latest = provider->LoadProgress(CATALOG_ITEM_ID);
    if (!latest.Done()) _catalogProgress = TryDeserializeProgress(provider->StoredProgress(CATALOG_ITEM_ID).value_or(""));
    // Only the waiting ends after the 2 seconds. The load itself goes on, and TakeLatest picks up
    // its answer.
    if (!latest.Done() && !_catalogProgress) co_await FirstOf(*this, Task<>(latest), RealSeconds(patienceForServer));
    if (!latest.Done()) {
        // From here on the manager counts as initialized, though `known` is still false.
        if (!_catalogProgress) _catalogProgress.emplace();
        latestTaken = TakeLatest(latest);
        co_return;
    }
    const Text text = co_await latest;
    known = text.has_value();
    _catalogProgress = TryDeserializeProgress(text.value_or(""));
    if (_catalogProgress) co_return;
    _catalogProgress.emplace();
    // The empty record is saved only if an answer came. Otherwise it could overwrite a record on
    // the server that was not seen.
    if (known) SaveProgress();
}

// Another device may have built islands meanwhile. What the child has earned here since then stays on top of that.
Task<> CatalogProgressManager::TakeLatest(Task<Text> latest) {
    const Text text = co_await latest;
    known = text.has_value();
    std::optional<CatalogProgress> record = TryDeserializeProgress(text.value_or(""));
    // Without a readable answer the record in memory stays as it is.
    if (!record) co_return;
    for (const std::string& item : earned) {
        std::string& level = record->progress[item];
        const std::string& ours = _catalogProgress->progress[item];
        // The higher level wins: ours "3" against "2" gives "3", against "5" it stays "5". A
        // missing level or one that is no number counts as 0. Items set by SetDefault are not in
        // `earned`, so the server's value replaces them.
        if (ParseInt(ours).value_or(0) > ParseInt(level).value_or(0)) level = ours;
    }
    if (record->progress == _catalogProgress->progress) co_return;
    _catalogProgress = std::move(record);
    // Without earned items the record is just what the server sent, and needs no saving. The event
    // comes last, so listeners already read the merged levels.
    if (!earned.empty()) SaveProgress();
    changed.Raise();
}

// An unknown item gives an empty text, the same as before Initialize, but without an error.
std::string CatalogProgressManager::GetProgress(const std::string& itemId) const {
    if (!Inited()) {
        LogError("[CatalogProgressManager.GetProgress] CatalogProgressManager not initialized");
        return "";
    }
    const auto item = _catalogProgress->progress.find(itemId);
    return item == _catalogProgress->progress.end() ? "" : item->second;
}

void CatalogProgressManager::SetProgress(const std::string& itemId, const std::string& value) {
    if (!Write(itemId, value)) return;
    earned.insert(itemId);
    SaveProgress();
}

void CatalogProgressManager::SetDefault(const std::string& itemId, const std::string& value) {
    if (Write(itemId, value) && known) SaveProgress();
}

// Changes only the memory and tells whether it did; saving is left to the callers, whose rules
// differ.
bool CatalogProgressManager::Write(const std::string& itemId, const std::string& value) {
    if (!Inited()) LogError("[CatalogProgressManager.SetProgress] CatalogProgressManager not initialized");
    else if (itemId.empty()) LogError("[CatalogProgressManager.SetProgress] itemId is null or empty string");
    else _catalogProgress->progress[itemId] = value;
    return Inited() && !itemId.empty();
}

void CatalogProgressManager::SaveProgress() const {
    _progressProviderWrapper->SaveProgress(CATALOG_ITEM_ID, ToJsonText(*_catalogProgress));
}

}
