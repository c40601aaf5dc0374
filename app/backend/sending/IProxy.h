// A way to send commands: at once (DefaultProxy), or from stored queues (QueueProxy).
#pragma once
#include "app/backend/sending/IWebCommand.h"
#include <map>

namespace app {

// From a command's type name to the number of its successful responses.
using ResponseCounts = std::map<std::string, int>;

class IProxy {
public:
    virtual ~IProxy() = default;

    virtual const ResponseCounts& SuccessResponsesStatistic() const = 0;
    // Once a frame.
    virtual void Update() = 0;
    virtual void Send(const SharedCommand& command) = 0;
    virtual void Abort(const IWebCommand& command) = 0;
    // The handler must last as long as anything is sent.
    virtual void AddResponseHandler(IResponseHandler& handler) = 0;
    // Drops all that is queued. Its creators hear no more of it.
    virtual void CancelAllCommands() = 0;
};

}
