/*
 * Opens the process's OpenGL context through SDL and hands out the same static object from then
 * on. OpenOnDisplay and Get both fill it by way of Open, which chooses the video driver and tries
 * OpenGL ES 3.0 before desktop 3.3 core. The order of calls matters: after OpenOnDisplay, Get
 * returns the display's context, but once Get has opened one offscreen, OpenOnDisplay fails.
 */
#include "engine/device/GraphicsContext.h"
#include <GLES3/gl3.h>
#include <SDL.h>
#include <stdexcept>

namespace engine {

static GraphicsContext theContext;

Result<GraphicsContext*> GraphicsContext::OpenOnDisplay(int width, int height) {
    // A later call gets the window that is there; its width and height count for nothing.
    if (theContext.onDisplay) return &theContext;
    if (theContext.context) return Failure{"drawing has begun without a display"};
    // X11 first: a web view can only be put into such a window.
    const char* chosen = SDL_getenv("SDL_VIDEODRIVER");
    if (const auto opened = theContext.Open(chosen ? chosen : "x11,wayland", width, height); !opened)
        return Failure{opened.Why()};
    theContext.onDisplay = true;
    return &theContext;
}

GraphicsContext& GraphicsContext::Get() {
    if (theContext.context) return theContext;
    if (const auto opened = theContext.Open("offscreen", 16, 16); !opened)
        throw std::runtime_error("cannot draw: " + opened.Why());
    return theContext;
}

Result<> GraphicsContext::Open(const char* driver, int width, int height) {
    // A lower priority would lose to an environment variable of the same name, and "offscreen"
    // would not take hold.
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, driver, SDL_HINT_OVERRIDE);
    // Without a window nobody reads the event that SDL would make of Ctrl-C.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, std::string_view(driver) == "offscreen" ? "1" : "0");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return Failure{SDL_GetError()};
    for (const bool tryEmbedded : {true, false}) {
        // The member keeps the value of the try that worked, and ShaderVersion goes by it.
        embedded = tryEmbedded;
        if (TryVersion(width, height)) return {};
    }
    return Failure{SDL_GetError()};
}

bool GraphicsContext::TryVersion(int width, int height) {
    // SDL picks the window's pixel format by these attributes, so they must be set before the
    // window is made.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, embedded ? SDL_GL_CONTEXT_PROFILE_ES : SDL_GL_CONTEXT_PROFILE_CORE);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, embedded ? 0 : 3);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    window = SDL_CreateWindow("", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                              SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window) return false;
    // This also makes the new context current, which glGetString below relies on.
    context = SDL_GL_CreateContext(window);
    // The window goes too, because the next try has to make its own with other attributes.
    if (!context) SDL_DestroyWindow(std::exchange(window, nullptr));
    else keepsFrames = std::string_view(reinterpret_cast<const char*>(glGetString(GL_RENDERER))).starts_with("llvmpipe");
    return context;
}

void GraphicsContext::MakeCurrent() const {
    SDL_GL_MakeCurrent(window, nullptr); // else SDL trusts its own record, and does nothing
    SDL_GL_MakeCurrent(window, context);
}

}
