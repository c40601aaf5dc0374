// What the real program takes while a family plays, in a real window.
#include "app/catalog/testing/TestCatalog.h"
#include "app/root/testing/RealProgram.h"
#include "app/root/testing/TestApp.h"
#include "app/root/testing/TestDesktop.h"
#include "tools/programs/bench/Bench.h"
#include <thread>

using namespace app::catalog;
using Program = app::RealProgram;
using std::chrono::seconds;

namespace bench {

namespace {

// A wait that fails throws with the program's log, so a stuck program ends the case instead of
// giving a number.
void Await(const std::function<bool()>& condition) {
    if (!Program::Until(condition)) throw std::runtime_error("the program does not get there:\n" + Program::Log());
}

class Family {
public:
    Family() {
        app::TestApp::SkipOnboarding();
        // The program starts only here, after the onboarding has been skipped and the data folder
        // and desktop exist. As the last member it is also the first to be destroyed.
        program.emplace();
        Await([] { return Program::IsIn("OnCatalog"); });
    }

    void Visit(const std::string& game) {
        // A second start of the program carries the link and has to end well. The waiting below
        // then watches the running program enter the game.
        if (!Program(R"(gravik://open?run_game={"gameId":")" + game + "\"}").EndsWell())
            throw std::runtime_error("no link can be handed over");
        Await([] { return Program::IsIn("GameSession"); });
        std::this_thread::sleep_for(seconds(2));
        // Each check that still finds the game clicks back, waits a second and answers false, so
        // the click is repeated until the session is left.
        Await([&] {
            return !Program::IsIn("GameSession") || (desktop.ClickBack(), std::this_thread::sleep_for(seconds(1)), false);
        });
        Await([] { return Program::IsIn("OnCatalog"); });
    }

    double MegabytesAfter(seconds time) const {
        std::this_thread::sleep_for(time);
        return MegabytesOf(program->Id(), "RssAnon");
    }

private:
    const app::TestDataFolder data;
    const app::TestDesktop desktop;
    std::optional<Program> program;
};

}

void MemoryCases(Bench& bench) {
    bench.Measure("the catalog: the program's memory", 250, "MB", [] { return Family().MegabytesAfter(seconds(10)); });
    bench.Measure("thirty visits, web games among them: the program's memory in the catalog", 300, "MB", [] {
        const auto catalog = engine::FromJsonText<CatalogConfig>(TestCatalog::PackagedConfig());
        Family family;
        std::vector<std::string> games{"bubbles"};
        // Visit passes on nothing but an id, so games that need parameters or a configuration
        // address are left out.
        for (const Item* tile : catalog->Tiles())
            if (tile->Target.Game && tile->Target.Game->Params.empty() && tile->Target.Game->ConfigUrl.empty())
                games.push_back(tile->Target.Game->GameId);
        for (std::size_t visit = 0; visit < 30; ++visit) {
            // The list starts with one game and is therefore never empty. With four games, visit 5
            // takes the one at index 1.
            family.Visit(games[visit % games.size()]);
        }
        return family.MegabytesAfter(seconds(15));
    });
}

}
