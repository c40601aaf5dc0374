// What both proxies have: a request sender that reports to them, and the count of successful responses.
#pragma once
#include "app/backend/sending/IProxy.h"
#include "app/backend/sending/RequestSender.h"

namespace app {

class ProxyBase : public IProxy, protected IOutcomeHooks {
public:
    explicit ProxyBase(const SendingServices& services) : sender(*this, services) {}

    const ResponseCounts& SuccessResponsesStatistic() const override { return successes; }
    void Abort(const IWebCommand& command) override { sender.Abort(command); }
    void AddResponseHandler(IResponseHandler& handler) override { sender.AddResponseHandler(handler); }

protected:
    void UpdateSuccessResponsesStatistic(const IWebCommand& command) { ++successes[command.TypeName()]; }

    RequestSender sender;

private:
    ResponseCounts successes;
};

}
