// The ids of the messages between a built-in game and its host. Web pages send and hear the first three as well.
#pragma once
#include <string_view>

namespace kit::MessageId {

// ProtocolSession::Send writes the id into the message's "m" field, so these texts are part of the
// protocol: a constant can be renamed freely, but a changed text is no longer recognised by an end
// that keeps the old one.
inline constexpr std::string_view JsReady = "lc.w.js_ready", Initialize = "lc.u.initialize";
// The leading parts differ between ids, so none can be built from a common prefix.
inline constexpr std::string_view LaunchGame = "catalog.w.launch_game";

inline constexpr std::string_view GameInitialized = "game.bi.game_initialized", GameStarted = "game.bi.game_started";
inline constexpr std::string_view LoadProgress = "game.bi.load_progress", SaveProgress = "game.bi.save_progress";
inline constexpr std::string_view MigrateProgress = "game.bi.migrate_progress", OnProgressChanged = "game.bi.on_progress_changed";
inline constexpr std::string_view UpdateDifficulty = "game.bi.update_difficulty";
inline constexpr std::string_view HideBackButton = "game.bi.hide_back_button";
inline constexpr std::string_view ShowConnectionErrorPopup = "game.bi.show_connection_error_popup";

inline constexpr std::string_view SendAnalyticsEvent = "game.bi.send_analytics_event";
inline constexpr std::string_view SetAnalyticsProperties = "game.bi.set_analytics_properties";

// The "on_" belongs to the text of OnTakeGift, though the other gift requests have none.
inline constexpr std::string_view GetMetaInfo = "game.bi.get_meta_info", OnTakeGift = "game.bi.on_take_gift";
inline constexpr std::string_view ResetAvailableGift = "game.bi.reset_available_gift",
                                  UnlockNextGift = "game.bi.unlock_next_gift";

// With these a game asks for the way out.
inline constexpr std::string_view ExitGame = "game.bi.exit_game", ExitInMapFromGame = "game.bi.exit_in_map_from_game";
// Compare whole ids here: "game.bi.show_recommend_with" is also the beginning of the id for the
// variant without the button.
inline constexpr std::string_view ShowRecommendWithCatalogBtn = "game.bi.show_recommend_with_catalog_btn";
inline constexpr std::string_view ShowRecommendWithoutCatalogBtn = "game.bi.show_recommend_without_catalog_btn";

}
