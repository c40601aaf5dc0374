// Knows whether requests to the back end are in flight; scene loads wait for them. There is one, and it outlasts scenes.
#pragma once
#include "app/backend/sending/IWebCommand.h"
#include "common/runtime/RestartContainer.h"
#include "engine/scene/Object.h"

namespace app {

class RequestTracker : public engine::Component, public IResponseHandler, public common::IRestartable {
public:
    static inline engine::Ref<RequestTracker> Instance;

    bool HasPendingRequests() const { return !sentRequests.empty(); }
    void WaitForAllRequestDone(std::function<void()> callback);

    void Created() override;
    void Restart() override;
    void HandleSend(const IWebCommand& command) override { sentRequests.push_back(&command); }
    void HandleSuccess(const IWebCommand& command) override { Forget(command); }
    void HandleNetworkError(const IWebCommand& command) override { Forget(command); }
    void HandleHttpError(const IWebCommand& command) override { Forget(command); }

private:
    engine::Task<> CallWhenDone(std::function<void()> callback);
    void Forget(const IWebCommand& command);

    std::vector<const IWebCommand*> sentRequests; // only compared, never followed
    engine::Task<> waiting;
};

}
