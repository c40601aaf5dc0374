// Chooses what the changing tiles show: the recommendation of the day, and the game that was played last.
#pragma once
#include "app/catalog/config/CatalogConfig.h"
#include "common/services/IStorageManager.h"
#include "engine/base/DateTime.h"
#include <set>

namespace app::catalog {

// An ISO 8601 duration such as "P1DT12H" after a time; none if it is malformed.
std::optional<engine::DateTime> AfterPeriod(engine::DateTime time, const std::string& period);

// One serves one building of the catalog.
class Recommendations {
public:
    explicit Recommendations(common::IStorageManager& storage) : storage(storage) {}

    // Moves on to the next candidate when the period is over, or when this one is on show already. None without candidates.
    const Item* Choose(const Item& recommendation);
    // None if the catalog no longer has that tile.
    std::optional<Item> LastLaunched(const CatalogConfig& config) const;

private:
    common::IStorageManager& storage;
    std::set<int> shown;
};

}
