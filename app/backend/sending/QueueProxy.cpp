#include "app/backend/sending/QueueProxy.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace app {

namespace {

std::string BlockedBy(const IWebCommand& command) {
    return "command " + command.TypeName() + " has network error and blocks other commands in queue";
}

}

QueueProxy::QueueProxy(const SendingServices& services, IQueueProxyPersistentStorage& storage, IResponseApplier& applier)
    : ProxyBase(services), logger(services.logger), connection(services.networking.ConnectionStatusManager()), storage(storage),
      applier(applier) {}

void QueueProxy::LoadQueues() {
    for (QueueWorker* worker : Workers()) worker->queue.LoadQueue();
}

void QueueProxy::Update() {
    if (connection.Status() == GameConnectionStatus::Offline) return TellOfFailedProbe();
    for (QueueWorker* worker : Workers())
        if (const SharedCommand command = worker->TakeNextCommand()) sender.SendCommand(command);
}

void QueueProxy::Send(const SharedCommand& command) {
    proxyLogger.LogRequest(*command);
    LocalResponse local;
    Guarded(*command, [&] { local = storage.LoadResponse(*command); });
    if (command->IsOfAGuest()) { // it has no place on the server
        if (local.responseType == LocalResponseType::None) local.responseStatusCode = HttpStatus::NotFound;
        return AnswerLocally(*command, local);
    }
    const bool answered = local.responseType != LocalResponseType::None;
    const bool strong = command->SyncInfluenceType() == SyncInfluenceType::Strong;

    // A save is in the stored queue before anybody hears that it has succeeded.
    QueueWorker& worker = strong ? blocking : nonBlocking;
    worker.queue.Add(command, answered ? RespondAction::CheckOnly : RespondAction::Respond);

    if (answered) return AnswerLocally(*command, local);
    if (command->WaitsForSignIn()) return TellToWait({command}, "its user is not signed in");
    if (!strong) return;
    if (lastBlockingCommandHadNetworkError) TellToWait({command}, BlockedBy(*command));
    else TellOfFailedProbe();
}

void QueueProxy::AnswerLocally(IWebCommand& command, const LocalResponse& local) const {
    proxyLogger.LogLocalResponse(command, local.responseStatusCode, local.localResponse.value_or("null"));
    command.HttpResponse = HttpResponse{.status = local.responseStatusCode};
    if (command.HttpResponse->Succeeded()) command.RaiseSuccess(local.localResponse);
    else command.RaiseError();
}

void QueueProxy::CancelAllCommands() {
    for (QueueWorker* worker : Workers()) {
        if (const SharedCommand pending = worker->PendingCommand()) {
            proxyLogger.LogResponse(*pending);
            Abort(*pending);
        }
    }
    Drop([](const CommandAction&) { return true; }, "all commands were cancelled");
}

void QueueProxy::DropAuthorizedCommands() {
    Drop([](const CommandAction& action) { return action.Command->AuthorizationRequired(); }, "the account has changed");
}

void QueueProxy::Drop(const std::function<bool(const CommandAction&)>& unwanted, const std::string& reason) {
    std::vector<SharedCommand> unaware;
    for (QueueWorker* worker : Workers())
        for (const CommandAction& dropped : worker->queue.RemoveIf(unwanted))
            if (dropped.Action == RespondAction::Respond && !dropped.HadNetworkError) unaware.push_back(dropped.Command);
    // Reads too: their answers would bring the old account back.
    sender.AbortAuthorized();
    ForgetFailures();
    TellToWait(unaware, reason);
}

void QueueProxy::OnSuccess(IWebCommand& command) {
    for (QueueWorker* worker : Workers()) worker->Unfreeze();
    EndStreakIfBlocking(command);
    UpdateSuccessResponsesStatistic(command);
    Guarded(command, [&] { storage.SaveResponse(command); });
    Guarded(command, [&] { applier.ApplySuccess(command); });

    const std::optional<CommandAction> action = PopFromQueues(command);
    if (!action) return WarnNotInQueue("OnSuccess", command);
    if (action->Action != RespondAction::Respond) return;
    proxyLogger.LogResponse(command);
    command.RaiseSuccess();
}

void QueueProxy::OnHttpError(IWebCommand& command) {
    EndStreakIfBlocking(command);
    const std::optional<CommandAction> action = PopFromQueues(command);
    if (!action) return WarnNotInQueue("OnHttpError", command);
    Guarded(command, [&] { applier.ApplyError(command); });
    if (action->Action != RespondAction::Respond) return;
    proxyLogger.LogResponse(command);
    command.RaiseError();
}

void QueueProxy::OnNetworkError(IWebCommand& command) {
    const bool strong = blocking.queue.GetComAction(command);
    QueueWorker& worker = strong ? blocking : nonBlocking;
    CommandAction* action = worker.queue.GetComAction(command);
    if (!action) return WarnNotInQueue("OnNetworkError", command);
    action->IsProcessing = false;
    action->HadNetworkError = true;
    worker.Freeze();

    std::vector<SharedCommand> heldUp;
    if (!strong) worker.queue.MoveToTail(command);
    else if (!std::exchange(lastBlockingCommandHadNetworkError, true))
        heldUp = WaitingCommands([&](const CommandAction& other) { return &other != action; });

    proxyLogger.LogResponse(command);
    Guarded(command, [&] { command.RaiseNetworkError(); });
    TellToWait(heldUp, BlockedBy(command));
}

std::optional<CommandAction> QueueProxy::PopFromQueues(const IWebCommand& command) {
    if (auto action = blocking.queue.Remove(command)) return action;
    return nonBlocking.queue.Remove(command);
}

void QueueProxy::EndStreakIfBlocking(const IWebCommand& command) {
    if (blocking.queue.GetComAction(command)) lastBlockingCommandHadNetworkError = false;
}

// Commands that are gone hold nobody up.
void QueueProxy::ForgetFailures() {
    lastBlockingCommandHadNetworkError = false;
    for (QueueWorker* worker : Workers()) worker->Unfreeze();
}

// Of the strong commands whose creators wait for the server's answer.
std::vector<SharedCommand> QueueProxy::WaitingCommands(const std::function<bool(const CommandAction&)>& chosen) const {
    std::vector<SharedCommand> waiting;
    for (const CommandAction& action : blocking.queue.Queue())
        if (action.Action == RespondAction::Respond && chosen(action)) waiting.push_back(action.Command);
    return waiting;
}

void QueueProxy::TellToWait(const std::vector<SharedCommand>& commands, const std::string& reason) {
    for (const SharedCommand& command : commands)
        for (QueueWorker* worker : Workers())
            if (CommandAction* action = worker->queue.GetComAction(*command)) action->HadNetworkError = true;
    for (const SharedCommand& command : commands) {
        proxyLogger.LogResponse(*command);
        Guarded(*command, [&] { command->RaiseNetworkError(reason); });
    }
}

// A failed download also makes the app offline, but says little about the back end: then the next probe decides.
void QueueProxy::TellOfFailedProbe() {
    if (connection.Status() != GameConnectionStatus::Offline || !connection.LatestProbeFailed()) return;
    const auto unaware = [](const CommandAction& action) { return !action.IsProcessing && !action.HadNetworkError; };
    TellToWait(WaitingCommands(unaware), "there is no connection");
}

void QueueProxy::WarnNotInQueue(std::string_view hook, const IWebCommand& command) const {
    logger.Warning(Format("Proxy.{0}: server respond on {1}, but command not in queue!", hook, command.GetFullUrl()));
}

}
