// The process's one OpenGL context, and the system window that carries it. It is opened on first use, and stays.
#pragma once
#include "engine/base/Result.h"

struct SDL_Window;

namespace engine {

class GraphicsContext {
public:
    // With a window on the display, hidden at first. It must be asked for before anything is drawn.
    static Result<GraphicsContext*> OpenOnDisplay(int width, int height);
    // The one that is open, or else one without a display. Throws if the machine cannot draw at all.
    static GraphicsContext& Get();

    // The first line of a shader.
    const char* ShaderVersion() const { return embedded ? "#version 300 es\n" : "#version 330 core\n"; }
    SDL_Window* SystemWindow() const { return window; }
    // Whether the window's next frame begins as a copy of the last. A software renderer has but one buffer for all.
    bool KeepsFrames() const { return keepsFrames; }
    // Takes the thread back from a library that draws with a context of its own.
    void MakeCurrent() const;

private:
    Result<> Open(const char* driver, int width, int height);
    bool TryVersion(int width, int height);

    SDL_Window* window = nullptr;
    void* context = nullptr;
    bool embedded = true, onDisplay = false, keepsFrames = false;
};

}
