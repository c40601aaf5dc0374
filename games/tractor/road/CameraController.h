// Follows the tractor, and closes in on a station. The view's lower edge stays where it is, whatever the screen's shape.
#pragma once
#include "engine/scene/Object.h"

namespace tractor {

class CameraController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override;
    void Update() override;

    // Shows all of that height, and as much of that width as the usual view has.
    engine::Tween ZoomOn(float x, engine::Vector size);
    void ContinueFollow();

private:
    engine::Tween ZoomTo(float share);

    engine::Ref<engine::Object> target;
    float followSpeed = 3, width = 22, bottom = -6;

    bool following = true;
    engine::Vector zone;
    float zoom = 0; // from the usual view to the zone's
};

}
