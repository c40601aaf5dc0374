/*
 * Supplies a random id that is kept in the database, and the advertising id that the platform is
 * asked for. Both stay in memory once found, so later calls neither read nor ask again.
 */
#include "app/analytics/AnalyticsIds.h"
#include "app/data/RealmDatabase.h"
#include "common/Exception.h"
#include "common/log/DebugTarv.h"
#include "engine/device/DeviceId.h"

using namespace common;

namespace app {

std::string GUIDGenerator::NewGUID() {
    // The fixed 4 and the variant digit mark a random UUID of version 4.
    const auto digits = engine::RandomHexDigits;
    // One random digit picks one of four: "e" is 14, 14 % 4 is 2, which gives 'a'.
    const char variant = "89ab"[std::stoi(digits(1), nullptr, 16) % 4];
    return "guid_" + digits(8) + "-" + digits(4) + "-4" + digits(3) + "-" + variant + digits(3) + "-" + digits(12);
}

const std::string& GUIDManager::FetchGuid() {
    if (!guid.empty()) return guid;
    const engine::Result<std::string> stored = RealmDatabase::ReadString(STORAGE_KEY);
    guid = stored.Or("");
    if (!guid.empty()) return guid;
    guid = GUIDGenerator::NewGUID();
    if (stored) RealmDatabase::SaveString(STORAGE_KEY, guid); // one that cannot be read now counts again at the next start
    return guid;
}

bool AdvertisingIdFetcher::Load() {
    // Marked as asked before the query runs, so one that throws is not repeated either.
    if (std::exchange(asked, true)) return !id.empty();
    const auto warn = [](const std::string& text) {
        DebugTarv::LogWarning(DebugTag::Critical, "[AdvertisingIdFetcher.BeginLoad] RequestAdvertisingIdentifierAsync " + text);
    };
    try {
        // No answer leaves the id empty and Load returns false. An empty answer is replaced by a
        // fixed text, so Load returns true.
        if (const auto answer = query ? query() : std::nullopt)
            id = answer->empty() ? "advertising_id_tracking_disabled_by_user" : *answer;
        else warn("object getAdvertisingIdInfo is null");
    } catch (const std::exception&) {
        const Exception error = Exception::From(std::current_exception());
        warn("tracking catch exception = " + error.Message() + ". StackTrace = " + error.StackTrace());
    }
    return !id.empty();
}

}
