/*
 * Checks the machine through one shared string: a traced state adds "+name" and its first int on
 * entering and "-name" on leaving, so the order of calls can be compared.
 */
#include "common/states/StateMachine.h"
#include "common/Exception.h"
#include <gtest/gtest.h>

using namespace common;

namespace {

// lookAlike has the id of go but another address, so no table holds it.
const EventArgs go("go"), lookAlike("go"), stay("stay"), getLost("lost"), done("done");

struct Traced : AState {
    Traced(std::string& trace, std::string name) : trace(trace), name(std::move(name)) {}
    void OnEnter() override { trace += "+" + name + (Value<int>(0) ? std::to_string(*Value<int>(0)) : ""); }
    void OnExit() override { trace += "-" + name; }
    std::string& trace;
    const std::string name;
};

// Not added to the machine, so an event that leads here fails in the lookup.
struct Unregistered : AState {};
struct Passing;

struct Idle : Traced {
    using Traced::Traced;
    std::optional<EventTable> HandledEvents() const override;
};

struct Passing : Traced {
    Passing(std::string& trace, StateMachineBase& machine) : Traced(trace, "passing"), machine(machine) {}
    std::optional<EventTable> HandledEvents() const override { return EventTable{{&done, &typeid(Idle)}}; }
    void OnEnter() override {
        Traced::OnEnter();
        // Sent while the machine is still inside the change that entered this state: idle is
        // entered again before the outer Event returns.
        machine.Event(done, {2});
    }
    StateMachineBase& machine;
};

// Defined after Passing, because typeid needs the complete class.
std::optional<AState::EventTable> Idle::HandledEvents() const {
    return EventTable{{&go, &typeid(Passing)}, {&stay, &typeid(Idle)}, {&getLost, &typeid(Unregistered)}};
}

struct StateMachines : testing::Test {
    StateMachines() {
        machine.Add<Idle>(trace, "idle");
        machine.Add<Passing>(trace, machine);
    }
    // Declared before the machine, so it outlives the states that refer to it.
    std::string trace;
    StateMachine<Traced> machine;
};

}

TEST_F(StateMachines, OnlyHandledEventsChangeTheStateAndValuesTravel) {
    machine.Event(go);
    machine.Start<Idle>();
    // The first and the last are not in idle's table, and stay leads to idle itself, so none of
    // them leaves a trace.
    for (const EventArgs* ignored : {&lookAlike, &stay, &done}) machine.Event(*ignored);
    EXPECT_EQ(trace, "+idle");
    machine.Event(go, {1});
    // go carries 1 into passing, whose OnEnter sends done with 2 back to idle.
    EXPECT_EQ(trace, "+idle-idle+passing1-passing+idle2");
}

TEST_F(StateMachines, WrongUseFailsAndChangesNothing) {
    EXPECT_THROW(machine.Add<Idle>(trace, "again"), InvalidOperationException);
    machine.Start<Idle>();
    EXPECT_THROW(machine.Start<Idle>(), InvalidOperationException);
    EXPECT_THROW(machine.Add<Traced>(trace, "late"), InvalidOperationException);
    // The target is looked up before idle is left, hence no "-idle" in the trace.
    EXPECT_THROW(machine.Event(getLost), InvalidOperationException);
    EXPECT_EQ(machine.CurrentState()->name, "idle");
    EXPECT_EQ(trace, "+idle");
}
