// What the queue proxy keeps between runs: its queues, and the answers that it can give without the server.
#pragma once
#include "app/backend/sending/IWebCommand.h"

namespace app {

NAMED_ENUM(LocalResponseType, None, Mock, Persisted);

struct LocalResponse {
    LocalResponseType responseType = LocalResponseType::None;
    int responseStatusCode = 0;
    std::optional<std::string> localResponse; // as the server would write it
};

class IQueueProxyPersistentStorage {
public:
    virtual ~IQueueProxyPersistentStorage() = default;

    // A command that is not worth sending after a restart.
    virtual bool IsInSavingBlackList(const IWebCommand& command) const = 0;
    // For a write, this also makes the change locally.
    virtual LocalResponse LoadResponse(const IWebCommand& command) = 0;
    // Keeps what the command's successful answer means.
    virtual void SaveResponse(const IWebCommand& command) = 0;
    virtual void SaveCommandQueue(const std::string& queueId, const std::string& text) = 0;
    virtual std::optional<std::string> LoadCommandQueue(const std::string& queueId) = 0;
};

}
