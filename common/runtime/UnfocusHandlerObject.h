// Remembers whether the app has lost the focus, and calls an action when it comes back.
// Nothing uses it today.
#pragma once
#include "common/log/DebugTarv.h"
#include "engine/scene/Object.h"

namespace common {

class UnfocusHandlerObject : public engine::Component {
public:
    void FocusChanged(bool focused) override {
        IsUnfocus = !focused;
        DebugTarv::Log(DebugTag::Client, focused ? "[UnfocusHandlerObject] focus" : "[UnfocusHandlerObject] unfocus");
        if (focused && Onfocus) Onfocus();
    }

    std::function<void()> Onfocus;
    bool IsUnfocus = false;
};

}
