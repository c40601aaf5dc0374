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

    // Once, when the back end's host is known and before the first command.
    virtual void Start() {}
    virtual const ResponseCounts& SuccessResponsesStatistic() const = 0;
    // Once a frame.
    virtual void Update() = 0;
    virtual void Send(const SharedCommand& command) = 0;
    virtual void Abort(const IWebCommand& command) = 0;
    // The handler must last as long as anything is sent.
    virtual void AddResponseHandler(IResponseHandler& handler) = 0;
    // For whenever the token goes or the account changes: no answer to the user before comes any more. Queued writes wait for
    // them.
    virtual void CancelAllCommands() = 0;
    // For a device that is cleared: what queued writes hold is gone as well.
    virtual void ForgetAllCommands() = 0;
};

}
