/*
 * Gives stations their shared controls, each with its own motion and sound. A tool reports its
 * release and then goes home, the panel slides by a fixed distance, and the button completes a
 * task that a station can await.
 */
#include "games/tractor/stations/Controls.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace tractor {

constexpr float toolSpacing = 2.1f, panelTravel = 3.6f;

void Tool::Created() {
    Draggable::Created();
    grabbed.Subscribe(*this, [this] { Sounds::Of(*this).Play("Tap"); });
    dropped.Subscribe(*this, [this] {
        if (!Cancelled()) released.Raise();
        GoHome();
    });
}

Object& ToolsPanel::Add(const Template<>& tool, int index, int count) {
    object->SetActive(true);
    // Centres the row on the panel: three tools stand at -2.1, 0 and 2.1, two at -1.05 and 1.05.
    return object->Add(tool, Vector{(float(index) - float(count - 1) / 2) * toolSpacing, 0});
}

Tween ToolsPanel::Show() {
    Sounds::Of(*this).Play("panelIn");
    // The move is relative to the present position, so Show and Hide must alternate, each after
    // the other has finished.
    return object->MoveTo(object->position + Vector{0, panelTravel}, 0.6f, Ease::OutBack);
}

Task<> ToolsPanel::Hide() {
    Sounds::Of(*this).Play("panelOut");
    co_await object->MoveTo(object->position - Vector{0, panelTravel}, 0.5f, Ease::InBack);
    object->SetActive(false);
}

Tween ContinueButton::Show() {
    // A fresh completion makes Press wait again; the old one may already be done.
    pressed = {};
    object->StopTweens();
    object->SetActive(true);
    object->scale = {};
    return object->ScaleTo({1, 1}, 0.5f, Ease::OutBack);
}

bool ContinueButton::Pressed(Touch&) {
    if (pressed.Done()) return true;
    Sounds::Of(*this).Play("click");
    object->StopTweens();
    object->ScaleTo({}, 0.3f, Ease::InBack).OnComplete([this] { object->SetActive(false); });
    // Completes through a copy, since whoever goes on from here may call Show, which replaces the
    // member.
    Completion<>(pressed).Complete();
    return true;
}

}
