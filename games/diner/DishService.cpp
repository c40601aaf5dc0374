/*
 * Splits the catalogue into bought and unbought dishes by the progress, and picks the next dish:
 * first one that a table lacks, else a random one of the newest.
 */
#include "games/diner/DishService.h"
#include "engine/base/Random.h"
#include "games/diner/Records.h"
#include <cmath>

namespace diner {

std::vector<DishConfig> DishService::Those(bool purchased) const {
    std::vector<DishConfig> those = config.dishes;
    std::erase_if(those, [&](const DishConfig& dish) { return progress.IsDishPurchased(dish) != purchased; });
    return those;
}

std::string DishService::GetRandomDish(int menuLength) const {
    const std::vector<DishConfig> bought = GetPurchasedDishes();
    const int count = int(bought.size());
    // At least one dish must be bought. With five bought and a length of 2, the index is 4 or 3; a
    // length of 0 counts as 1.
    return bought.at(count - 1 - engine::RandomInteger(0, std::max(1, std::min(count, menuLength)))).name;
}

std::string DishService::GetNextDishForRotation(const std::vector<std::string>& requested,
                                                const std::vector<std::string>& onCounter, float menuLength) const {
    for (const std::string& dish : requested)
        if (std::ranges::count(onCounter, dish) == 0) return dish;
    return GetRandomDish(int(std::nearbyint(menuLength)));
}

}
