// Which dishes are bought, and which of them comes next. Dishes go by their names, which are also those of their pictures.
#pragma once
#include "games/diner/Config.h"

namespace diner {

struct DinerProgressData;

class DishService {
public:
    DishService(const GameConfig& config, const DinerProgressData& progress) : config(config), progress(progress) {}

    // All in the catalogue's order.
    const std::vector<DishConfig>& GetAllDishes() const { return config.dishes; }
    std::vector<DishConfig> GetPurchasedDishes() const { return Those(true); }
    std::vector<DishConfig> GetNotPurchasedDishes() const { return Those(false); }
    bool AllDishesPurchased() const { return Those(false).empty(); }

    std::string GetLastPurchasedDish() const { return GetRandomDish(1); }
    // One of the last `menuLength` that are bought.
    std::string GetRandomDish(int menuLength) const;
    // What a table waits for in vain goes first.
    std::string GetNextDishForRotation(const std::vector<std::string>& requested, const std::vector<std::string>& onCounter,
                                       float menuLength) const;

private:
    std::vector<DishConfig> Those(bool purchased) const;

    const GameConfig& config;
    const DinerProgressData& progress;
};

}
