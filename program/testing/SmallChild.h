// A child alone with the whole app: it touches anything, wanders from game to game, and nothing warns it of the world around.
#pragma once
#include "engine/RandomFinger.h"
#include "program/testing/WholeApp.h"

namespace program {

class SmallChild {
public:
    // The app runs already.
    SmallChild(WholeApp& app, unsigned seed);

    // Taps and drags, while the window loses its focus and the network comes and goes.
    void Play(float seconds);
    // Scrolls to some tile, and taps it.
    void ChooseGame();
    // With back, and the buttons of whatever is in the way. A failure names a picture of the screen.
    testing::AssertionResult FindCatalog();

private:
    void Act();
    void PressBack();
    void PressAButton();
    void LookAway();
    void ToggleNetwork();
    bool CanChoose();
    double Now() { return app->App().GetClock().realTime; }

    WholeApp& app;
    engine::RandomFinger finger;
    const std::vector<std::string> tiles = WholeApp::TileNames();
    bool online = true;
};

}
