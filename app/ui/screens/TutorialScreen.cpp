/*
 * Spawns tap hints for a tutorial and keeps each on its target. A hint stays where it is until it
 * has both a target from SetAdditionalSettings and a DoAction call, in either order; from then on
 * LateUpdate moves it every frame.
 */
#include "app/ui/screens/TutorialScreen.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void TutorialUiTap::Settings(SettingList& list) {
    BaseScreen::Settings(list);
    list("_containerTransform", _containerTransform);
}

void TutorialUiTap::SetSettings(std::shared_ptr<const TutorialVisualSettings> settings) {
    _settings = std::dynamic_pointer_cast<const TutorialTapSettings>(settings);
}

void TutorialUiTap::SetAdditionalSettings(Ref<Object> target, bool swapX) {
    _target = target;
    if (swapX) _containerTransform->scale.x *= -1;
}

void TutorialUiTap::DoAction(bool isScreenCoords) {
    _isScreenCoords = isScreenCoords;
    _active = true;
}

void TutorialUiTap::LateUpdate() {
    if (!_active || !_target) return;
    // No camera means that the target's position is used as it is, which also happens when there
    // is no main camera.
    const Ref<Camera> camera = _isScreenCoords ? nullptr : Camera::Main();
    const Vector at = _target->WorldPosition();
    _containerTransform->SetWorldPosition(camera ? camera->WorldToScreen(at, _target->World().z) : at);
}

void TutorialScreen::Settings(SettingList& list) {
    BaseScreen::Settings(list);
    list("_multiScreenManager", _multiScreenManager)("_uiTapName", _uiTapName);
}

void TutorialScreen::Show(TutorialUiType type) {
    Show();
    StartTutorialHint(type);
}

void TutorialScreen::StartTutorialHint(TutorialUiType type) {
    if (type != TutorialUiType::Tap) return;
    // A failed spawn leaves no child screen, even if an earlier hint is still open.
    _childScreen = _multiScreenManager->Spawn<TutorialUiTap>(_uiTapName);
    if (_childScreen) _childScreen->Show();
}

}
