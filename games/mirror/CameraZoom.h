// Zooms the camera on its object, in shares of the size that fits the screen; so a window may change its shape meanwhile.
#pragma once
#include "engine/drawing/Camera.h"
#include "games/shared/view/CameraFit.h"

namespace mirror {

class CameraZoom : public engine::Component {
public:
    static CameraZoom& Main() { return engine::Camera::Main()->object->Get<CameraZoom>(); }

    void LateUpdate() override {
        engine::Camera& camera = object->Get<engine::Camera>();
        camera.sharpestSize = DefaultSize(); // or a flight into a picture would stall while all is rasterised again and again
        camera.size = DefaultSize() * share;
    }

    // Half the height that is seen without zoom.
    float DefaultSize() const { return object->Get<shared::CameraFit>().SizeAt(object->Get<engine::Camera>().Aspect()); }
    // At once, on the middle.
    void Set(float to) {
        StopTweens();
        object->position = {};
        share = to;
        LateUpdate();
    }
    engine::Tween ZoomOnTarget(float to, engine::Vector target, float seconds) {
        Animate(*this, object->position, target, seconds, engine::Ease::InOutQuad);
        return Animate(*this, share, to, seconds, engine::Ease::InOutQuad);
    }

private:
    float share = 1;
};

}
