// Makes the back end usable offline: answers from storage where it can, and sends everything from stored queues until the
// server has answered. Whose command has to wait gets a network error at once; the real answer may still follow.
//
// Callbacks may send and cancel commands, so each operation puts the queues in order first and calls back last.
#pragma once
#include "app/backend/sending/ProxyBase.h"
#include "app/backend/sending/QueueWorker.h"

namespace app {

class QueueProxy : public ProxyBase {
public:
    QueueProxy(const SendingServices& services, IQueueProxyPersistentStorage& storage, IResponseApplier& applier);

    // A stored queue that cannot be read now joins later.
    void Start() override;
    void Update() override;
    void Send(const SharedCommand& command) override;
    // For whenever the token goes or the account changes: drops reads, whose answers would bring the old account back. Writes
    // wait for their sender. Whoever waits for either gets a network error.
    void CancelAllCommands() override { Cancel(false); }
    void ForgetAllCommands() override { Cancel(true); }

private:
    void OnSuccess(IWebCommand& command) override;
    void OnHttpError(IWebCommand& command) override;
    void OnPutOff(IWebCommand& command, double retryAfter) override;
    void OnNetworkError(IWebCommand& command) override;
    bool Weigh(IWebCommand& write, const IWebCommand& look) override;

    std::array<QueueWorker*, 2> Workers() { return {&blocking, &nonBlocking}; }
    void Cancel(bool writesToo);
    QueueWorker& WorkerOf(const IWebCommand& command);
    void AnswerLocally(IWebCommand& command, const LocalResponse& local) const;
    void KeepForNextToken(IWebCommand& command);
    bool IsOutdated(const IWebCommand& answered);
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
    bool serverIsOutOfReach = false;
};

}
