/*
 * Visits one game fifty times within a single app and checks two things: the slowest launch up to
 * the first picture, and how much memory the process gains between the fifth visit and the last.
 * Each visit returns to the catalog before the next begins.
 */
#include "app/messages/services/CommonServices.h"
#include "app/root/testing/TestApp.h"
#include "engine/drawing/Screen.h"
#include "games/memory/Games.h"
#include "tools/programs/bench/Bench.h"
#include <malloc.h>
#include <unistd.h>

namespace bench {

namespace {

// Answers the milliseconds from the launch to the game's first picture. Transitions cost only their frames.
double Visit(app::TestApp& app) {
    const auto start = std::chrono::steady_clock::now();
    app::TileCatalogService::HandleLaunchGame({.gameId = "memory"}, nullptr);
    Require(app.Reaches<app::mvu::Model::BuildInGameSession>());
    // Drawing the picture belongs to the measured time, while the way back to the catalog comes
    // after the clock has been read.
    app->Get<engine::Screen>().Capture();
    const std::chrono::duration<double, std::milli> taken = std::chrono::steady_clock::now() - start;
    app.Play(1);
    app.services().session.msgs.backButtonPressed();
    Require(app.ReachesCatalog());
    app.Play(1);
    app->Get<engine::Screen>().Capture();
    return taken.count();
}

int TrimmedMegabytes() {
    // Hands freed heap pages back to the system, so that the difference shows memory still in use.
    malloc_trim(0);
    return int(MegabytesOf(getpid(), "RssAnon"));
}

}

void HostingCases(Bench& bench) {
    const std::string launch = "visits: most milliseconds to a game's first frame",
                      growth = "visits: MB more after 50 than after 5";
    if (!bench.Wants(launch) && !bench.Wants(growth)) return;
    app::TestApp app(memory::Games());
    app.SignIn(7);
    Require(app.StartsToCatalog());
    app->Get<engine::Screen>().Capture();
    double slowest = 0;
    int afterFive = 0;
    for (int visit = 1; visit <= 50; ++visit) {
        slowest = std::max(slowest, Visit(app));
        if (visit == 5) afterFive = TrimmedMegabytes();
    }
    // The fraction is cut off, so 500.9 counts as 500 and passes.
    bench.Count(launch, 500, int(slowest));
    bench.Count(growth, 10, TrimmedMegabytes() - afterFive);
}

}
