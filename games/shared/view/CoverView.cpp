#include "games/shared/view/CoverView.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Drawable.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared {

void CoverView::Settings(SettingList& list) {
    list("camera", camera)("size", size)("fit", fit)("stretch", stretch);
}

void CoverView::Fit() {
    if (!camera) camera = Camera::Main();
    const Vector outer = object->Parent()->WorldScale();
    const Vector own = (size ? *size : object->Get<Drawable>().Bounds().Size()) * Vector{std::abs(outer.x), std::abs(outer.y)};
    if (!camera || own.x <= 0 || own.y <= 0) return;
    const Vector needed = camera->WorldBounds(object->World().z).Size() / own;
    const float byFit[] = {needed.x, needed.y, std::min(needed.x, needed.y), std::max(needed.x, needed.y)};
    object->scale = stretch ? needed : Vector::Both(byFit[int(fit)]);
}

}
