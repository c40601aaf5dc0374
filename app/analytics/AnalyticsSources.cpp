/*
 * Raises the event of a tapped game, with its parameters flattened to one text and the gamer
 * picked out of them.
 */
#include "app/analytics/AnalyticsSources.h"
#include "common/collections/DictUtils.h"

using namespace engine;

namespace app::CatalogAnalyticsEvents {

void RaiseMinigameTapped(const std::string& type, const common::EventParameters& gameParams) {
    MinigameTapped.Raise(type, true, common::DictUtils::DictToString(gameParams), GetGamerValue(gameParams));
}

// The first match wins: " Gamer " counts as well as "gamer".
std::string GetGamerValue(const common::EventParameters& gameParams) {
    for (const auto& [key, value] : gameParams)
        if (EqualsIgnoringCase(Trim(key), "gamer")) return value.Plain();
    return "";
}

}
