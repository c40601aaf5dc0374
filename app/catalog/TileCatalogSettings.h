// The names that the catalog shares with its configuration, with stored data and with the rest of the app.
#pragma once

namespace app::catalog::TileCatalogSettings {

// Reserved names in the configuration.
inline constexpr char DEV_RECOMMENDATION_TILES_NAME[] = "dev-recs";
inline constexpr char PROD_RECOMMENDATION_TILES_NAME[] = "prod-recs";
inline constexpr char LAST_GAME_TILE_NAME[] = "last-game";
inline constexpr char CROSS_PROMO_SECTION_NAME[] = "cross-promo";
inline constexpr char FIRST_ISLAND_ID[] = "gravik_island";

// Keys in the device's storage.
inline constexpr char LAST_LAUNCHED_GAME_TILE_DATA[] = "lastLaunchedGameTileData";
inline constexpr char LAST_SWITCH_RECOMENDATION_TILE_DATE[] = "lastSwitchRecomendationTileDate";
inline constexpr char LAST_RECOMMENDATION_TILE_INDEX[] = "lastRecommendationTileIndex";
inline constexpr char FIRST_TAP_ON_CROSS_PROMO_SESSION_INDEX[] = "firsTapOnCrossPromoSessionIndex";
inline constexpr char LAST_LAUNCHED_ISLAND_ID[] = "lastLaunchedIslandId";
inline constexpr char NEW_YEAR_ONBOARDING_COMPLETE_FLAG[] = "newYearOnboardingComplete";
inline constexpr char KEY_PRELOADED_GAMES[] = "PreloadedGames";
inline constexpr char KEY_SCROLL_POSITION[] = "scroll-position";
inline constexpr char WAS_RESET_FIRST_ISLAND[] = "WAS_RESET_FIRST_ISLAND";

// The islands' levels are saved like the progress of a game with this id.
inline constexpr char CATALOG_ITEM_ID[] = "cindralTileCatalog";
inline constexpr char CATALOG_BACKGROUND_MUSIC[] = "music_comics";
inline constexpr float MAX_LEVEL_CLICK_ANIMATION_DURATION = 9;
// The version, in digits only, that rebuilt the first island.
inline constexpr int NY_2024_25_UPDATE = 8923;

}
