// The engine in front of a person: shows the screen, feeds the input, and keeps the frame rate.
#pragma once
#include "engine/base/Result.h"
#include "engine/scene/Engine.h"

namespace engine {

class Window {
public:
    // Before the engine draws anything. Sets its screenSize; from then on the two follow each other.
    // The icon is a square packaged .svg, for the title bar and the desktop's list of windows.
    static Result<std::unique_ptr<Window>> Open(Engine& engine, const std::string& title, const std::filesystem::path& icon = {});
    Window(const Window&) = delete;
    ~Window();

    // Plays frames until the engine quits or the window is closed. While it is minimised the engine is paused, and gets none.
    // The sleep of the machine is a pause, too: it lasts for one frame, of that length.
    // `isCalledFor` is asked in every frame, and also while it is minimised: a yes brings the window to the front.
    void Run(const std::function<bool()>& isCalledFor = {});

    bool forDevelopers = false;            // F2 then pretends an on-screen keyboard
    std::function<double()> secondsAsleep; // the machine, in all; tests set it

private:
    explicit Window(Engine& engine);
    void Reshape(bool landscape);
    void Ask(Vector wanted);
    void FitScreen();
    void FollowSize();
    void FollowSleepTimeout();

    Engine& engine;
    Vector size, screen;         // in pixels; in a tall window the screen is only a band of it
    Vector firstSize, askedSize; // in points
};

}
