/*
 * Flattens the tree of active rectangles into a list, then lays it out from that list as often as
 * asked. Parents stand before their children, so a backward pass can measure children first and a
 * forward pass can place parents first. The list holds plain pointers, so Arranger builds it anew
 * when the engine's tree version has changed.
 */
#include "engine/canvas/Arrangement.h"
#include "engine/canvas/Canvas.h"
#include "engine/drawing/Screen.h"
#include "engine/scene/Engine.h"

namespace engine {

Arrangement::Arrangement(Object& top) {
    top.Walk(Search::Active, [this](Object& one) {
        if (Canvas* canvas = one.Find<Canvas>().Get()) canvases.push_back(canvas);
        if (Rect* rect = one.Find<Rect>().Get()) Add(*rect);
        return true;
    });
}

static std::vector<Rect*> ItemsBelow(const Object& object) {
    std::vector<Rect*> items;
    for (const Object* child : object.Children())
        if (Rect* rect = child->Find<Rect>().Get(); rect && child->ActiveSelf() && !rect->ignoresLayout) items.push_back(rect);
    return items;
}

void Arrangement::Add(Rect& rect) {
    const Object& object = *rect.object;
    // Only the direct parent object counts: if it has no Rect, the rectangle is placed against an
    // empty box.
    Entry& entry = entries.emplace_back(&rect, object.Parent() ? object.Parent()->Find<Rect>().Get() : nullptr);
    for (const auto& component : object.AllComponents()) {
        auto* content = component->Running() ? dynamic_cast<Content*>(component.get()) : nullptr;
        if (content) entry.contents.push_back(content);
        // The first running Layout arranges the children; further ones still have their say in
        // Measure as contents.
        if (content && !entry.layout) entry.layout = dynamic_cast<Layout*>(content);
    }
    if (!entry.layout) return;
    entry.layout->rect = rect; // its first one may have been destroyed, and another made
    entry.layout->SetItems(ItemsBelow(object));
}

void Arrangement::Run() const {
    // Canvases come first, since fitting one sets the size from which the rectangles below it are
    // placed.
    for (Canvas* canvas : canvases) canvas->Fit();
    for (Axis axis : bothAxes) {
        Measure(axis);
        Place(axis);
    }
}

void Arrangement::Measure(Axis axis) const {
    for (auto entry = entries.rbegin(); entry != entries.rend(); ++entry) {
        float wanted = 0;
        // The largest wish wins: 40 and 65 give 65, and without contents it stays 0.
        for (Content* content : entry->contents) wanted = std::max(wanted, content->Wanted(axis));
        Along(entry->rect->wanted, axis) = wanted;
        // The first keeps what a layout outside this arrangement gave it.
        if (&*entry != &entries.front() || !entry->parent) entry->rect->given[int(axis)].reset();
    }
}

void Arrangement::Place(Axis axis) const {
    for (const Entry& entry : entries) {
        const Box parent = entry.parent ? entry.parent->Area() : Box{};
        entry.rect->Resize(axis, parent);
        entry.rect->Place(axis, parent);
        // By now this rectangle has its own size, and its children, later in the list, are still
        // to be placed.
        if (entry.layout) entry.layout->Arrange(axis);
    }
}

Arranger::Arranger(Scope& scope) : System(scope) {
    scope.Get<Screen>().arranging.Subscribe(*this, &Arranger::Run);
}

void Arranger::Run() {
    const Engine& engine = Engine::Current();
    if (std::exchange(treeVersion, engine.TreeVersion()) != engine.TreeVersion()) all = Arrangement(engine.Root());
    all.Run();
}

}
