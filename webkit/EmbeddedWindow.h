// A GTK window without a frame, made a child of the game's window. While the engine lives, its frames also run GTK's loop.
#pragma once
#include "engine/base/Result.h"
#include "engine/drawing/Pixels.h"
#include "engine/web/WebView.h"

using GtkWidget = struct _GtkWidget;
using cairo_t = struct _cairo;
using cairo_surface_t = struct _cairo_surface;

namespace webkit {

class EmbeddedWindow {
public:
    // Waiting is out of sight, but laid out and drawn.
    enum class State { Hidden, Waiting, Shown };

    // Fails unless the game is shown on an X11 display.
    static engine::Result<std::unique_ptr<EmbeddedWindow>> Open();
    EmbeddedWindow(const EmbeddedWindow&) = delete;
    ~EmbeddedWindow();

    // It is destroyed with the window.
    void Hold(GtkWidget* widget);
    // Costs nothing unless these or the screen's size have changed.
    void Arrange(State wanted, engine::WebMargins margins);
    // Shows this over the content, and there leaves the pointer to the game. None ends that.
    void KeepOnTop(const engine::Rect* rect);
    void TakeKeyboard() const;

private:
    struct Place {
        int x = 0, y = 0, width = 0, height = 0;
        bool operator==(const Place&) const = default;
    };
    explicit EmbeddedWindow(unsigned long parent);
    void MoveTo(Place wanted);
    using Surface = std::shared_ptr<cairo_surface_t>;
    Surface SurfaceOf(engine::Pixels pixels) const;
    void Paint(cairo_t* cairo, const Surface& surface, int x, int y) const;
    void LetThrough(const Place& hole);

    GtkWidget *top, *content = nullptr;
    State state = State::Hidden;
    Place place;    // on the screen
    int above = 0;  // what a tall window shows above the screen
    Surface ground; // a still of the game, for pages that are see-through
    Surface onTop;
    Place placeOnTop;      // in the page's window
    engine::Box areaOnTop; // of the screen, if all is placed for it
};

}
