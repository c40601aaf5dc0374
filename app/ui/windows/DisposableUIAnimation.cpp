/*
 * Lends an animation's picture to others and takes the animation down in steps. Picture makes the
 * camera's texture when first asked and gives the same one afterwards. Dispose waits a second,
 * frees the texture, and destroys the objects a frame later.
 */
#include "app/ui/windows/DisposableUIAnimation.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void DisposableUIAnimation::Settings(SettingList& list) {
    list("_camera", _camera)("_canvas", _canvas)("textureSize", textureSize);
}

Sprite DisposableUIAnimation::Picture() {
    if (!_camera) return {};
    if (!_camera->target) _camera->target = std::make_shared<RenderTexture>(int(textureSize.x), int(textureSize.y));
    return _camera->target->GetSprite();
}

Task<> DisposableUIAnimation::Dispose() {
    co_await Seconds(1);
    if (_camera) {
        _camera->SetEnabled(false); // without its target it would draw on the screen
        _camera->target.reset();
    }
    co_await NextFrame();
    if (_canvas) _canvas->Destroy();
    object->Destroy();
}

}
