/*
 * Runs each message through the table, stores the next state and raises the commands, so that a
 * handler which sends a message finds the new state in place.
 */
#include "app/loop/session/GameIterator.h"
#include "app/loop/session/GameIteratorUpdate.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

void Trace(const mvu::Model& before, const mvu::Msg& msg, const mvu::Model& after, const std::vector<mvu::Cmd>& commands) {
    std::vector<std::string> names;
    for (const mvu::Cmd& command : commands) names.push_back(command.ToString());
    DebugTarv::Log(DebugTag::Client, Format("{0}.{1}() = {2} + {3}", before, msg, after, Join(names, ", ")));
}

}

GameIterator::GameIterator(const GlobalModel& global) : msgs([this](const mvu::Msg& msg) { Send(msg); }), global(global) {
    // The first loop alive stays the Instance; a further one, as tests make, neither replaces it
    // nor clears it when destroyed.
    if (!Instance) Instance = this;
}

GameIterator::~GameIterator() {
    if (Instance == this) Instance = nullptr;
}

void GameIterator::Send(const mvu::Msg& msg) {
    const mvu::Model before = model;
    const mvu::Transition transition = mvu::GameIteratorUpdate::Update(msg, before, global);
    model = transition.next.value_or(before);
    Trace(before, msg, model, transition.commands);
    for (const mvu::Cmd& command : transition.commands) OnCommand.Raise(command, msgs);
    OnStateUpdate.Raise(Model());
}

}
