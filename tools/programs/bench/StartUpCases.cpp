#include "app/root/testing/TestApp.h"
#include "tools/programs/bench/Bench.h"

namespace bench {

// The game's clock races, so the jingle and the transitions cost only their frames; workers and the server take real time.
void StartUpCases(Bench& bench) {
    app::TestApp app;
    app.SignIn(7);
    const auto start = [&] {
        if (const auto reached = app.StartsToCatalog(); !reached) throw std::runtime_error(reached.message());
    };
    bench.Time("a later start, up to the catalog", 1000, start, 7);
}

}
