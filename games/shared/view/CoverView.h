// Keeps its object so large that it covers a camera's whole view: a background, a veil. It stands in the view's middle.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Camera;
}

namespace shared {

// Crop covers the view, Both fits inside it; the other two match one side.
NAMED_ENUM(CoverFit, Width, Height, Both, Crop);

class CoverView : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override { Fit(); }
    // In every frame: windows change their shape, and cameras zoom.
    void LateUpdate() override { Fit(); }
    void Fit();

    engine::Ref<engine::Camera> camera; // none: the main one
    std::optional<engine::Vector> size; // at scale 1; none: that of the object's picture
    CoverFit fit = CoverFit::Crop;
    bool stretch = false; // each side by itself, so that nothing is cut off
};

}
