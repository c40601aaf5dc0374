/*
 * Keeps commands in two queues, picked by their SyncInfluenceType, until the server has settled
 * them. Send may answer from storage and adds the command to its queue; Update gives what the
 * queues release to the sender, which reports back through the On... hooks. An entry's Action
 * tells whether the creator still waits for the server's answer, and HadNetworkError whether a
 * failure has been noted. The flag serverIsOutOfReach links the hooks with Send, so that the
 * strong commands hear of an outage once and later ones at once.
 */
#include "app/backend/sending/QueueProxy.h"
#include "app/backend/sending/MainSender.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace app {

namespace {

constexpr char outOfReach[] = "the server is out of reach";

std::string BlockedBy(const IWebCommand& command) {
    return "command " + command.TypeName() + " has network error and blocks other commands in queue";
}

}

QueueProxy::QueueProxy(const SendingServices& services, IQueueProxyPersistentStorage& storage, IResponseApplier& applier)
    : ProxyBase(services), logger(services.logger), connection(services.networking.ConnectionStatusManager()), storage(storage),
      applier(applier) {}

void QueueProxy::Start() {
    for (QueueWorker* worker : Workers()) worker->LoadQueue();
}

void QueueProxy::Update() {
    // Repeated every frame, so that a queue that could not be read at the start gets another
    // chance.
    Start();
    if (connection.Status() == GameConnectionStatus::Offline) return TellOfFailedProbe();
    // Each queue releases at most one command a frame; a null pointer means that it has none to
    // send now.
    for (QueueWorker* worker : Workers())
        if (const SharedCommand command = worker->TakeNextCommand()) sender.SendCommand(command);
}

QueueWorker& QueueProxy::WorkerOf(const IWebCommand& command) {
    // The hooks find a command's queue again through this, so its SyncInfluenceType must not
    // change while it is queued.
    return command.SyncInfluenceType() == SyncInfluenceType::Strong ? blocking : nonBlocking;
}

void QueueProxy::Send(const SharedCommand& command) {
    proxyLogger.LogRequest(*command);
    LocalResponse local;
    // If storage throws, local keeps its type None, and the command is treated as one without a
    // local answer.
    Guarded(*command, [&] { local = storage.LoadResponse(*command); });
    const bool answered = local.responseType != LocalResponseType::None;
    const std::int64_t player = MainSender::Instance().Puid;
    // Must be set before IsOfAGuest reads it. A Puid of 0 becomes -1, a guest, because a Sender of
    // 0 would let the command go out under the next token.
    command->Sender = command->OnBehalfOf().value_or(player > 0 ? player : -1);
    if (command->IsOfAGuest()) {
        if (!answered && !command->OnBehalfOf()) return TellToWait({command}, "nobody is signed in");
        // The command names a user below 1, of whom the server has nothing, so the creator gets a
        // 404 and not a network error that suggests waiting.
        if (!answered) local.responseStatusCode = HttpStatus::NotFound;
        return AnswerLocally(*command, local);
    }

    QueueWorker& worker = WorkerOf(*command);
    // The same question, asked before in vain, would only be asked again beside this one.
    if (command->IsRead())
        worker.queue.RemoveIf([&](const CommandAction& other) {
            return other.HadNetworkError && !other.IsProcessing && other.Command->IsRead() &&
                   other.Command->Sender == command->Sender && other.Command->GetFullUrl() == command->GetFullUrl();
        });
    // A save is in the stored queue before anybody hears that it has succeeded.
    const bool stored = worker.queue.Add(command, answered ? RespondAction::CheckOnly : RespondAction::Respond);

    if (answered && stored) return AnswerLocally(*command, local);
    // What is nowhere on the disk has not succeeded until the server has it.
    CommandAction* action = worker.queue.GetComAction(*command);
    if (!action) return TellToWait({command}, "it could not be stored"); // an earlier one has absorbed it
    // A command with a local answer was added as CheckOnly. As that answer is now withheld, the
    // server's has to reach the creator.
    action->Action = RespondAction::Respond;
    if (command->WaitsForSignIn()) return TellToWait({command}, "its user is not signed in");
    if (worker.IsHeldUp(*action)) return TellToWait({command}, BlockedBy(*worker.HolderOf(*action)->Command));
    // Weak commands are not told of an outage here; they hear of it when their own exchange fails.
    if (&worker != &blocking) return;
    if (serverIsOutOfReach) TellToWait({command}, outOfReach);
    else TellOfFailedProbe();
}

