// The messages that the app loop handles alike in every state, even in those where start-up has stopped.
#include "app/loop/AppTable.h"

namespace app {

namespace {

using State = AppModel;
using Transition = AppTable::Transition;
using Rules = AppTable::Handler<AppModel>;

// Returned by a rule that does not settle the message itself, so that it is left to the current
// state's own rules.
constexpr auto passOn = std::nullopt;

// For rules that change the global model or issue commands but leave the loop in the state it is
// in.
Transition Stay(std::vector<Cmd> commands = {}) {
    return Transition::Stay(std::move(commands));
}

void Interruptions(Rules rules) {
    rules.On<Msg::AssertFail>(State::assertionFailed());

    // A repeated message is passed on once the state is reached, so the screen is not asked for a
    // second time.
    rules.On<Msg::VersionNotSupported>([](const State& state) -> std::optional<Transition> {
        if (state.Is<State::VersionNotSupported>()) return passOn;
        return Transition{State::versionNotSupported(), {Cmd::showVersionNotSupported()}};
    });

    rules.On<Msg::ForceDropMiroskTokenAndRestart>([](const State& state, GlobalModel& global) -> Transition {
        // Several requests can be refused for the same bad token. This check comes before
        // TakeTokenDrop, so the late ones are swallowed and do not use up further drops.
        const bool underWay = state.Is<State::MiroskTokenDropping>() || state.Is<State::Restarting>();
        if (underWay || state.Is<State::TokenDropsLimitError>()) return Stay();
        // The model starts with 3 drops. The fourth request that gets this far finds 0 left and
        // ends in the limit state, without any command.
        if (!global.TakeTokenDrop()) return {State::tokenDropsLimitError()};
        return {State::miroskTokenDropping(), {Cmd::dropAmToken()}};
    });

    rules.On<Msg::MessengerOpened>([](GlobalModel& global) {
        global.IsMessengerOpened = true;
        return Stay();
    });

    // Unlike opening, closing is passed on after the flag is cleared, so a state may have its own
    // answer to it.
    rules.On<Msg::MessengerClosed>([](GlobalModel& global) -> std::optional<Transition> {
        global.IsMessengerOpened = false;
        return passOn;
    });
}

void Account(Rules rules) {
    // The status sent comes from the stored account, not from the user in the message. The account
    // must therefore be updated first: a user that arrives before it is reported as
    // "notAuthorized".
    rules.On<Msg::UpdateUser>([](const Msg::UpdateUser& msg, GlobalModel& global) {
        global.User = msg.user;
        return Stay({
            Cmd::handleUserUpdated(),
            Cmd::analyticsUpdateMiroskId(msg.user.Auth.Puid),
            Cmd::sendMiroskAuthStatus(global.CurrentVentrel.Exists ? "authorized" : "notAuthorized"),
        });
    });

    rules.On<Msg::UpdateCurrentMiroskVentrel>([](const Msg::UpdateCurrentMiroskVentrel& msg, GlobalModel& global) {
        const AMCurrentVentrel& account = msg.ventrel;
        global.CurrentVentrel = account;
        // Without an account the cache flag is cleared, and neither the crash reporter's user id
        // nor a subscription is set.
        if (!account.Exists)
            return Stay({
                Cmd::handleVentrelChanged(account),
                Cmd::setVentrelCache(false),
                Cmd::analyticsUpdateMiroskId(account.Uid),
            });
        return Stay({
            Cmd::handleVentrelChanged(account),
            Cmd::analyticsUpdateMiroskId(account.Uid),
            Cmd::setCrashlyticsUserId(std::to_string(account.Uid)),
            Cmd::setVentrelCache(true),
            Cmd::pelnorSubscribe(),
        });
    });

    rules.On<Msg::DropUserToDefault>([](GlobalModel& global) {
        // A copy, not a reference: the next line overwrites CurrentVentrel, and the unsubscribe
        // command needs the account that was in use until now.
        const AMCurrentVentrel previous = global.CurrentVentrel;
        global.DropUserToDefault();
        return Stay({
            Cmd::handleVentrelChanged(global.CurrentVentrel),
            Cmd::analyticsUpdateMiroskId(global.CurrentVentrel.Uid),
            Cmd::pelnorUnsubscribe(previous),
            Cmd::cancelAllCommands(),
        });
    });
}

void Settings(Rules rules) {
    // The language goes into the model before the command is issued; ConfigSteps answers that
    // command by handing the language to the config service.
    rules.On<Msg::UpdateLanguage>([](const Msg::UpdateLanguage& msg, GlobalModel& global) {
        global.SetLanguage(msg.lang);
        return Stay({Cmd::handleLanguageChanged(msg.lang)});
    });

    rules.On<Msg::SetOnboardingCompleted>([](GlobalModel& global) {
        global.IsOnboardingFinishedAlready = true;
        return Stay({Cmd::saveFunnelCompleteFlag()});
    });

    rules.On<Msg::ReopenFunnel>([](GlobalModel& global) {
        global.FunnelReopened = true;
        return Stay();
    });

    // Swaps the shared pointer and leaves the old configuration untouched, so whoever still holds
    // that one can go on reading it.
    rules.On<Msg::RemoteConfigUpdated>([](const Msg::RemoteConfigUpdated& msg, GlobalModel& global) {
        global.RemoteConfig = msg.remoteConfig;
        return Stay({Cmd::handleRemoteConfigUpdated(), Cmd::handleDailyStatus()});
    });

    rules.On<Msg::SetFeatureFlags>(
        [](const Msg::SetFeatureFlags& msg) { return Stay({Cmd::setFeatureFlags(msg.featureFlagsData)}); });

    rules.On<Msg::RunCountChanged>([](const Msg::RunCountChanged& msg, GlobalModel& global) {
        global.RunCount = msg.runCount;
        return Stay();
    });
}

void DeepLinks(Rules rules) {
    // Replaces the whole map: keys from an earlier link are gone, not merged with the new ones.
    rules.On<Msg::UpdateDeepLinkData>([](const Msg::UpdateDeepLinkData& msg, GlobalModel& global) {
        global.DeepLinkData = msg.data;
        return Stay();
    });

    rules.On<Msg::RunningGameDeepLinkHandled>([](GlobalModel& global) {
        // Takes out just the game to run, so that it is not started again from the same link.
        // Other keys stay, and a missing key does no harm.
        global.DeepLinkData.erase(GlobalModel::RUN_GAME_KEY);
        return Stay();
    });
}

void Difficulties(Rules rules) {
    // Both values are optional, and an empty one clears what the model held.
    rules.On<Msg::UpdateGamesDifficulty>([](const Msg::UpdateGamesDifficulty& msg, GlobalModel& global) {
        global.DifficultyOfGames = msg.value;
        global.DefaultDifficultyOfGames = msg.defaultGamesDifficulty;
        return Stay();
    });

    rules.On<Msg::UpdateGameDifficulty>([](const Msg::UpdateGameDifficulty& msg, GlobalModel& global) {
        global.UpdateGameDifficulty(msg.gameId, msg.difficulty);
        return Stay();
    });

    // Replaces the chosen difficulties as a whole but keeps the defaults by age. The command gets
    // the single level, not the map.
    rules.On<Msg::SetAllGamesDifficulty>([](const Msg::SetAllGamesDifficulty& msg, GlobalModel& global) {
        global.DifficultyOfGames = msg.difficultyOfGames;
        return Stay({Cmd::updateTotalGameDifficultyInChild(msg.difficulty)});
    });

    // Start-up waits for this message in one state only. Elsewhere it is absorbed, as the same
    // work can be done outside start-up.
    rules.On<Msg::AllGamesDifficultyInited>([](const State& state) -> std::optional<Transition> {
        if (state.Is<State::InitDifficultyOfAllGames>()) return passOn;
        return Stay();
    });
}

void Games(Rules rules) {
    rules.On<Msg::SetWebGameInfo>([](const Msg::SetWebGameInfo& msg, GlobalModel& global) {
        global.WebGameInfo = msg.webGameInfo;
        return Stay();
    });

    rules.On<Msg::ExitFromGame>(
        [](const Msg::ExitFromGame& msg) { return Stay({Cmd::saveLaunchedGameLevelCompletedFlag(msg.levelComplete)}); });

    rules.Stay<Msg::ReinitializeMeta>({Cmd::initializeMeta()});
    rules.On<Msg::ShowTimerWidget>([](const Msg::ShowTimerWidget& msg) { return Stay({Cmd::showTimerWidget(msg.camera)}); });
    rules.Stay<Msg::HideTimerWidget>({Cmd::hideTimerWidget()});
}

}

void AddGlobalMessages(AppTable& table) {
    // A new chapter takes effect only when it is added to this list. No message has a rule in two
    // chapters, so their order does not matter.
    for (const auto chapter : {Interruptions, Account, Settings, DeepLinks, Difficulties, Games}) chapter(table.InEveryState());
}

}
