/*
 * Moves a machine from one state object to another. An event goes to the current state, whose
 * table names the class to go to. The machine looks that class up among the objects it owns, then
 * leaves the old state and enters the new one. Values sent with the event go along and are stored
 * in the entered state.
 */
#include "common/states/StateMachine.h"
#include "common/Exception.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace common {

namespace {

// For a polymorphic object typeid gives the class it was made as, not that of the reference.
// Template arguments are cut off at "<".
template <class T> std::string ClassName(const T& object) {
    return Split(NameOf(typeid(object)), "<").front();
}

}

AState::Transition AState::Event(const EventArgs& args, StateValues values) {
    const std::optional<EventTable> table = HandledEvents();
    if (!table) LogWarning("in state " + ClassName(*this) + ", HandledEvents is null!");
    const bool handled = table && table->contains(&args);
    // An unlisted event yields the state's own class, which the machine takes as staying; the
    // values are then dropped.
    return {handled ? table->at(&args) : &typeid(*this), std::move(values)};
}

void StateMachineBase::Register(std::unique_ptr<AState> state) {
    if (IsRunning()) throw InvalidOperationException(ClassName(*this) + " has already started and cannot receive new states");
    const AState& added = *state;
    if (states.contains(typeid(added)))
        throw InvalidOperationException("The given state (" + ClassName(added) + ") already present in " + ClassName(*this));
    states.emplace(typeid(added), std::move(state));
}

void StateMachineBase::Start(const std::type_info& first, StateValues values) {
    if (IsRunning()) throw InvalidOperationException(ClassName(*this) + " has allready started");
    ChangeState(first, std::move(values));
}

void StateMachineBase::Event(const EventArgs& args, StateValues values) {
    if (!IsRunning()) return;
    auto [next, nextValues] = current->Event(args, std::move(values));
    if (!next)
        throw InvalidOperationException(" Returned type of next state  is null on event " + args.Id + " in " +
                                        ClassName(*current));
    if (*next != typeid(*current)) ChangeState(*next, std::move(nextValues));
}

void StateMachineBase::ChangeState(const std::type_info& stateClass, StateValues values) {
    // Looked up before anything is left, so an unknown class throws while the old state is still
    // current and has not run OnExit.
    const auto found = states.find(stateClass);
    if (found == states.end())
        throw InvalidOperationException("The given state (" + NameOf(stateClass) + ") was not present in " + ClassName(*this));
    if (current) current->OnExit();
    current = found->second.get();
    // Stored before OnEnter, which may read them. OnEnter comes last because it may send an event
    // that changes the state again.
    current->Values = std::move(values);
    current->OnEnter();
}

}
