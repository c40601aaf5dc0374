// Keeps its rectangle in the shape of the sprite that the image beside it shows; without one, square.
#pragma once
#include "engine/scene/Object.h"

namespace app {

NAMED_ENUM(AspectModeImage, None, WidthControlsHeight, HeightControlsWidth);

class AspectRatioFitterByImage : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void LateUpdate() override { SetDirty(); }
    // Fits it now.
    void SetDirty();

private:
    AspectModeImage _mode{};
};

}
