// A GTK window without a frame, made a child of the game's window. While the engine lives, its frames also run GTK's loop.
#pragma once
#include "engine/base/Result.h"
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
    void TakeKeyboard() const;

private:
    struct Place {
        int x = 0, y = 0, width = 0, height = 0;
        bool operator==(const Place&) const = default;
    };
    explicit EmbeddedWindow(unsigned long parent);
    void MoveTo(Place wanted);
    void TakeGround();
    void PaintGround(cairo_t* cairo) const;

    GtkWidget *top, *content = nullptr;
    State state = State::Hidden;
    Place place;
    std::shared_ptr<cairo_surface_t> ground; // a still of the game, for pages that are see-through
};

}
