#include "games/sandbox/Grip.h"
#include "games/sandbox/GameLoop.h"

using namespace engine;

namespace sandbox {

GameLoop& Grip::Loop() const {
    return GameLoop::Of(*this);
}

bool Grip::Pressed(Touch& pressing) {
    if (Loop().dragged) return false;
    touch = pressing.Keep();
    offset = Finger() - object->WorldPosition();
    heldFor = 0;
    Loop().dragged = this;
    Loop().interacted.Raise();
    Grab();
    onPointerDown.Raise();
    return true;
}

void Grip::Update() {
    if (!touch) return;
    heldFor += FrameTime();
    Follow(Finger() - offset);
}

void Grip::Released(Touch& lifted) {
    if (!touch) return;
    Follow(Finger() - offset);
    touch.reset();
    Loop().dragged = nullptr;
    if (!lifted.Slipped()) Loop().Play("tapObject");
    LetGo();
    onPointerUp.Raise();
    if (heldFor < longestTap && !lifted.cancelled) onTap.Raise();
}

void Grip::Squash(Object& body, float power) {
    body.StopTweens();
    Sequence(body).Append(body.ScaleTo(Vector::Both(1 + power), 0.18f)).Append(body.ScaleTo({1, 1}, 0.25f, Ease::InQuad));
}

bool TapHandler::Pressed(Touch& touch) {
    const GameLoop& loop = GameLoop::Of(*this);
    loop.interacted.Raise();
    loop.Play("tapObject");
    return shared::TapHandler::Pressed(touch);
}

}
