// Commands in their order. The writes among them have a stored record each, so that they outlast the program.
#pragma once
#include "app/backend/sending/IQueueProxyPersistentStorage.h"
#include "engine/flow/Event.h"
#include <span>

namespace app {

// CheckOnly: the creator has had a local answer, or is gone, so the server's answer is only recorded.
NAMED_ENUM(RespondAction, Respond, CheckOnly);

struct CommandAction {
    // Whether its creator has heard nothing yet.
    bool IsWaitedFor() const { return Action == RespondAction::Respond && !HadNetworkError; }

    SharedCommand Command;
    RespondAction Action = RespondAction::Respond;
    bool IsProcessing = false;    // an exchange is running
    bool IsOutdated = false;      // what it reads was written meanwhile
    bool HadNetworkError = false; // the creator knows that it has to wait
    bool TokenWasRefused = false; // with it, a token was given up; if the next one is refused too, the command is at fault
    double RestsTill = 0;         // the server has put it off; others pass it until then
    float MaxRest = 0;
    std::string Subject;
    std::optional<std::int64_t> Record; // none if it was never stored
    bool IsStored = false;              // as it is now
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

    // A waiting copy that is not in flight may absorb the command. False if it should be stored and could not be, as on a full
    // disk: the next to come tries that again for all.
    bool Add(SharedCommand command, RespondAction respondAction);
    // Each answers what it has removed.
    std::optional<CommandAction> Remove(const IWebCommand& command);
    std::vector<CommandAction> RemoveIf(const std::function<bool(const CommandAction&)>& unwanted);
    // After a change to the command or to what is stored of its action.
    void Store(CommandAction& action);

    // Puts the stored commands, merged, before what is here. One that cannot be read is skipped, and stays stored.
    // False if the storage could not be read: then another try may bring them.
    bool LoadQueue();

private:
    std::vector<CommandAction>::iterator Find(const IWebCommand& command);
    CommandAction* TryMerge(const IWebCommand& command);
    bool OutlastsTheProgram(const IWebCommand& command) const;
    void Forget(const std::vector<CommandAction>& removed);
    void RemoveObsoleteRecords();

    std::string queueId;
    IQueueProxyPersistentStorage* storage;
    std::vector<CommandAction> actions;
    std::vector<std::int64_t> obsolete; // records that could not be removed yet; sent again, they would undo later writes
};

}
