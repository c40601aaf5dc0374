// What all stations are worked with: tools to drag, the panel on which they lie, and the button that sends the tractor on.
#pragma once
#include "games/shared/touch/Draggable.h"

namespace tractor {

// Wherever it is let go, it slides back to its place.
class Tool : public shared::Draggable {
public:
    engine::Event<> released; // by the child, and still where that was

    void Created() override;
};

// It waits below the screen's lower edge.
class ToolsPanel : public engine::Component {
public:
    // The tools that are offered gather in the middle.
    engine::Object& Add(const engine::Template<>& tool, int index, int count);
    engine::Tween Show();
    engine::Task<> Hide();
};

class ContinueButton : public engine::Component, public engine::Touchable {
public:
    engine::Tween Show();
    // Goes on at the first press after Show.
    engine::Task<> Press() const { return pressed; }
    bool Pressed(engine::Touch&) override;

private:
    engine::Completion<> pressed;
};

}
