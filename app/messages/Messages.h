// Every message that pages, built-in games and the app exchange. A new one needs one line in the table, and a service that acts
// on it.
#pragma once
#include "app/loop/session/CatalogLaunchGameMessage.h"
#include "app/messages/MessageBase.h"
#include "kit/MessageIds.h"

// M(record, id, fields), where a field is F(type, name) or F(type, name, what it is when absent). Its name is its JSON key.
// clang-format off
#define PAGE_MESSAGES(M, F) \
    /* A page's start */ \
    M(LcJsReadyMessage, MessageId::JsReady) \
    M(LcInitializedMessage, "lc.w.initialized") \
    M(LcSetVisibleMessage, "lc.u.set_visible") \
    \
    /* Sounds */ \
    M(PlaySoundMessage, "system.w.play_sound", F(Text, soundId) F(Text, channel, "FX") F(bool, loop)) \
    M(PauseSoundMessage, "system.w.pause_sound", F(Text, soundId) F(Text, channel, "FX")) \
    M(UnpauseSoundMessage, "system.w.unpause_sound", F(Text, soundId) F(Text, channel, "FX")) \
    M(StopSoundMessage, "system.w.stop_sound", F(Text, soundId) F(Text, channel, "FX")) \
    M(SoundPlayedMessage, "system.u.sound_played", F(Text, soundId) F(Text, channel)) \
    \
    /* Preferences */ \
    M(SystemLoadPrefsMessage, "system.w.player_prefs.load", F(Text, key)) \
    M(SystemPrefsLoadedMessage, "system.u.player_prefs.loaded", F(Text, key) F(MaybeText, value)) \
    M(SystemSavePrefsMessage, "system.w.player_prefs.save", F(Text, key) F(Text, value)) \
    M(SystemPrefsSavedMessage, "system.u.player_prefs.saved", F(Text, key)) \
    \
    /* The account and the device */ \
    M(SystemLogMessage, "system.w.log", F(Text, text) F(Text, type)) \
    M(SystemGetParentTokenMessage, "system.w.get_parent_token") \
    M(SystemGetChildTokenMessage, "system.w.get_child_token") \
    M(SystemSendParentUserTokenMessage, "system.u.send_parent_user_token", F(Text, authorizationToken)) \
    M(SystemOpenUrlExternalMessage, "system.w.open_url_ext", F(Text, url)) \
    M(RequestPushNotificationsPermissionMessage, "system.w.request_push_notifications_permission") \
    M(SystemRequestPushNotificationsPermissionMessage, "system.u.push_notifications_permission_state", F(Text, state)) \
    M(SkipRequestPermissionMessage, "system.w.skip_request_permission", F(Texts, permissionTypes)) \
    M(ShowConsole, "system.w.show_console") \
    M(SystemInitFbCloudMessagingMessage, "system.w.init_fb_cloud_messaging") \
    M(RestartApplicationMessage, "system.w.restart_app") \
    M(SystemCloseWvMessage, "system.w.close_wv") \
    M(SystemConnectionStatusChanged, "system.u.connection_status_changed", F(Text, status)) \
    M(SystemHomeIconCreatedResult, "system.u.home_icon_created", F(bool, result)) \
    \
    /* The play-time limit */ \
    M(TimerInitTimerMessage, "timer.u.init_timer", F(bool, status) F(float, timeToEnd) F(Texts, activities)) \
    M(TimerTimerSetMessage, "timer.u.timer_set", F(Text, data)) \
    M(TimerTimerDisabledMessage, "timer.u.timer_disabled") \
    M(TimerParentControlPagePushMessage, "timer.u.parent_control_page_push") \
    M(TimerTimerBlockPagePushMessage, "timer.u.block_page_push", F(Texts, activities)) \
    M(TimerSetMessage, "timer.w.set_timer", F(Texts, activities) F(int, lastTimerValue)) \
    M(TimerDisableTimerMessage, "timer.w.disable_timer") \
    M(TimerParentControlClosedMessage, "timer.w.parent_control_closed") \
    \
    /* The catalog */ \
    M(CatalogDownloadGameMessage, "catalog.w.download_game", F(Text, gameId)) \
    M(CatalogGameStatusChangedMessage, "catalog.u.game_status_changed", F(Text, gameId) F(Value, status)) \
    M(CatalogAllGameStatusChangedMessage, "catalog.u.all_games_status_changed") \
    M(CatalogFailDownloadingGameMessage, "catalog.u.fail_downloading_game", F(Text, gameId)) \
    M(CatalogShowExitAnimationMessage, "catalog.u.show_exit_animation") \
    M(CatalogShowEnterAnimationMessage, "catalog.u.show_enter_animation") \
    M(InitTilesMessage, "catalog.u.init_tiles_simple", F(Value, tiles)) \
    M(TransitionStartAnimationCompleteMessage, "transition.w.start_animation_complete") \
    M(TransitionExitAnimationCompleteMessage, "transition.w.exit_animation_complete") \
    \
    /* Analytics */ \
    M(SendAnalyticsEventIncomingMessage, "analytics.w.send_event", F(Text, eventName) F(Values, data)) \
    M(SetAnalyticsUserPropertyIncomingMessage, "analytics.w.set_user_property", F(Text, propertyName) F(Value, data)) \
    M(SetAnalyticsUserPropertiesIncomingMessage, "analytics.w.set_user_properties", F(Values, properties)) \
    \
    /* Web games, and the answers to games of both kinds */ \
    M(SaveProgressIncomingMessage, "game.w.save_progress", F(Text, progress)) \
    M(SavedProgressMessage, "game.u.saved_progress", F(bool, success)) \
    M(LoadProgressIncomingMessage, "game.w.load_progress") \
    M(LoadedProgressMessage, "game.u.loaded_progress", F(Text, progress)) \
    M(MigratedProgressMessage, "game.u.migrated_progress", F(bool, migrated) F(Text, progress)) \
    M(ExitGameIncomingMessage, "game.w.exit_game") \
    M(GameEndIncomingMessage, "game.w.game_end", F(bool, isWin, true)) \
    M(UpdateGameDifficultyIncomingMessage, "game.w.update_difficulty", F(Text, difficulty)) \
    M(PauseGameMessage, "game.u.pause", F(bool, active)) \
    \
    /* Built-in games */ \
    M(GameInitializedMessage, MessageId::GameInitialized) \
    M(GameStartedMessage, MessageId::GameStarted) \
    M(LoadBuildInGameProgressIncomingMessage, MessageId::LoadProgress) \
    M(SaveBuildInGameProgressIncomingMessage, MessageId::SaveProgress, F(Text, progress)) \
    M(MigrateBuildInGameProgressIncomingMessage, MessageId::MigrateProgress, F(Text, oldGameId)) \
    M(OnProgressChanged, MessageId::OnProgressChanged, F(int, progress)) \
    M(ExitFromBuildInGameIncomingMessage, MessageId::ExitGame, F(bool, levelComplete)) \
    M(ExitInMapFromGameIncomingMessage, MessageId::ExitInMapFromGame, F(bool, success)) \
    M(HideBackButtonIncomingMessage, MessageId::HideBackButton) \
    M(SendBuildInGameAnalyticsEventIncomingMessage, MessageId::SendAnalyticsEvent, F(Text, eventName) F(Text, parameters)) \
    M(SetBuildInGameAnalyticsEventPropertiesIncomingMessage, MessageId::SetAnalyticsProperties, F(Text, data) F(int, clear)) \
    M(UpdateGameDifficultyMessage, MessageId::UpdateDifficulty, F(Text, difficulty)) \
    M(ShowConnectionErrorPopupIncomingMessage, MessageId::ShowConnectionErrorPopup) \
    M(ShowRecommendationScreenWithCatalogButtonIncomingMessage, MessageId::ShowRecommendWithCatalogBtn) \
    M(ShowRecommendationScreenWithoutCatalogButtonIncomingMessage, MessageId::ShowRecommendWithoutCatalogBtn) \
    M(GameTakeGiftMessage, MessageId::OnTakeGift) \
    M(GameGetMetaInfoMessage, MessageId::GetMetaInfo) \
    M(ResetAvailableGift, MessageId::ResetAvailableGift) \
    M(UnlockNextGift, MessageId::UnlockNextGift)
