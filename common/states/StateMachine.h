// A state machine for game logic: one object for each state class, and events that lead from class to class.
// Build it with Add, Start it once, then only send events. Wrong use throws an InvalidOperationException.
// Only its test uses it today.
#pragma once
#include <any>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <typeindex>
#include <vector>

namespace common {

// An event is known by its address, not by its id: a state publishes its own as static members.
struct EventArgs {
    explicit EventArgs(std::string id) : Id(std::move(id)) {}
    EventArgs(const EventArgs&) = delete;
    const std::string Id;
};

using StateClass = const std::type_info*; // &typeid(IdleState)
using StateValues = std::vector<std::any>;

class AState {
public:
    using EventTable = std::map<const EventArgs*, StateClass>;
    struct Transition {
        StateClass next;
        StateValues values;
    };

    virtual ~AState() = default;

    StateValues Values; // what the state was last entered with
    // The value at that place, if there is one of that type.
    template <class T> const T* Value(std::size_t index) const {
        return index < Values.size() ? std::any_cast<T>(&Values[index]) : nullptr;
    }

    // return EventTable{{&OnComplete, &typeid(IdleState)}};
    virtual std::optional<EventTable> HandledEvents() const { return std::nullopt; }
    virtual void OnEnter() { LogStateName(); }
    virtual void LogStateName() {}
    virtual void OnExit() {}
    // Follows the table. The state's own class means: stay, without leaving and entering.
    virtual Transition Event(const EventArgs& args, StateValues values);
};

// What StateMachine does without knowing its states' base class.
class StateMachineBase {
public:
    using StateTable = std::map<std::type_index, std::unique_ptr<AState>>;

    virtual ~StateMachineBase() = default;

    bool IsRunning() const { return current; }
    const StateTable& States() const { return states; }
    template <class First> void Start(StateValues values = {}) { Start(typeid(First), std::move(values)); }
    // Dropped before the start. An event sent from OnEnter is handled at once.
    void Event(const EventArgs& args, StateValues values = {});
    void ChangeState(const std::type_info& stateClass, StateValues values = {});

protected:
    void Register(std::unique_ptr<AState> state);
    AState* current = nullptr;

private:
    void Start(const std::type_info& first, StateValues values);

    StateTable states;
};

template <class TState = AState> class StateMachine : public StateMachineBase {
public:
    void Add(std::unique_ptr<TState> state) { Register(std::move(state)); }
    template <class State, class... Arguments> void Add(Arguments&&... arguments) {
        Add(std::make_unique<State>(std::forward<Arguments>(arguments)...));
    }
    TState* CurrentState() const { return static_cast<TState*>(current); }
};

}
