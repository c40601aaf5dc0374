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

// Each queued command has a record of its own.
class ICommandRecords {
public:
    struct Record {
        std::int64_t id = 0;
        std::string text;
    };

    virtual ~ICommandRecords() = default;

    virtual engine::Result<std::vector<Record>> LoadCommands(const std::string& queueId) = 0;
    // None if it could not be stored.
    virtual std::optional<std::int64_t> AddCommand(const std::string& queueId, const std::string& text) = 0;
    virtual bool ChangeCommand(std::int64_t id, const std::string& text) = 0;
    virtual bool RemoveCommands(const std::vector<std::int64_t>& ids) = 0;
    // Whose commands the queues of an earlier version hold, as those do not say it themselves; 0 if nobody's.
    virtual engine::Result<std::int64_t> LoadQueueOwner() = 0;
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
    // What a write's look has brought may change the write. False if nothing is left to send.
    virtual bool Weigh(IWebCommand& write, const IWebCommand& look) = 0;
    virtual ICommandRecords& CommandRecords() = 0;
};

}
