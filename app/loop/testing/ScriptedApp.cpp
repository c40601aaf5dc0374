/*
 * Plays the app's two loops against a script instead of real executors. A command of the main loop
 * goes through Dispatch to Answer, which acts on it, waits some frames and sends the scripted or
 * neutral reply. StartGameIterator starts the session loop, whose commands are answered in
 * DispatchSessionCommand; showing the catalog there reports back to the main loop.
 */
#include "app/loop/testing/ScriptedApp.h"
#include "app/loop/NeutralReply.h"

using namespace engine;

namespace app {

namespace {

constexpr auto connection = GameConnectionStatus::Online;

// As long as the real executors take at the least; those that answer at once make the messages nest.
int FramesFor(Cmd::Case command) {
    using enum Cmd::Case;
    switch (command) {
    case InitializeBackendService:
    case CheckIsLaunchAfterUpdate:
    case CheckAnotherApps:
    case TryToSendFirstAppStart:
    case HandleLastPushPayload:
    case HandleDeepLink:
    case CheckVentrelCache:
    case SetupAudioConfig:
    case InitDifficultyOfAllGames:
    case StartGameIterator: return 0;
    case RunFunnel: return 5;
    default: return 1;
    }
}

}

ScriptedApp::ScriptedApp(Script script) : script(std::move(script)) {
    config.ConfigUpdated.Subscribe(
        *this, [this](const SharedRemoteConfig& updated, const std::string&) { loop.msgs.remoteConfigUpdated(updated); });
    loop.CommandSent.Subscribe(*this, &ScriptedApp::Dispatch);
    session.OnCommand.Subscribe(*this, &ScriptedApp::DispatchSessionCommand);
}

// Both are asked because each loop changes state by its own messages.
bool ScriptedApp::ShowsCatalog() const {
    return loop.Model().Is<AppModel::GameIteratorStarted>() && session.Model().Is<mvu::Model::OnCatalog>();
}

void ScriptedApp::Dispatch(const Cmd& command) {
    // An unset pausedIn equals no state, so nothing is held back then. Commands that arrive during
    // a pause are dropped, not kept for later.
    if (script.pausedIn == loop.Model().Kind()) return;
    if (const auto* list = command.As<Cmd::ApplyQueueWithPauseBetween>()) DispatchOneAFrame(list->queue);
    else loop.Supervise(command, Answer(command));
}

// The queue is taken by value, because the coroutine goes on after its caller has returned. Each
// command passes through Dispatch again, so a pause can also begin halfway through the list.
Task<> ScriptedApp::DispatchOneAFrame(std::vector<Cmd> queue) {
    for (const Cmd& command : queue) {
        co_await NextFrame();
        Dispatch(command);
    }
}

Task<> ScriptedApp::Answer(Cmd command) {
    // Must come before the lookup below, since it may itself store the answer to this command.
    ActOn(command);
    if (const int frames = FramesFor(command.Kind())) co_await Frames(frames);
    // Failing wins over a scripted answer. The exception leaves through the task that was handed
    // to Supervise.
    if (script.failing.contains(command.Kind())) throw std::runtime_error("the script lets this command fail");

    const auto scripted = script.answers.find(command.Kind());
    const std::optional<Msg> answer =
        scripted != script.answers.end() ? scripted->second : NeutralReply(command, loop.GlobalModel());
    if (answer) loop.msgs.Send(*answer);
}

// What the real executors do to the loops besides answering.
void ScriptedApp::ActOn(const Cmd& command) {
    if (const auto* change = command.As<Cmd::HandleLanguageChanged>()) config.SetLanguage(change->language);
    // A default configuration that loads replaces any scripted answer to this command; otherwise
    // the script or the neutral reply stands.
    if (command.Is<Cmd::LoadRemoteConfig>() && config.LoadDefault())
        script.answers.insert_or_assign(command.Kind(), Msg::localRemoteConfigLoaded(config.Config()));
    if (command.Is<Cmd::GenerateRemoteConfig>()) config.GenerateDefault();
    if (const auto* merge = command.As<Cmd::UpdateConfigFromPersisted>()) config.UpdateConfigFromPersisted(merge->reason);
    if (command.Is<Cmd::InitDifficultyOfAllGames>()) loop.msgs.updateGamesDifficulty(TextMap(), DifficultyByAge());
    if (command.Is<Cmd::StartGameIterator>()) session.msgs.start();
    if (const auto* restart = command.As<Cmd::Restart>()) {
        restart->cts.Cancel();
        // Puts the session back into NotStarted, the one state in which a later start has a rule.
        session.msgs.fullRestart();
    }
}

void ScriptedApp::DispatchSessionCommand(const mvu::Cmd& command, const mvu::Msgs&) {
    using enum mvu::Cmd::Case;
    switch (command.Kind()) {
    case RotateToCatalog: AnswerNextFrame(mvu::Msg::rotatingForCatalogCompleted(connection)); break;
    case LoadMiniGame:
    case LoadWebGlGame:
    case LoadWebGlGameFromGame:
    case LoadBuildInGame: AnswerNextFrame(mvu::Msg::gameLoaded()); break;
    case ShowCatalog:
        loop.msgs.tileCatalogInitialized();
        loop.msgs.showTimerWidget(nullptr);
        break;
    case HideTimerWidget: loop.msgs.hideTimerWidget(); break;
    // The forced run can come back through Launch, which sends the session the chosen game while
    // it is still rotating for the catalog.
    case HandleForceRunGameCommand:
        forcedRun.HandleForceRunGameCommand(command.As<mvu::Cmd::HandleForceRunGameCommand>()->command, connection);
        break;
    default: break;
    }
}

Task<> ScriptedApp::AnswerNextFrame(mvu::Msg answer) {
    co_await NextFrame();
    session.msgs.Send(answer);
}

void ScriptedApp::Launch(const CatalogLaunchGameMessage& message) {
    mvu::ResolverQueue queue;
    // A step that cannot be read stays in the queue as an empty entry, and the session returns to
    // the catalog when it gets there.
    for (const std::string& step : message.queue) queue.push_back(ResolverAction::FromString(step));
    const std::string id = message.gameId.value_or("");
    const std::string configUrl = message.configUrl.value_or("");

    // The fixed ids are compared first; anything else must read as a mini-game's id, or nothing is
    // sent.
    if (id == WEB_GAME) session.msgs.webGlGameChosen(id, configUrl, message.gameParams, queue);
    else if (id == BUILT_IN_GAME) session.msgs.buildInGameChosen(id, configUrl, message.gameParams, queue);
    else if (id == MAP) session.msgs.mapGameChosen(id, configUrl, message.gameParams, queue);
    else if (const auto miniGame = GameId::FromString(id)) session.msgs.miniGameChosen(miniGame->mgType, queue);
}

}
