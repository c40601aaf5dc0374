// For tests: one run of the scripted app on a fresh data folder, with all that its loops ask for and log.
#pragma once
#include "app/data/testing/TestDataFolder.h"
#include "app/loop/testing/ScriptedApp.h"
#include "common/log/LogRecorder.h"
#include "engine/TestScene.h"

namespace app {

struct TestRun {
    explicit TestRun(Script script = Script::LaterRun()) : app(std::move(script)) {}

    bool Reaches(AppModel::Case state) {
        return engine.PlayUntil([&] { return app.loop.Model().Kind() == state; }, 5);
    }
    bool ReachesCatalog() {
        return engine.PlayUntil([&] { return app.ShowsCatalog(); }, 5);
    }
    // Starts, and leaves the commands of this state without an answer.
    bool StartsUpTo(AppModel::Case state) {
        app.script.pausedIn = state;
        msgs.initializeSecrets();
        return Reaches(state);
    }
    bool StartsUp() {
        msgs.initializeSecrets();
        return ReachesCatalog();
    }

    // Throws if there was no such command.
    template <class Case> const Case& Last() const {
        for (auto command = commands.rbegin(); command != commands.rend(); ++command)
            if (command->Is<Case>()) return *command->As<Case>();
        throw std::runtime_error("no such command was sent");
    }
    std::string CommandNames() const {
        std::vector<std::string> names;
        for (const Cmd& command : commands) names.emplace_back(command.Name());
        return engine::Join(names, ", ");
    }

    TestDataFolder data;
    engine::TestScene engine;
    common::LogRecorder log;
    ScriptedApp app;
    const Msgs& msgs = app.loop.msgs;
    IGlobalModel& global = app.loop.GlobalModel();
    std::vector<Cmd> commands;
    engine::Subscription listening = app.loop.CommandSent.Subscribe([this](const Cmd& command) { commands.push_back(command); });
};

}
