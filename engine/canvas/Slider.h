// A value between two ends, set with a finger. If its file names neither fill nor handle, it makes a track with both.
#pragma once
#include "engine/canvas/Control.h"
#include "engine/canvas/Rect.h"

namespace engine {

class Slider : public Control {
public:
    Event<float> changed;

    float min = 0, max = 1;
    float value = 0; // writing it raises nothing
    bool wholeNumbers = false, upright = false;
    Ref<Rect> fill, handle; // their anchors follow the value, so their parents are the way that they go

    void Settings(SettingList& list) override;
    void Created() override;
    void LateUpdate() override;
    bool Pressed(Touch& touch) override;
    bool DragBegins(Touch&) override { return Held(); }
    void Dragged(Touch& touch) override;

    void SetValue(float to);
    float Share() const;

private:
    Axis Direction() const { return upright ? Axis::Y : Axis::X; }
    void AddParts();
};

}
