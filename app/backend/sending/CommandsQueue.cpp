/*
 * Keeps the commands in sending order and mirrors the lasting ones in storage, one record for
 * each. Add merges a command into a waiting one or appends it, and then stores whatever is not
 * stored as it now is. Removing an action also gives up its record; ids that the storage fails to
 * remove stay in obsolete and are tried again at later changes. LoadQueue brings back the records
 * of earlier runs, merges them and puts them in front. IsStored and obsolete thus carry unfinished
 * storage work from one call to the next.
 */
#include "app/backend/sending/CommandsQueue.h"
#include "app/backend/StoredCommands.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include <map>

using namespace engine;

namespace app {

namespace {

constexpr char tokenWasRefused[] = "$tokenWasRefused";

// The creator is gone after a restart, hence CheckOnly. A failure here makes LoadQueue skip the
// record without removing it.
Result<CommandAction> Read(const ICommandRecords::Record& record, std::int64_t formerOwner) {
    const Result<Json> element = Json::Parse(record.text);
    if (!element) return Failure{element.Why()};
    const Result<SharedCommand> command = StoredCommands::Read(*element);
    if (!command) return Failure{command.Why()};
    // A record without a sender is given to the queue's former owner. Zero becomes -1, the guest,
    // so that LoadQueue can drop it.
    if (!element->FindExact("$sender")) (*command)->Sender = formerOwner;
    else if ((*command)->Sender == 0) (*command)->Sender = -1; // an earlier version's guest
    return CommandAction{.Command = *command,
                         .Action = RespondAction::CheckOnly,
                         .TokenWasRefused = (*element)[tokenWasRefused].AsBool(),
                         .Subject = (*command)->Subject(),
                         .Record = record.id,
                         .IsStored = true};
}

}

// One event for all queues, made at the first call, so it does not depend on the order in which
// files are initialized.
Event<const CommandsQueue&, int, int>& CommandsQueue::Loaded() {
    static Event<const CommandsQueue&, int, int> loaded;
    return loaded;
}

std::vector<CommandAction>::iterator CommandsQueue::Find(const IWebCommand& command) {
    return std::ranges::find_if(actions, [&](const CommandAction& action) { return action.Command.get() == &command; });
}

CommandAction* CommandsQueue::GetComAction(const IWebCommand& command) {
    const auto action = Find(command);
    return action == actions.end() ? nullptr : &*action;
}

bool CommandsQueue::Add(SharedCommand command, RespondAction respondAction) {
    // One whose creator waits for the server keeps a place of its own.
    CommandAction* action = respondAction == RespondAction::Respond ? nullptr : TryMerge(*command);
    if (!action)
        action = &actions.emplace_back(CommandAction{.Command = command, .Action = respondAction, .Subject = command->Subject()});
    // A merge has changed the command, so its record is out of date, and a new one has no record
    // yet.
    action->IsStored = false;
    const std::size_t place = action - actions.data();
    // Goes through all actions, not just this one, so that whatever failed to be stored earlier
    // gets another try.
    for (CommandAction& one : actions)
        if (!one.IsStored) Store(one);
    RemoveObsoleteRecords();
    return actions[place].IsStored;
}

// Only into the last copy: one further ahead would be overtaken by older data.
CommandAction* CommandsQueue::TryMerge(const IWebCommand& command) {
    const auto* later = command.As<ICollapsible>();
    if (!later) return nullptr;
    const std::string key = later->CollapseKey();
    // Searches from the tail, and the first copy with the same key and sender decides. If it is in
    // flight or refuses, no earlier one is tried and the command gets its own place.
    for (auto action = actions.rbegin(); action != actions.rend(); ++action)
        if (auto* earlier = dynamic_cast<ICollapsible*>(action->Command.get());
            earlier && earlier->CollapseKey() == key && action->Command->Sender == command.Sender)
            return !action->IsProcessing && earlier->TryCollapse(*later) ? &*action : nullptr;
    return nullptr;
}

bool CommandsQueue::OutlastsTheProgram(const IWebCommand& command) const {
    return storage && !command.IsRead() && !storage->IsInSavingBlackList(command);
}

std::optional<CommandAction> CommandsQueue::Remove(const IWebCommand& command) {
    // Looks for this very object; another command with equal content stays.
    const std::vector<CommandAction> removed = RemoveIf([&](const CommandAction& one) { return one.Command.get() == &command; });
    return removed.empty() ? std::nullopt : std::optional(removed.front());
}

std::vector<CommandAction> CommandsQueue::RemoveIf(const std::function<bool(const CommandAction&)>& unwanted) {
    std::vector<CommandAction> removed;
    // Copied before erasing, so the caller still holds the commands and can tell their creators.
    std::ranges::copy_if(actions, std::back_inserter(removed), unwanted);
    std::erase_if(actions, unwanted);
    Forget(removed);
    return removed;
}

void CommandsQueue::Forget(const std::vector<CommandAction>& removed) {
    for (const CommandAction& action : removed)
        if (action.Record) obsolete.push_back(*action.Record);
    RemoveObsoleteRecords();
}

void CommandsQueue::RemoveObsoleteRecords() {
    // The list is emptied only once the storage has removed the records. Ids come from a storage
    // alone, so without one the list is empty and the pointer is not used.
    if (!obsolete.empty() && storage->CommandRecords().RemoveCommands(obsolete)) obsolete.clear();
}

void CommandsQueue::Store(CommandAction& action) {
    // Set first, so that a command which need not be stored counts as done and Add does not take
    // it up each time.
    action.IsStored = true;
    if (!OutlastsTheProgram(*action.Command)) return;
    Result<Json> element = StoredCommands::Write(*action.Command);
    if (!element) return LogError("[CommandsQueue.Store] " + element.Why());
    if (action.TokenWasRefused) element->Set(tokenWasRefused, true);
    ICommandRecords& records = storage->CommandRecords();
    // A known record is rewritten under its id, so a merged command does not get a second one. A
    // failure leaves IsStored false for the next try.
    if (action.Record) action.IsStored = records.ChangeCommand(*action.Record, element->Compact());
    else action.IsStored = bool(action.Record = records.AddCommand(queueId, element->Compact()));
}

bool CommandsQueue::LoadQueue() {
    if (!storage) return true;
    const auto records = storage->CommandRecords().LoadCommands(queueId);
    const Result<std::int64_t> formerOwner = storage->CommandRecords().LoadQueueOwner();
    // Both are read before anything changes, so a failed load leaves the queue as it was and can
    // be repeated.
    if (!records || !formerOwner) return false;

    std::vector<CommandAction> restored, absorbed;
    // Holds positions in restored and not pointers, which would go bad as the vector grows.
    std::map<std::pair<std::int64_t, std::string>, std::size_t> firstOfKey;
    int length = 0;
    for (const ICommandRecords::Record& record : *records) {
        length += int(CharacterCount(record.text));
        // A repeated load must not bring back what is already queued, nor what was removed here
        // but is still in the storage.
        if (std::ranges::find(actions, record.id, &CommandAction::Record) != actions.end()) continue;
        if (std::ranges::count(obsolete, record.id)) continue;
        const Result<CommandAction> action = Read(record, *formerOwner);
        if (!action) {
            LogError("[CommandsQueue.LoadQueue] skipped a command that cannot be read: " + action.Why());
            continue;
        }
        bool isKept = !action->Command->IsOfAGuest(); // an earlier version queued these
        if (auto* later = dynamic_cast<ICollapsible*>(action->Command.get()); later && isKept) {
            const std::pair key{action->Command->Sender, later->CollapseKey()};
            const auto [first, isNew] = firstOfKey.emplace(key, restored.size());
            // With saves A1, B, A2, where A1 and A2 share a key and a sender, A2 goes into A1 and
            // the queue becomes A, B.
            if (!isNew && dynamic_cast<ICollapsible&>(*restored[first->second].Command).TryCollapse(*later)) {
                Store(restored[first->second]);
                // The later record may go only when the merged text is stored. If that fails, the
                // later command stays in the queue too, so its data is not lost.
                isKept = !restored[first->second].IsStored;
            }
        }
        (isKept ? restored : absorbed).push_back(*action);
    }
    // Removes the records of merged and guest commands, after the merged text has been written.
    Forget(absorbed);
    // What was stored is older than what has been added since, so it has to be sent first.
    actions.insert(actions.begin(), restored.begin(), restored.end());
    // Both numbers cover all the records read, including skipped and merged ones.
    Loaded().Raise(*this, length, int(records->size()));
    return true;
}

}
