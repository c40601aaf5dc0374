#include "games/shared/view/CameraFit.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared {

void CameraFit::Point::Settings(SettingList& list) {
    list("aspect", aspect)("size", size);
}

void CameraFit::Settings(SettingList& list) {
    list("rule", rule)("width", width)("box", box)("narrow", narrow)("wide", wide)("minSize", minSize)("maxSize", maxSize);
    list("asLandscape", asLandscape);
}

void CameraFit::Update() {
    if (object->Get<Camera>().Aspect() != fittedAspect) Fit();
}

float CameraFit::SizeAt(float aspect) const {
    const auto unlimited = [&] {
        if (rule == FitRule::Width) return width / aspect / 2;
        if (rule == FitRule::Inside) return std::min(box.y, box.x / aspect) / 2;
        const float shape = asLandscape ? std::max(aspect, 1 / aspect) : aspect, span = wide.aspect - narrow.aspect;
        return Between(narrow.size, wide.size, span == 0 ? 0 : std::clamp((shape - narrow.aspect) / span, 0.f, 1.f));
    };
    return std::max(minSize, std::min(unlimited(), maxSize));
}

void CameraFit::Fit() {
    Camera& camera = object->Get<Camera>();
    fittedAspect = camera.Aspect();
    const float size = SizeAt(fittedAspect);
    if (camera.fieldOfView == 0) camera.size = size;
    else camera.fieldOfView = rule == FitRule::Blend ? size : 2 * Degrees(std::atan2(size, std::abs(object->World().z)));
    fitted.Raise();
}

}
