/*
 * Steers the real app by the names of its tiles. Enter finds a tile's cell, downloads the game if
 * needed, taps the tile and waits for a session or a visible page, which LetPageLoad then answers
 * for.
 */
#include "program/testing/WholeApp.h"
#include "app/catalog/TileCatalogManager.h"
#include "app/catalog/testing/TestCatalog.h"
#include "app/messages/testing/TestPage.h"
#include "games/all/AllGames.h"
#include <ranges>

using namespace engine;
using namespace app;
using namespace app::catalog;

namespace program {

using State = mvu::Model;

WholeApp::WholeApp() : TestApp(games::All()) {}

std::vector<std::string> WholeApp::TileNames() {
    std::vector<std::string> names;
    // The loop's initializer keeps the parsed config alive while its tiles are walked.
    for (const auto config = FromJsonText<CatalogConfig>(TestCatalog::PackagedConfig()); const Item* tile : config->Tiles())
        if (tile->Target.Game) names.push_back(tile->TechName);
    return names;
}

ICellItem& WholeApp::Cell(const std::string& name) const {
    for (const Ref<ICellItem>& item : Find<TileCatalogManager>()->VisualItems() | std::views::reverse)
        if (item->object->name == name) return *item;
    throw std::runtime_error("no cell '" + name + "'");
}

void WholeApp::TapTile(const std::string& name) {
    Find<CatalogScrollRect>()->GoToTransform(*Cell(name).object);
    // Gives the scrolling a second, so that the tap meets the cell where it comes to rest.
    Play(1);
    (*this)->Tap(*Cell(name).object);
}

testing::AssertionResult WholeApp::Enter(const std::string& name) {
    if (Cell(name).State() == CellState::NeedDownload) TapTile(name);
    // Relies on the order of CellState: every state up to ReadyToRun counts as ready.
    if (auto ready = PlayUntil([&] { return Cell(name).State() <= CellState::ReadyToRun; }); !ready) return ready;
    TapTile(name);
    if (auto begun = PlayUntil([&] { return Plays() || (TestPage() && TestPage().view->Visible()); }); !begun) return begun;
    LetPageLoad();
    Play(2);
    // With no time to wait this is a plain check that the game still plays after its two seconds.
    return PlayUntil([&] { return Plays(); }, 0);
}

bool WholeApp::Plays() const {
    return IsIn<State::BuildInGameSession>() || IsIn<State::MapGameSession>() || IsIn<State::GameSession>() ||
           IsIn<State::WebGlGameSession>();
}

void WholeApp::LetPageLoad() {
    const TestPage page;
    if (!page) return;
    page.Send(LcJsReadyMessage());
    page.Send(LcInitializedMessage());
}

}
