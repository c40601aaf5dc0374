// Knows which template shows a type of window in an orientation, and makes the window.
#pragma once
#include "app/ui/windows/UIWindowBase.h"
#include "common/widgets/UIOrientation.h"

namespace app {

class UIWindowProvider : public engine::Component {
public:
    // Set by the manager; called before a window is made.
    std::function<void(const common::UIOrientation&)> RequireOrientation;

    // None if it knows no such window in this orientation.
    virtual engine::Ref<UIWindowBase> GetWindow(const std::type_info& type, const common::UIOrientation& orientation);
    // The template's name below "Windows/", or the empty text. Whoever overrides it ends by calling this.
    virtual std::string ResolveWindowPath(const std::type_info& type, bool horizontal, bool vertical);
    virtual engine::Ref<UIWindowBase> InstantiateWindowFromResources(const std::string& windowName);
};

}
