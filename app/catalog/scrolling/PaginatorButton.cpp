/*
 * Shows a figure that loops according to whether its section is selected, and plays a tap
 * animation when clicked.
 */
#include "app/catalog/scrolling/PaginatorButton.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app::catalog {

void PaginatorButton::Settings(SettingList& list) {
    list("_graphic", _graphic)("_speed", _speed)("_onClickAnimation", _onClickAnimation);
    list("_inactiveLoopAnimation", _inactiveLoopAnimation)("_activeLoopAnimation", _activeLoopAnimation);
    list.Operation("Click", [this] { Click(); });
}

void PaginatorButton::Update() {
    Vector& body = _graphic->object->position;
    // At a speed of 7, a frame of 0.02 seconds covers 14% of what is left. The cap keeps a long
    // frame from overshooting the anchor.
    body = Between(body, {}, std::min(FrameTime() * _speed, 1.f));
}

void PaginatorButton::Setup(std::shared_ptr<const FigureFile> figure) {
    _graphic->SetFile(std::move(figure));
    // Each at its own pace, or the row would bob as one.
    _graphic->speed = 0.9f + 0.07f * float(object->SiblingIndex() % 4);
    _graphic->Loop(Loop());
}

void PaginatorButton::SetSelected(bool value) {
    if (std::exchange(_selected, value) != value) _graphic->Loop(Loop());
}

void PaginatorButton::Click() {
    // Raised first because a handler may change the selection; Loop() below then names the right
    // animation.
    OnClick.Raise();
    _graphic->PlayThenLoop(_onClickAnimation, Loop());
}

}
