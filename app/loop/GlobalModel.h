// All that outlives a single state of the app's loop. Only the loop's updater writes it, on the main thread.
#pragma once
#include "app/records/Language.h"
#include "app/wire/User.h"
#include "engine/flow/Clock.h"
#include <map>

namespace app {

struct RemoteConfig;

// The game that was started last, as pages are told about it.
struct WebGameInfo {
    std::optional<std::string> id, version, game_content_event_name;
    engine::Json gameParams; // an object, or null

    void Describe(engine::JsonMembers& members);
};

class GlobalModel {
public:
    static constexpr char RUN_GAME_KEY[] = "run_game";

    // Rus until one is chosen.
    app::Language Language() const { return language == app::Language{} ? app::Language::Rus : language; }
    void SetLanguage(app::Language chosen) { language = chosen; }

    void DropUserToDefault();
    // Whose things are in use: also of an account whose user could not be fetched yet. 0 is a guest.
    std::int64_t PlayerId() const { return CurrentVentrel.Exists ? CurrentVentrel.Uid : 0; }
    // Only for a game that has a difficulty already; any other is logged.
    void UpdateGameDifficulty(const std::string& gameId, const std::string& difficulty);
    // Uses up one of the forced token drops; false if none is left.
    bool TakeTokenDrop();
    // Forgets what belongs to one run of the app's flow. Answers the loading work of that run, for the caller to cancel.
    std::optional<engine::Cancellation> ResetForRestart();

    std::optional<engine::Cancellation> LoadingCts; // ends the loading work of the start
    std::shared_ptr<const app::RemoteConfig> RemoteConfig;
    app::User User;
    AMCurrentVentrel CurrentVentrel;
    int ForceTokenDropsRemaining = 3; // for the whole process: a restart brings none back

    std::optional<std::map<std::string, std::string>> DifficultyOfGames; // by game id
    std::optional<std::map<AgeCategoryV2_0, std::string>> DefaultDifficultyOfGames;
    std::optional<app::WebGameInfo> WebGameInfo;
    std::map<std::string, std::string> DeepLinkData;

    bool IsInStartOnboarding = false;
    bool IsOnboardingFinishedAlready = false;
    bool FunnelReopened = false; // for this run: a guest wants to sign in, or the birth date is still to be asked for
    bool IsMessengerOpened = false;
    bool AssetsForTileCatalogHandled = false;
    bool RestartOnGetFocus = false;
    bool IsVersionSupported = false;

    std::optional<std::string> Guid; // for analytics
    bool FirstLaunch = false;
    bool LaunchAfterUpdate = false;
    std::optional<std::string> LastLaunchedVersion;
    int RunCount = 0;

private:
    app::Language language{};
};

// What everybody but the updater gets.
using IGlobalModel = const GlobalModel;

}
