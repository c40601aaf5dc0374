/*
 * Moves, recolours and paints pictures, by time or by touch. Sway and Sweep work out their state
 * from the frame time, while Handle and Easel follow a finger. Handle switches off a Sway on what
 * it carries, and PaintPot finds the scene's Easel to change its brush or wipe it. The easel
 * paints into one render texture, whose sprite its mirrors share.
 */
#include "engine/drawing/Camera.h"
#include "engine/drawing/Line.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Components.h"
#include "engine/scene/Settings.h"
#include "engine/touch/Touch.h"

using namespace engine;

namespace gallery {

// Swings its object to and fro round where it stands, and turns it.
class Sway : public Component {
public:
    void Settings(SettingList& list) override {
        list("by", by);
        list("seconds", seconds);
        list("phase", phase);
        list("spin", spin);
    }
    // Update sets the position from this fixed middle and the age, so small errors do not add up
    // over time.
    void Created() override { middle = object->position; }
    void Update() override {
        age += FrameTime();
        // Counts whole swings for each axis. With 4 seconds and no phase, age 1 gives 0.25, where
        // the sine is 1 and the object stands at middle + by. A phase of 0.25 starts it there.
        // Neither part of seconds may be 0.
        const Vector turns = Vector::Both(age) / seconds + phase;
        object->position = middle + by * Vector{std::sin(turns.x * 2 * pi), std::sin(turns.y * 2 * pi)};
        object->rotation += spin * FrameTime();
    }

private:
    Vector by, seconds{4, 4}, phase;
    float spin = 0;

    Vector middle;
    float age = 0;
};

// Brings `carried`, or its own object, along with a finger, and leaves it there.
class Handle : public Component, public Touchable {
public:
    void Settings(SettingList& list) override {
        list("carried", carried);
        list("follow", follow);
        list("reach", reach);
    }
    void Created() override {
        // Without the setting the handle carries itself.
        if (!carried) carried = object;
    }
    bool Pressed(Touch& touch) override {
        touch.dragsAtOnce = true;
        // An enabled Sway would put the object back on its own path in the next frame.
        if (const auto sway = carried->Find<Sway>()) sway->SetEnabled(false);
        return true;
    }
    bool DragBegins(Touch&) override { return true; }
    void Dragged(Touch& touch) override {
        // The way the finger went since the last call, in world units. Only this difference is
        // used, so the object does not jump to the finger when it is grabbed.
        const Vector moved = touch.InWorld() - touch.GetCamera()->ScreenToWorld(touch.at - touch.moved);
        const Vector to = carried->position + moved * follow;
        // With the usual reach, x stays within -9 and 9 and y within -5 and 5, measured in the
        // parent's space. A reach must not be negative, as std::clamp needs its lower bound first.
        carried->position = {std::clamp(to.x, -reach.x, reach.x), std::clamp(to.y, -reach.y, reach.y)};
    }

private:
    Ref<Object> carried;
    Vector follow{1, 1}, reach{9, 5};
};

// Moves a value of its object's picture from one end to the other, again and again.
class Sweep : public Component {
public:
    void Settings(SettingList& list) override {
        list("value", value);
        list("from", from);
        list("to", to);
        list("seconds", seconds);
    }
    void Update() override {
        // Keeps what goes beyond the end: 0.95 + 0.1 becomes 0.05, not 0, so the pace does not
        // depend on the frame rate.
        share = std::fmod(share + FrameTime() / seconds, 1.f);
        object->Get<Drawable>().values.Set(value, Between(from.AsColor(), to.AsColor(), share));
    }

private:
    std::string value;
    Value from, to;
    float seconds = 2;

    float share = 0;
};

// A sheet that keeps what fingers paint on it.
class Easel : public Component, public Touchable {
public:
    void Settings(SettingList& list) override {
        list("size", size);
        list("brush", brush);
        list("printed", printed);
        list("mirrors", mirrors);
    }
    void Started() override {
        // The sheet has to exist before the mirrors take its sprite and before Wipe draws on it.
        sheet.emplace(int(size.x * usualPixelsPerUnit), int(size.y * usualPixelsPerUnit));
        for (const Ref<SpriteRenderer>& mirror : mirrors) mirror->sprite = sheet->GetSprite();
        Wipe();
    }
    bool Pressed(Touch& touch) override {
        touch.dragsAtOnce = true;
        // A stroke from a point to itself, so that a press without a drag leaves a dot.
        Paint(touch.In(*object), touch.In(*object));
        return true;
    }
    bool DragBegins(Touch&) override { return true; }
    // Joins the previous point of the finger to the present one, so a fast drag leaves no gaps.
    void Dragged(Touch& touch) override { Paint(touch.In(*object, touch.at - touch.moved), touch.In(*object)); }

    void Dip(Color color) { brush.startColor = brush.endColor = color; }
    void Wipe() {
        sheet->Clear(Color{});
        // The printed object is drawn from the scene, so the box is first taken to world space.
        // Paint gets its points in the easel's own space and uses the box as it is.
        sheet->Draw({printed.Get()}, sheet->ViewOf(object->World()(Box::Around({}, size))));
    }

private:
    void Paint(Vector from, Vector to) {
        sheet->Paint(sheet->ViewOf(Box::Around({}, size)), [&](Painter& painter) { brush.Paint(painter, std::array{from, to}); });
    }

    Vector size;
    Stroke brush;
    Ref<Object> printed;
    std::vector<Ref<SpriteRenderer>> mirrors;

    std::optional<RenderTexture> sheet;
};

// Gives the easel the colour of its picture, or wipes it.
class PaintPot : public Component, public Touchable {
public:
    void Settings(SettingList& list) override { list("wipes", wipes); }
    void Clicked(Touch&) override {
        // The scene must have an Easel, as the result is used without a check.
        if (wipes) FindInScene<Easel>()->Wipe();
        else FindInScene<Easel>()->Dip(object->Get<SpriteRenderer>().color);
        bounce.Complete();
        bounce = object->PunchScale(Vector::Both(0.15f), 0.4f);
    }

private:
    bool wipes = false;
    Tween bounce;
};

void AddDrawingExhibits(Components& components) {
    components.Add<Sway, Handle, Sweep, Easel, PaintPot>();
}

}