void QueueProxy::AnswerLocally(IWebCommand& command, const LocalResponse& local) const {
    proxyLogger.LogLocalResponse(command, local.responseStatusCode, local.localResponse.value_or("null"));
    // Lets StatusCode() work as after a real exchange. The stored text goes to RaiseSuccess as an
    // argument instead.
    command.HttpResponse = HttpResponse{.status = local.responseStatusCode};
    if (command.HttpResponse->Succeeded()) command.RaiseSuccess(local.localResponse);
    else command.RaiseError();
}

void QueueProxy::Cancel(bool writesToo) {
    std::vector<SharedCommand> unaware;
    const auto note = [&](const CommandAction& action) {
        if (action.IsWaitedFor()) unaware.push_back(action.Command);
    };
    for (QueueWorker* worker : Workers()) {
        const auto goes = [writesToo](const CommandAction& action) {
            // Commands that need no authorization stay, whoever is signed in.
            return (writesToo || action.Command->IsRead()) && action.Command->AuthorizationRequired();
        };
        std::ranges::for_each(worker->queue.RemoveIf(goes), note);
        for (CommandAction& action : worker->queue.Actions()) {
            if (!action.Command->AuthorizationRequired()) continue;
            // Noted before the change to CheckOnly, while the entry still shows that somebody
            // waits. The write itself stays queued, but its later answer calls nobody back.
            note(action);
            action.Action = RespondAction::CheckOnly;
        }
        worker->Unfreeze();
    }
    sender.AbortAuthorized();
    // Makes the next network error of a strong command count as a new outage, which is told to all
    // that wait.
    serverIsOutOfReach = false;
    TellToWait(unaware, "all commands were cancelled");
}

void QueueProxy::OnSuccess(IWebCommand& command) {
    // One answer proves that the server can be reached, so both queues go on, not just the
    // command's own.
    for (QueueWorker* worker : Workers()) worker->Unfreeze();
    serverIsOutOfReach = false;
    UpdateSuccessResponsesStatistic(command);
    // Has to come before the removal below, since IsOutdated looks up the command's entry.
    if (!IsOutdated(command)) {
        Guarded(command, [&] { storage.SaveResponse(command); });
        Guarded(command, [&] { applier.ApplySuccess(command); });
    }
    const std::optional<CommandAction> action = WorkerOf(command).queue.Remove(command);
    if (!action) return WarnNotInQueue("OnSuccess", command);
    if (!command.IsRead()) WorkerOf(command).OutdateReads(*action);
    // A CheckOnly command ends here: its creator was answered from storage or told of a failure,
    // and the server's answer was needed only for storage and the app's state.
    if (action->Action != RespondAction::Respond) return;
    proxyLogger.LogResponse(command);
    command.RaiseSuccess();
}

// What was written while the server answered is newer than what it has read, or tells of an earlier edit.
bool QueueProxy::IsOutdated(const IWebCommand& answered) {
    QueueWorker& worker = WorkerOf(answered);
    const CommandAction* action = worker.queue.GetComAction(answered);
    return action && worker.IsWrittenAfter(*action);
}

void QueueProxy::OnHttpError(IWebCommand& command) {
    serverIsOutOfReach = false;
    const bool refusesToken = command.StatusCode() == HttpStatus::Unauthorized && command.AuthorizationRequired();
    // The lookup is the precondition of KeepForNextToken, which dereferences the entry unchecked.
    // A read with a 401 goes on below and leaves the queue like any other failed command.
    if (refusesToken && !command.IsRead() && WorkerOf(command).queue.GetComAction(command)) return KeepForNextToken(command);
    const std::optional<CommandAction> action = WorkerOf(command).queue.Remove(command);
    if (!action) return WarnNotInQueue("OnHttpError", command);
    Guarded(command, [&] { applier.ApplyError(command); });
    if (action->Action != RespondAction::Respond) return;
    proxyLogger.LogResponse(command);
    command.RaiseError();
}

// It is the token that is refused, not what was written. But a command that the next token does not help either may cost the
// family no second sign-in.
void QueueProxy::KeepForNextToken(IWebCommand& command) {
    QueueWorker& worker = WorkerOf(command);
    CommandAction& action = *worker.queue.GetComAction(command);
    if (action.TokenWasRefused) return OnPutOff(command, 0);
    action.IsProcessing = false;
    action.TokenWasRefused = true;
    // Reads the old value and replaces it in one step: the creator hears of this error, but not of
    // the outcome under the next token.
    const bool responds = std::exchange(action.Action, RespondAction::CheckOnly) == RespondAction::Respond;
    worker.queue.Store(action);
    // The entry is not touched from here on, because what runs now may change the queue.
    Guarded(command, [&] { applier.ApplyError(command); });
    if (!responds) return;
    proxyLogger.LogResponse(command);
    command.RaiseError();
}