// clang-format on

namespace app {

namespace message_fields {

namespace MessageId = kit::MessageId;
using Text = std::string;
using MaybeText = std::optional<std::string>;
using Texts = std::vector<std::string>;
using Value = engine::Json;
using Values = engine::Json::Members;

// The third argument of F, if there is one, goes into the braces: F(Text, channel, "FX") becomes
// Text channel{"FX"}, and F(bool, loop) becomes bool loop{}, which is false. So no field is left
// without a value, and a message read from a text that lacks the member keeps what stands here. A
// play_sound without a channel is therefore one for "FX".
#define DECLARE_FIELD(Type, name, ...) Type name{__VA_ARGS__};
// Makes a plain aggregate, without a constructor or a virtual method, because MessageOf fills it
// by braces from its arguments. The order of the fields in the table is thus the order of the
// arguments wherever a message is made. If two fields of the same type change places, calls such
// as SystemPrefsSavedMessage(key) are not affected, but those that pass both still compile and
// give each the other's value.
#define DECLARE_FIELDS(Name, id, ...)                                                                                            \
    struct Name {                                                                                                                \
        static constexpr std::string_view ID = id;                                                                               \
        __VA_ARGS__                                                                                                              \
        void Describe(engine::JsonMembers& members);                                                                             \
    };
// The first use of the table: one record for each line, such as message_fields::PauseGameMessage
// with its ID and active. The short type names above have to come before it, as the fields are
// declared with them. The same lines are used again below for the names of the messages, and in
// Messages.cpp for the Describe methods and the registry.
PAGE_MESSAGES(DECLARE_FIELDS, DECLARE_FIELD)
#undef DECLARE_FIELDS
#undef DECLARE_FIELD

// These do not fit the table. The first two are filled by InitializeRecord.h.
struct Initialize {
    static constexpr std::string_view ID = MessageId::Initialize;
    // Pairs in the order in which they were put in. The names are chosen by whoever fills the
    // record, so a new member of it needs no change here.
    Values record;
    // Its body is written by hand in Messages.cpp, since the macro there covers only the records
    // of the table.
    void Describe(engine::JsonMembers& members);
};
// Takes over the record and its Describe, and hides the ID with its own, which is the one
// MessageOf reads. Only the records are related: the two messages are separate final types, so
// As<LcInitializeMessage>() gives none for an LcReinitializeMessage. Code that means both, such as
// ForLog, has to ask for both.
struct Reinitialize : Initialize {
    static constexpr std::string_view ID = "lc.u.reinitialize";
};
struct Difficulties {
    static constexpr std::string_view ID = "difficulty.u.update";
    // Both are texts and are filled by position, so a mix-up of the two compiles. Either is empty
    // if the text that was read lacks it.
    Text defaultGamesDifficulty, games;
    void Describe(engine::JsonMembers& members);
};

// Finds the piece anywhere in the id, so it is given with both dots: a bare "u" would also be
// found in "system.w.unpause_sound". It is constexpr because the choice of the base below is made
// while compiling, which needs a constant ID as well.
template <class Fields> constexpr bool IdHas(std::string_view piece) {
    return Fields::ID.find(piece) != std::string_view::npos;
}
// Picks the base by the id: "timer.u.timer_set" becomes a CindralMessage, "timer.w.set_timer" a
// WebViewMessage, and an id with neither piece a bare MessageBase. Since ".u." is tested first, an
// id with both would count as one from the app. Broadcast and Reply take a CindralMessage, so a
// wrong letter in an id shows as a compile error where the message is sent.
template <class Fields>
using Message = MessageOf<std::conditional_t<IdHas<Fields>(".u."), CindralMessage, //
                                             std::conditional_t<IdHas<Fields>(".w."), WebViewMessage, MessageBase>>,
                          Fields>;

}

// Gives the message the name of its record, one namespace further out: app::PlaySoundMessage is
// the message, and message_fields::PlaySoundMessage holds only its fields. The message derives
// from the record, so soundId can be read from it directly. Importing message_fields into app
// would make these names ambiguous.
#define NAME_MESSAGE(Name, ...) using Name = message_fields::Message<message_fields::Name>;
// The second argument is empty on purpose: F disappears, and what is left of the fields, such as
// "(Text, key)", falls into the unused arguments of NAME_MESSAGE.
PAGE_MESSAGES(NAME_MESSAGE, )
#undef NAME_MESSAGE

using LcInitializeMessage = message_fields::Message<message_fields::Initialize>;
using LcReinitializeMessage = message_fields::Message<message_fields::Reinitialize>;
using GamesDifficultiesUpdateMessage = message_fields::Message<message_fields::Difficulties>;
// Its fields are the loop's record, so `message.As<CatalogLaunchGameMessage>()` finds them.
using LaunchGameMessage = message_fields::Message<CatalogLaunchGameMessage>;

}
