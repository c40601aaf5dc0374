// Drives the app loop and the game-session loop with scripted answers, on a throwaway data folder, and prints what they log.
#include "app/data/testing/TestDataFolder.h"
#include "app/loop/testing/ScriptedApp.h"
#include "common/log/DebugTarv.h"
#include "common/runtime/ApplicationUtils.h"
#include "engine/Rehearsal.h"
#include "engine/base/Log.h"
#include <iostream>

using namespace engine;
using namespace app;

namespace {

void Heading(std::string_view text) {
    std::cout << "\n== " << text << "\n";
}

void PrintLog() {
    common::DebugTarv::SetMaskList({common::DebugTag::Client, common::DebugTag::Critical});
    // Notes are indented, and lines of any other level are marked with an exclamation mark, so
    // that trouble stands out among them.
    SetLogHandler(
        [](LogLevel level, std::string_view text) { std::cout << (level == LogLevel::Note ? "   " : " ! ") << text << "\n"; });
    common::DebugTarv::Install();
}

// Each stage ends here. If the catalog doesn't come, the names of both loops' current models are
// printed, which tells where the run stopped, and false ends the chain of stages.
bool ReachesCatalog(Rehearsal& engine, const ScriptedApp& app) {
    if (!engine.PlayUntil([&] { return app.ShowsCatalog(); })) {
        std::cout << Format("== Stuck in {0} and {1}\n", app.loop.Model().Name(), app.session.Model().Name());
        return false;
    }
    engine.Frame(); // for the answers that are still on their way
    std::cout << "== The catalog is shown\n";
    return true;
}

bool FirstRun(Rehearsal& engine) {
    Heading("A first run: nothing is stored, nobody is signed in");
    ScriptedApp app(Script::FirstRun());
    app.loop.msgs.initializeSecrets();
    return ReachesCatalog(engine, app);
}

bool Restart(Rehearsal& engine, ScriptedApp& app) {
    Heading("A restart");
    app.loop.msgs.restart();
    return ReachesCatalog(engine, app);
}

// Needs an app that already shows the catalog, as Restart leaves it.
bool Session(Rehearsal& engine, ScriptedApp& app) {
    Heading("A session: from the catalog to a game, its win and back");
    app.Launch({.gameId = "cs:Memory"});
    // The win may only be sent once the session loop has reached the game, so the launch is played
    // through first.
    if (!engine.PlayUntil([&] { return app.session.Model().Is<mvu::Model::GameSession>(); })) return false;
    app.session.msgs.gameWon();
    app.session.msgs.winAnimFinished();
    return ReachesCatalog(engine, app);
}

bool LaterRun(Rehearsal& engine) {
    Heading("A later run: the configuration and an experiment are stored, a parent is signed in");
    // Stored before the app is made, so the experiment is already there when the app starts up.
    RealmDatabase::SaveAbTest(
        R"({"client": {"addressables_configs_urls": ["main-cdn://trial.json"]}, "tests": {"trial": "on"}})");
    ScriptedApp app(Script::LaterRun());
    app.loop.msgs.initializeSecrets();
    // All three stages use the same app, each beginning at the catalog where the one before it
    // ended. The first that fails keeps the rest from running.
    return ReachesCatalog(engine, app) && Restart(engine, app) && Session(engine, app);
}

}

int main() {
    // Made first and so destroyed last, after the engine and both apps, which run on this folder.
    const TestDataFolder data;
    Rehearsal engine;
    common::ApplicationUtils::SetVersion("1.0.0");
    PrintLog();
    // The later run starts in the same folder after the first one and only if that succeeded. The
    // exit code is 0 when every stage reached its catalog.
    return FirstRun(engine) && LaterRun(engine) ? 0 : 1;
}
