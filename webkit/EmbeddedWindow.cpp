#include "webkit/EmbeddedWindow.h"
#include "engine/canvas/Rect.h"
#include "engine/device/Display.h"
#include "engine/device/GraphicsContext.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/drawing/Screen.h"
#include "engine/scene/Engine.h"
#include <SDL.h>
#include <SDL_syswm.h>
#include <gdk/gdkx.h>
#include <gtk/gtk.h>

namespace webkit {

namespace {

using engine::Engine;
using engine::Failure;

int pagesInSight = 0;

// It goes on after the last page, whose processes are still to be seen off.
struct GtkLoop : engine::System {
    using System::System;

    // Every key and every picture of a page takes several round trips to its process. So while one is in sight, the loop
    // waits for them through most of the frame, which the game has little use for then.
    void DeliverInput() override {
        const bool waits = pagesInSight > 0;
        bool over = false, ran = false;
        const guint timer = g_timeout_add_full(
            G_PRIORITY_HIGH, waits ? 12 : 4, [](gpointer flag) -> gboolean { return *static_cast<bool*>(flag) = true; }, &over,
            nullptr);
        while (!over && (g_main_context_iteration(nullptr, waits) || waits)) ran = true;
        g_source_remove(timer);
        if (ran) engine::GraphicsContext::Get().MakeCurrent(); // GTK may have drawn with a context of its own
    }
};

bool StartGtk() {
    g_setenv("NO_AT_BRIDGE", "1", FALSE);
    // Without a graphics card, pages paint twice as fast by themselves as through its software stand-in.
    if (engine::GraphicsContext::Get().KeepsFrames()) g_setenv("WEBKIT_SKIA_ENABLE_CPU_RENDERING", "1", FALSE);
    gdk_set_allowed_backends("x11");
    gtk_disable_setlocale();
    return gtk_init_check(nullptr, nullptr);
}

::Display* XDisplay() {
    return gdk_x11_get_default_xdisplay();
}

::Window XWindowOf(GtkWidget* widget) {
    return gdk_x11_window_get_xid(gtk_widget_get_window(widget));
}

}

engine::Result<std::unique_ptr<EmbeddedWindow>> EmbeddedWindow::Open() {
    SDL_SysWMinfo game{};
    SDL_VERSION(&game.version);
    if (!SDL_GetWindowWMInfo(engine::GraphicsContext::Get().SystemWindow(), &game) || game.subsystem != SDL_SYSWM_X11)
        return Failure{"a page needs an X11 window"};
    static const bool started = StartGtk();
    if (!started) return Failure{"GTK cannot start"};
    XSync(game.info.x11.display, False); // GTK has a connection of its own, and must find the window
    Engine::Current().Get<GtkLoop>();
    return std::unique_ptr<EmbeddedWindow>(new EmbeddedWindow(game.info.x11.window));
}

EmbeddedWindow::EmbeddedWindow(unsigned long parent) : top(gtk_window_new(GTK_WINDOW_TOPLEVEL)) {
    gtk_window_set_decorated(GTK_WINDOW(top), FALSE);
    gtk_widget_set_visual(top, gdk_screen_get_rgba_visual(gtk_widget_get_screen(top)));
    gtk_widget_set_app_paintable(top, TRUE);
    const auto paint = +[](const EmbeddedWindow* window, cairo_t* cairo) -> gboolean {
        window->Paint(cairo, window->ground, -window->place.x, -window->place.y);
        return FALSE;
    };
    g_signal_connect_swapped(top, "draw", G_CALLBACK(paint), this);
    gtk_widget_realize(top);
    // No window manager looks after it, so nobody would tell GTK that a frame was drawn.
    gdk_x11_window_set_frame_sync_enabled(gtk_widget_get_window(top), FALSE);
    XReparentWindow(XDisplay(), XWindowOf(top), parent, 0, 0);
}

EmbeddedWindow::~EmbeddedWindow() {
    pagesInSight -= state != State::Hidden;
    gtk_widget_destroy(top);
    XFlush(XDisplay());
    engine::GraphicsContext::Get().MakeCurrent();
}

void EmbeddedWindow::Hold(GtkWidget* widget) {
    content = widget;
    gtk_container_add(GTK_CONTAINER(top), content);
    const auto paint = +[](const EmbeddedWindow* window, cairo_t* cairo) -> gboolean {
        window->Paint(cairo, window->onTop, window->placeOnTop.x, window->placeOnTop.y);
        return FALSE;
    };
    g_signal_connect_data(content, "draw", G_CALLBACK(paint), this, nullptr,
                          GConnectFlags(G_CONNECT_SWAPPED | G_CONNECT_AFTER)); // after the page itself
}

void EmbeddedWindow::Arrange(State wanted, engine::WebMargins margins) {
    const engine::Vector screen = Engine::Current().screenSize;
    const engine::Display& display = Engine::Current().Get<engine::Display>();
    const int aboveNow = int(display.WindowSize().y - display.CornerInWindow().y - screen.y);
    Place area{margins.left, margins.top, std::max(1, int(screen.x) - margins.left - margins.right),
               std::max(1, int(screen.y) - margins.top - margins.bottom)};
    if (wanted == State::Waiting) area.x = -area.width;
    // Resized out of sight, or as it comes back, a page would show only parts of some pictures.
    if (wanted == State::Hidden && place.width > 0) area = place;
    if (wanted == State::Shown && state == State::Hidden && display.Turning()) return;
    if (wanted == state && area == place && above == aboveNow) return;

    // Not for each showing: a popup that covered the page may not be quite gone.
    if (wanted == State::Shown && !(area == place && ground))
        ground = SurfaceOf(Engine::Current().Get<engine::Screen>().Capture());
    const State before = std::exchange(state, wanted);
    pagesInSight += (state != State::Hidden) - (before != State::Hidden);
    above = aboveNow;
    MoveTo(area);
    if (state == State::Hidden) gtk_widget_hide(top);
    else gtk_widget_show_all(top);
    MoveTo(area); // showing puts it where GTK believes it to be
    if (state == State::Shown && before != state && Engine::Current().Focused()) TakeKeyboard();
    XFlush(XDisplay());
    engine::GraphicsContext::Get().MakeCurrent();
}

void EmbeddedWindow::KeepOnTop(const engine::Rect* rect) {
    engine::Box area;
    if (rect && state == State::Shown) {
        area = rect->WorldArea();
        for (const auto& one : rect->object->FindAll<engine::Drawable>()) // a touch area may reach farther than the picture
            area = area.With(one->WorldBounds().min).With(one->WorldBounds().max);
    }
    if (area == std::exchange(areaOnTop, area)) return;
    const engine::Box pixels{{std::floor(area.min.x), std::floor(area.min.y)}, {std::ceil(area.max.x), std::ceil(area.max.y)}};
    placeOnTop = {int(pixels.min.x) - place.x, int(Engine::Current().screenSize.y - pixels.max.y) - place.y, int(pixels.Size().x),
                  int(pixels.Size().y)};
    onTop = nullptr;
    if (placeOnTop.width > 0 && placeOnTop.height > 0) {
        engine::RenderTexture picture(placeOnTop.width, placeOnTop.height);
        picture.Draw({&*rect->object}, picture.ViewOf(pixels));
        onTop = SurfaceOf(picture.Read());
        engine::GraphicsContext::Get().MakeCurrent();
    }
    gtk_widget_queue_draw(content);
    LetThrough(placeOnTop);
}

void EmbeddedWindow::LetThrough(const Place& hole) {
    const int scale = gtk_widget_get_scale_factor(top);
    const cairo_rectangle_int_t all{0, 0, SHRT_MAX, SHRT_MAX},
        spot{hole.x / scale, hole.y / scale, hole.width / scale, hole.height / scale};
    cairo_region_t* const felt = cairo_region_create_rectangle(&all);
    cairo_region_subtract_rectangle(felt, &spot);
    gtk_widget_input_shape_combine_region(top, felt);
    cairo_region_destroy(felt);
}

EmbeddedWindow::Surface EmbeddedWindow::SurfaceOf(engine::Pixels pixels) const {
    const Surface surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, pixels.width, pixels.height), cairo_surface_destroy);
    const int stride = cairo_image_surface_get_stride(surface.get());
    for (int row = 0; row < pixels.height; ++row) {
        auto* to = reinterpret_cast<std::uint32_t*>(cairo_image_surface_get_data(surface.get()) + std::ptrdiff_t(row) * stride);
        for (const std::uint32_t color : std::span(pixels.Row(row), std::size_t(pixels.width)))
            *to++ = (color & 0xff00ff00) | (color & 0xff) << 16 | (color >> 16 & 0xff); // red and blue change places
    }
    cairo_surface_mark_dirty(surface.get());
    const double scale = gtk_widget_get_scale_factor(top);
    cairo_surface_set_device_scale(surface.get(), scale, scale);
    return surface;
}

void EmbeddedWindow::Paint(cairo_t* cairo, const Surface& surface, int x, int y) const {
    if (!surface) return;
    const double scale = gtk_widget_get_scale_factor(top);
    cairo_set_source_surface(cairo, surface.get(), x / scale, y / scale);
    cairo_paint(cairo);
}

void EmbeddedWindow::MoveTo(Place wanted) {
    place = wanted;
    areaOnTop.min.x = NAN;
    const int scale = gtk_widget_get_scale_factor(top);
    gtk_window_resize(GTK_WINDOW(top), std::max(1, place.width / scale), std::max(1, place.height / scale));
    XMoveResizeWindow(XDisplay(), XWindowOf(top), place.x, above + place.y, place.width, place.height);
}

// When the window goes, the keyboard falls back to the game.
void EmbeddedWindow::TakeKeyboard() const {
    gtk_widget_grab_focus(content);
    gdk_x11_display_error_trap_push(gdk_display_get_default()); // the game's window may be minimised
    XSetInputFocus(XDisplay(), XWindowOf(top), RevertToParent, CurrentTime);
    gdk_x11_display_error_trap_pop_ignored(gdk_display_get_default());
}

}
