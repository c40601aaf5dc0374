// On or off by a tap. If its file names no mark, it makes a switch with a sliding knob.
#pragma once
#include "engine/canvas/Control.h"
#include "engine/canvas/Rect.h"

namespace engine {

class Toggle : public Control {
public:
    Event<bool> changed;

    bool on = false;  // writing it raises nothing
    Ref<Object> mark; // active while it is on

    void Settings(SettingList& list) override;
    void Created() override;
    void LateUpdate() override;
    void Clicked(Touch&) override;

    void Set(bool to);

private:
    void AddParts();
    void Show();

    Ref<Panel> track;
    Ref<Rect> knob;
    float slid = 0; // 0 is off, 1 on
};

}
