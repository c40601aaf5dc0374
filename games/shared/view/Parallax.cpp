#include "games/shared/view/Parallax.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared {

void Parallax::Settings(SettingList& list) {
    list("follows", follows)("factor", factor)("origin", origin)("wrap", wrap);
}

void Parallax::LateUpdate() {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    const Object& leader = follows ? *follows : *camera->object;
    object->position = rest + (leader.WorldPosition() - origin) * factor;
    if (wrap <= 0) return;
    const float middle = object->Parent()->ToLocal(camera->object->WorldPosition()).x;
    object->position.x = middle + std::remainder(object->position.x - middle, wrap);
}

}
