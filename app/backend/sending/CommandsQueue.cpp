#include "app/backend/sending/CommandsQueue.h"
#include "app/backend/StoredCommands.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include <map>

using namespace engine;

namespace app {

namespace {

Json::List ParseElements(const std::string& text) {
    if (text.empty()) return {};
    const Result<Json> stored = Json::Parse(text);
    if (stored && stored->IsList()) return stored->Items();
    LogError(Format("[CommandsQueue.LoadQueueFromPersistent] error on deserialization queue! Return empty. Exception: {0}; "
                    "serializedQueue: {1}",
                    stored ? "expected a list" : stored.Why(), text));
    return {};
}

// The first command of each key keeps its place, and may absorb the later ones.
std::vector<CommandAction> Restore(const Json::List& elements) {
    std::vector<CommandAction> restored;
    std::map<std::string, ICollapsible*> firstOfKey;
    for (const Json& element : elements) {
        const Result<SharedCommand> command = StoredCommands::Read(element);
        if (!command) {
            LogError("[CommandsQueue.LoadQueueFromPersistent] skipped a command that cannot be read: " + command.Why());
            continue;
        }
        if ((*command)->IsOfAGuest()) continue; // an earlier version queued these
        if (auto* collapsible = dynamic_cast<ICollapsible*>(command->get())) {
            const auto [first, isNew] = firstOfKey.emplace(collapsible->CollapseKey(), collapsible);
            if (!isNew && first->second->TryCollapse(*collapsible)) continue;
        }
        restored.push_back({*command, RespondAction::CheckOnly});
    }
    return restored;
}

}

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

void CommandsQueue::Add(SharedCommand command, RespondAction respondAction) {
    // One whose creator waits for the server keeps a place of its own.
    if (respondAction == RespondAction::Respond || !TryMerge(*command)) actions.push_back({command, respondAction});
    if (IsStored(*command)) Save();
}

// Only into the last copy: one further ahead would be overtaken by older data.
bool CommandsQueue::TryMerge(const IWebCommand& command) {
    const auto* later = command.As<ICollapsible>();
    if (!later) return false;
    const std::string key = later->CollapseKey();
    for (auto action = actions.rbegin(); action != actions.rend(); ++action)
        if (auto* earlier = dynamic_cast<ICollapsible*>(action->Command.get()); earlier && earlier->CollapseKey() == key)
            return !action->IsProcessing && earlier->TryCollapse(*later);
    return false;
}

bool CommandsQueue::IsStored(const IWebCommand& command) const {
    return storage && !command.IsRead() && !storage->IsInSavingBlackList(command);
}

std::optional<CommandAction> CommandsQueue::Remove(const IWebCommand& command) {
    const auto action = Find(command);
    if (action == actions.end()) return std::nullopt;
    const CommandAction removed = *action;
    actions.erase(action);
    if (IsStored(*removed.Command)) Save();
    return removed;
}

std::vector<CommandAction> CommandsQueue::RemoveIf(const std::function<bool(const CommandAction&)>& unwanted) {
    std::vector<CommandAction> removed;
    std::ranges::copy_if(actions, std::back_inserter(removed), unwanted);
    std::erase_if(actions, unwanted);
    Save();
    return removed;
}

void CommandsQueue::MoveToTail(const IWebCommand& command) {
    const auto action = Find(command);
    if (action == actions.end()) return;
    std::rotate(action, action + 1, actions.end());
    if (IsStored(command)) Save();
}

void CommandsQueue::LoadQueue() {
    const std::string text = storage ? storage->LoadCommandQueue(queueId).value_or("") : "";
    const Json::List elements = ParseElements(text);
    actions = Restore(elements);
    Loaded().Raise(*this, int(CharacterCount(text)), int(elements.size()));
}

void CommandsQueue::Save() const {
    if (!storage) return;
    Json::List elements;
    for (const CommandAction& action : actions) {
        const IWebCommand& command = *action.Command;
        if (!IsStored(command)) continue;
        if (const Result<Json> element = StoredCommands::Write(command)) elements.push_back(*element);
        else LogError("[CommandsQueue.Save] " + element.Why());
    }
    try {
        storage->SaveCommandQueue(queueId, Json(std::move(elements)).Compact());
    } catch (const std::exception&) {
        LogFailure(std::current_exception(), "storing the queue " + queueId); // it still works for this run
    }
}

}