void QueueProxy::OnPutOff(IWebCommand& command, double retryAfter) {
    // The server did react, so the queue is not frozen, unlike after a network error; only this
    // command and those behind it wait.
    serverIsOutOfReach = false;
    QueueWorker& worker = WorkerOf(command);
    CommandAction* action = worker.queue.GetComAction(command);
    if (!action) return WarnNotInQueue("OnPutOff", command);
    action->IsProcessing = false;
    action->HadNetworkError = true;
    worker.PutOff(*action, retryAfter);
    const bool responds = action->Action == RespondAction::Respond;
    std::vector<SharedCommand> heldUp;
    for (const CommandAction& other : worker.queue.Queue())
        if (other.IsWaitedFor() && worker.IsHeldUp(other)) heldUp.push_back(other.Command);

    proxyLogger.LogResponse(command);
    if (responds) Guarded(command, [&] { command.RaiseNetworkError(); });
    TellToWait(heldUp, BlockedBy(command));
}

void QueueProxy::OnNetworkError(IWebCommand& command) {
    QueueWorker& worker = WorkerOf(command);
    CommandAction* action = worker.queue.GetComAction(command);
    if (!action) return WarnNotInQueue("OnNetworkError", command);
    action->IsProcessing = false;
    action->HadNetworkError = true;
    worker.Freeze();
    const bool responds = action->Action == RespondAction::Respond;
    std::vector<SharedCommand> heldUp;
    // Only the first failure of an outage tells the others: exchange returns the old flag and sets
    // it, so a second failure finds true and tells just its own creator. For a weak command the
    // test stops early and leaves the flag alone.
    if (&worker == &blocking && !std::exchange(serverIsOutOfReach, true))
        heldUp = WaitingCommands([&](const CommandAction& other) { return &other != action; });

    proxyLogger.LogResponse(command);
    if (responds) Guarded(command, [&] { command.RaiseNetworkError(); });
    TellToWait(heldUp, outOfReach);
}

bool QueueProxy::Weigh(IWebCommand& write, const IWebCommand& look) {
    // Stays false if storage throws, which counts as nothing left to send.
    bool isLeft = false;
    Guarded(write, [&] { isLeft = storage.Weigh(write, look); });
    return isLeft;
}

// Of the strong commands whose creators wait for the server's answer.
std::vector<SharedCommand> QueueProxy::WaitingCommands(const std::function<bool(const CommandAction&)>& chosen) const {
    std::vector<SharedCommand> waiting;
    // Includes commands that have already been told of a failure; a caller that does not want them
    // must leave them out through chosen.
    for (const CommandAction& action : blocking.queue.Queue())
        if (action.Action == RespondAction::Respond && chosen(action)) waiting.push_back(action.Command);
    return waiting;
}

void QueueProxy::TellToWait(const std::vector<SharedCommand>& commands, const std::string& reason) {
    // Marks all before the first callback. A callback may send a strong command and so reach
    // TellOfFailedProbe, which would otherwise find the rest of this list unmarked and tell them
    // twice.
    for (const SharedCommand& command : commands)
        if (CommandAction* action = WorkerOf(*command).queue.GetComAction(*command)) action->HadNetworkError = true;
    for (const SharedCommand& command : commands) {
        proxyLogger.LogResponse(*command);
        Guarded(*command, [&] { command->RaiseNetworkError(reason); });
    }
}

// A failed download also makes the app offline, but says little about the back end: then the next probe decides.
void QueueProxy::TellOfFailedProbe() {
    if (connection.Status() != GameConnectionStatus::Offline || !connection.LatestProbeFailed()) return;
    // Update comes here every frame while offline; the mark set by TellToWait keeps a command from
    // being told each time. One in flight will report its own outcome.
    const auto unaware = [](const CommandAction& action) { return !action.IsProcessing && !action.HadNetworkError; };
    TellToWait(WaitingCommands(unaware), "there is no connection");
}

void QueueProxy::WarnNotInQueue(std::string_view hook, const IWebCommand& command) const {
    // Possible when Cancel has removed the entry during the exchange. The hooks return after this,
    // so the command's callbacks stay silent.
    logger.Warning(Format("Proxy.{0}: server respond on {1}, but command not in queue!", hook, command.GetFullUrl()));
}

}
