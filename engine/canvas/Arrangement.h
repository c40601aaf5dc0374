// Gives rectangles their sizes and places: wishes from the children up, places from the parents down; widths, then heights.
#pragma once
#include "engine/canvas/Rect.h"
#include "engine/scene/Scope.h"

namespace engine {

class Canvas;

// The active rectangles at and below an object. Good until the tree changes.
class Arrangement {
public:
    Arrangement() = default;
    explicit Arrangement(Object& top);
    void Run() const;

private:
    struct Entry {
        Rect* rect;
        const Rect* parent;
        Layout* layout = nullptr;
        std::vector<Content*> contents;
    };
    void Add(Rect& rect);
    void Measure(Axis axis) const;
    void Place(Axis axis) const;

    std::vector<Canvas*> canvases;
    std::vector<Entry> entries; // parents first
};

// Arranges all scenes before each drawing.
class Arranger : public System {
public:
    explicit Arranger(Scope& scope);

private:
    void Run();

    Arrangement all;
    std::uint64_t treeVersion = 0;
};

}
