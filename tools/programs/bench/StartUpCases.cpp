#include "app/root/testing/TestApp.h"
#include "tools/programs/bench/Bench.h"

namespace bench {

// The game's clock races, so the jingle and the transitions cost only their frames; workers and the server take real time.
void StartUpCases(Bench& bench) {
    app::TestApp app;
    app.SignIn(7);
    bench.Time("a later start, up to the catalog", 1000, [&] { Require(app.StartsToCatalog()); }, 7);
}

}
