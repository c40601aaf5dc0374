// The real app with all games and the packaged catalog, for tests and measurements.
#pragma once
#include "app/catalog/tiles/CellItem.h"
#include "app/root/testing/TestApp.h"

namespace program {

class WholeApp : public app::TestApp {
public:
    WholeApp();

    // Of all tiles that start a game, from left to right.
    static std::vector<std::string> TileNames();
    // The last of that name, which is not a recommendation.
    app::catalog::ICellItem& Cell(const std::string& name) const;
    // Scrolls to it first.
    void TapTile(const std::string& name);
    // Fetches the game first, if it has to be. It has then run for two seconds.
    testing::AssertionResult Enter(const std::string& name);
    bool Plays() const;
    // If a web page is shown, it says what a game says when it has loaded.
    static void LetPageLoad();
};

}
