// Makes the back end usable offline: answers from storage where it can, and sends everything from stored queues until the
// server has answered. A strong command that fails holds up its queue; a weak one goes to the back of its own.
//
// Callbacks may send and cancel commands, so each operation puts the queues in order first and calls back last.
#pragma once
#include "app/backend/sending/ProxyBase.h"
#include "app/backend/sending/QueueWorker.h"

namespace app {

class QueueProxy : public ProxyBase {
public:
    QueueProxy(const SendingServices& services, IQueueProxyPersistentStorage& storage, IResponseApplier& applier);

    // Before the first command.
    void LoadQueues();
    void Update() override;
    void Send(const SharedCommand& command) override;
    // Here and below, whoever waits for what is dropped gets a network error.
    void CancelAllCommands() override;
    // For a change of account: drops all that would go out under a token.
    void DropAuthorizedCommands();

private:
    void OnSuccess(IWebCommand& command) override;
    void OnHttpError(IWebCommand& command) override;
    void OnNetworkError(IWebCommand& command) override;

    std::array<QueueWorker*, 2> Workers() { return {&blocking, &nonBlocking}; }
    void AnswerLocally(IWebCommand& command, const LocalResponse& local) const;
    std::optional<CommandAction> PopFromQueues(const IWebCommand& command);
    void Drop(const std::function<bool(const CommandAction&)>& unwanted, const std::string& reason);
    void EndStreakIfBlocking(const IWebCommand& command);
    void ForgetFailures();
    std::vector<SharedCommand> WaitingCommands(const std::function<bool(const CommandAction&)>& chosen) const;
    void TellToWait(const std::vector<SharedCommand>& commands, const std::string& reason);
    void TellOfFailedProbe();
    void WarnNotInQueue(std::string_view hook, const IWebCommand& command) const;

    common::ILogger& logger;
    const ConnectionStatusManager& connection;
    IQueueProxyPersistentStorage& storage;
    IResponseApplier& applier;
    ProxyLogger proxyLogger{logger};
    QueueWorker blocking{"blocking", &storage};
    QueueWorker nonBlocking{"nonblocking", &storage};
    bool lastBlockingCommandHadNetworkError = false;
};

}
