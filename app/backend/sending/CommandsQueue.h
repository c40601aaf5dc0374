// Commands in their order. Every change stores the writes among them, so that they outlast the program.
#pragma once
#include "app/backend/sending/IQueueProxyPersistentStorage.h"
#include "engine/flow/Event.h"
#include <span>

namespace app {

// CheckOnly: the creator has had a local answer, or is gone, so the server's answer is only recorded.
NAMED_ENUM(RespondAction, Respond, CheckOnly);

struct CommandAction {
    SharedCommand Command;
    RespondAction Action = RespondAction::Respond;
    bool IsProcessing = false;    // an exchange is running
    bool HadNetworkError = false; // the creator knows that it has to wait
};

class CommandsQueue {
public:
    // The queue, the length of its stored text, and the number of stored commands before merging.
    static engine::Event<const CommandsQueue&, int, int>& Loaded();

    // Without a storage nothing is read or written.
    CommandsQueue(std::string queueId, IQueueProxyPersistentStorage* storage) : queueId(std::move(queueId)), storage(storage) {}

    const std::string& QueueId() const { return queueId; }
    // Head first.
    const std::vector<CommandAction>& Queue() const { return actions; }
    std::span<CommandAction> Actions() { return actions; }
    // Good until the next change; none if the command is not here.
    CommandAction* GetComAction(const IWebCommand& command);

    // A waiting copy that is not in flight may absorb the command.
    void Add(SharedCommand command, RespondAction respondAction);
    // Each answers what it has removed.
    std::optional<CommandAction> Remove(const IWebCommand& command);
    std::vector<CommandAction> RemoveIf(const std::function<bool(const CommandAction&)>& unwanted);
    void MoveToTail(const IWebCommand& command);

    // Replaces the queue by the stored one, merged. An element that cannot be read is skipped.
    void LoadQueue();

private:
    std::vector<CommandAction>::iterator Find(const IWebCommand& command);
    bool TryMerge(const IWebCommand& command);
    bool IsStored(const IWebCommand& command) const;
    void Save() const;

    std::string queueId;
    IQueueProxyPersistentStorage* storage;
    std::vector<CommandAction> actions;
};

}
