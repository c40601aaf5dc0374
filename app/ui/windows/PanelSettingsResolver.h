// Chooses the size in which a window is laid out, by the orientation and the screen's shape.
#pragma once
#include "common/widgets/UIOrientation.h"
#include "engine/canvas/Canvas.h"

namespace app {

struct PanelSettings {
    void Settings(engine::SettingList& list);

    engine::Vector reference{1280, 720};
    engine::CanvasMatch match = engine::CanvasMatch::Fit;
};

class PanelSettingsResolver : public engine::Component {
public:
    common::UIOrientation Orientation;

    void Settings(engine::SettingList& list) override;
    const PanelSettings& ResolveSettings() const;

private:
    PanelSettings _settingsVerticalNormal{{720, 1280}}, _settingsVerticalStretched{{640, 1280}}, _settingsHorizontalNormal;
};

}
