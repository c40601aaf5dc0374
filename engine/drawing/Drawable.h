// All that can be seen or touched. One order holds for all: sorting layer, order number, depth, place in the tree.
#pragma once
#include "engine/drawing/Material.h"

namespace engine {

class Clip;
class Group;
class Painter;

// The resource SortingLayers.json lists a scope's, back to front; without it: Background, Default, Foreground, UI.
struct SortingLayer {
    // An unknown name is a fault, and gives Default.
    static SortingLayer Named(Scope& scope, std::string_view name);
    auto operator<=>(const SortingLayer&) const = default;
    std::int8_t rank = 0; // counted from Default
};
void Read(SortingLayer& layer, const Node& from);

NAMED_ENUM(Masked, No, Inside, Outside);

class Drawable : public Component {
public:
    // A derived class that has settings of its own calls this too.
    void Settings(SettingList& list) override;

    // May be called several times in a frame, or, without a window, never: it changes nothing.
    virtual void Draw(Painter&) const {}
    // What can only be touched says no, and then lies where its object's first picture lies, even a hidden one.
    virtual bool Draws() const { return true; }
    virtual bool TakesTouches() const { return false; }
    // These two are in the object's own units.
    virtual Box Bounds() const { return {}; }
    virtual bool Contains(Vector at) const { return Bounds().Contains(at); }
    Box WorldBounds() const { return object->World()(Bounds()); }

    // Its material, copied first if others share it.
    Material& OwnMaterial();
    Tween FadeTo(float alpha, float seconds, Ease ease = Ease::OutQuad);
    Tween ColorTo(Color to, float seconds, Ease ease = Ease::OutQuad);

    bool shown = true;
    SortingLayer sortingLayer;
    int order = 0; // the greater is in front
    Masked masked = Masked::No;
    Color color;
    std::shared_ptr<Material> material;
    Values values;
};

// Sorted like one drawable; all on and below its object is sorted among itself, in the group's place.
class Group : public Drawable {
public:
    void Settings(SettingList& list) override;
    bool Draws() const override { return false; }

    // Cameras leave it out. It is drawn over all of them, and its world is the screen: pixels from the lower left.
    bool overlay = false;
};

// Multiplies the alpha of all on and below its object.
class Opacity : public Component {
public:
    void Settings(SettingList& list) override;
    float alpha = 1;
};

// What lies below its object is seen and touched only within this area, as an upright box on the screen.
class Clip : public Component {
public:
    // In the object's own units.
    virtual Box Area() const = 0;
    const Clip* Outer() const { return outer; }

private:
    friend class DrawList;
    const Clip* outer = nullptr;
};

}
