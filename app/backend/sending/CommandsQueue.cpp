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
    actions.push_back({std::move(command), respondAction});
    Save();
}

std::optional<CommandAction> CommandsQueue::Remove(const IWebCommand& command) {
    const auto action = Find(command);
    if (action == actions.end()) return std::nullopt;
    const CommandAction removed = *action;
    actions.erase(action);
    Save();
    return removed;
}

std::vector<CommandAction> CommandsQueue::RemoveIf(const std::function<bool(const CommandAction&)>& unwanted) {
    std::vector<CommandAction> removed;
    std::ranges::copy_if(actions, std::back_inserter(removed), unwanted);
    std::erase_if(actions, unwanted);
    Save();
    return removed;
}

void CommandsQueue::Clear() {
    actions.clear();
    Save();
}

void CommandsQueue::MoveToTail(const IWebCommand& command) {
    const auto action = Find(command);
    if (action == actions.end()) return;
    std::rotate(action, action + 1, actions.end());
    Save();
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
        if (command.IsRead() || storage->IsInSavingBlackList(command)) continue;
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
