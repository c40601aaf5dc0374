/*
 * Follows one finger from press to release. The press goes to the handler, which may name
 * something to move through ClickHandled, and Update then takes that along.
 */
#include "games/shared/lessons/SingleTouchInput.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/touch/Input.h"

using namespace engine;

namespace shared {

static bool SeveralFingers() {
    return std::ranges::count_if(Engine::Current().Get<Input>().Fingers(), &Finger::Down) > 1;
}

void SingleTouchInputManager::Settings(SettingList& list) {
    list("inputHandler", inputHandler);
}

bool SingleTouchInputManager::Pressed(Touch& touch) {
    // A further finger is accepted but starts nothing, so the first keeps its gesture.
    if (SeveralFingers()) return true;
    finger = touch.Keep();
    inputHandler->StartHandleSingleInput(touch);
    OnStartHandleSingleInput.Raise();
    return true;
}

void SingleTouchInputManager::Update() {
    if (finger && moved && !SeveralFingers()) moved->MoveTo(finger->InWorld());
}

void SingleTouchInputManager::Released(Touch& touch) {
    // Fingers that were turned away in Pressed end here.
    if (finger.get() != &touch) return;
    finger = nullptr;
    moved = nullptr;
    inputHandler->StopHandleSingleInput(touch);
    OnStopHandleSingleInput.Raise(touch);
}

}
