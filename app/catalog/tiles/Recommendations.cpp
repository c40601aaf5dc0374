/*
 * Picks the contents of changing tiles from what is kept in storage. The index of the last
 * recommendation and the date of its last switch outlive the app's run, while the set of shown
 * indices lives only as long as the object and keeps one catalog from repeating a candidate too
 * early.
 */
#include "app/catalog/tiles/Recommendations.h"
#include "app/catalog/TileCatalogSettings.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include <regex>

using namespace engine;

namespace app::catalog {

using namespace TileCatalogSettings;

// Years and months are added by the calendar, the rest as seconds: "P1DT12H" gives (1 * 24 + 12) *
// 3600 = 129600. The lookaheads refuse a bare "P" and a "T" with nothing after it. Fields left out
// count as 0.
std::optional<DateTime> AfterPeriod(DateTime time, const std::string& period) {
    static const std::regex form(
        R"(P(?=.)(?:(\d{1,4})Y)?(?:(\d{1,5})M)?(?:(\d+)D)?(?:T(?=.)(?:(\d+)H)?(?:(\d+)M)?(?:(\d+(?:\.\d+)?)S)?)?)");
    constexpr std::size_t longest = 64;
    std::smatch fields;
    if (period.size() > longest || !std::regex_match(period, fields, form)) return std::nullopt;
    const auto field = [&](int index) { return ParseNumber(fields.str(index)).value_or(0); };
    const double seconds = ((field(3) * 24 + field(4)) * 60 + field(5)) * 60 + field(6);
    return time.AddMonths(int(field(1) * 12 + field(2))).AddSeconds(seconds);
}

const Item* Recommendations::Choose(const Item& recommendation) {
    const int count = int(recommendation.Content.size());
    if (count == 0) {
        LogError("[TileCatalogViewGenerator.GenerateRecommendedGameTitle] 0 tiles for recommendation");
        return nullptr;
    }
    int index = storage.ReadInt(LAST_RECOMMENDATION_TILE_INDEX).value_or(0);
    // The list may have become shorter since the index was stored.
    if (index < 0 || index >= count) index = 0;

    const DateTime now = DateTime::Now();
    const Result<DateTime> switched = FromJsonText<DateTime>(storage.ReadString(LAST_SWITCH_RECOMENDATION_TILE_DATE));
    const std::optional<DateTime> due = switched ? AfterPeriod(*switched, recommendation.SwitchPeriod) : std::nullopt;
    // However many periods have passed, it moves one step: with three candidates, index 2 goes to
    // 0. A malformed period gives no due time, so only a repeat within this object moves it on.
    const bool movesOn = (due && *due < now) || shown.contains(index);
    if (movesOn) index = (index + 1) % count;
    // Without a readable date the period starts now, and the stored candidate stays.
    if (movesOn || !switched) storage.SaveString(LAST_SWITCH_RECOMENDATION_TILE_DATE, ToJsonText(now));

    storage.SaveInt(LAST_RECOMMENDATION_TILE_INDEX, index);
    shown.insert(index);
    return &recommendation.Content[index];
}

std::optional<Item> Recommendations::LastLaunched(const CatalogConfig& config) const {
    const std::string text = storage.ReadString(LAST_LAUNCHED_GAME_TILE_DATA);
    if (text.empty()) return std::nullopt;
    const Result<Item> tile = FromJsonText<Item>(text);
    if (!tile) {
        LogError("[TileCatalogViewGenerator.GenerateLastLaunchedGameTile] deserialization last launched game tile data "
                 "exception: JsonException with message: " +
                 tile.Why());
        return std::nullopt;
    }
    // The stored copy is what gets returned; the configuration only confirms that its TechName
    // still exists.
    if (!std::ranges::count(config.Tiles(), tile->TechName, &Item::TechName)) return std::nullopt;
    return *tile;
}

}
