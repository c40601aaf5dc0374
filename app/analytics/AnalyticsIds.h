// The ids by which analytics knows this installation and this device. Main thread only.
#pragma once
#include "engine/base/Result.h"
#include <functional>

namespace app {

namespace GUIDGenerator {
// "guid_" and a random UUID.
std::string NewGUID();
}

// The id is made at the first start, and lasts as long as the database.
class GUIDManager {
public:
    static constexpr char STORAGE_KEY[] = "AnalyticsGuidKey";
    const std::string& FetchGuid();

private:
    std::string guid;
};

class AdvertisingIdFetcher {
public:
    // The platform's answer; none if it has no such service, as a desktop has not.
    using Query = std::function<std::optional<std::string>()>;
    explicit AdvertisingIdFetcher(Query query = {}) : query(std::move(query)) {}

    // Asks only once, and says whether that worked.
    bool Load();
    const std::string& AdvertisingID() const { return id; }

private:
    Query query;
    std::string id;
    bool asked = false;
};

}
