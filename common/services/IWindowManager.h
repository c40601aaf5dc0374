// Full-screen windows and popups, as those see them who only open and close them.
#pragma once
#include "engine/flow/Ref.h"
#include <functional>
#include <memory>
#include <string>

namespace common {

class IExpressionReplacer;
class ILocalizer;
class UIOrientation;

// Gets the id of the link that was tapped.
using HyperlinkHandler = std::function<void(const std::string&)>;

// Windows are components.
class IWindow {
public:
    virtual ~IWindow() = default;
    virtual std::string Name() const = 0;
    virtual bool IsPopup() const = 0;
    virtual void WillDestroy() = 0;
    // Localizer and replacer may be null.
    virtual void Initialize(const std::string& name, std::shared_ptr<ILocalizer> localizer,
                            std::shared_ptr<IExpressionReplacer> expressionReplacer) = 0;
    virtual void SetInputBlocked(bool blocked) = 0;
    virtual void SetName(const std::string& name) = 0;
    virtual void SetHyperlinkHandler(HyperlinkHandler handler) = 0;
};

class IWindowManager {
public:
    virtual ~IWindowManager() = default;

    // These three hold for windows that are made afterwards.
    virtual void SetLocalizer(std::shared_ptr<ILocalizer> localizer) = 0;
    virtual void SetExpressionReplacer(std::shared_ptr<IExpressionReplacer> expressionReplacer) = 0;
    virtual void SetHyperlinkHandler(HyperlinkHandler handler) = 0;
    virtual void SetOrientation(const UIOrientation& orientation) = 0;
    virtual void SetInteractionDisabled(bool disabled) = 0;

    template <class T> engine::Ref<T> Push() { return dynamic_cast<T*>(PushWindow(typeid(T))); }
    template <class T> engine::Ref<T> Show() { return dynamic_cast<T*>(ShowWindow(typeid(T))); }
    // The first open window of that type, or none.
    template <class T> engine::Ref<T> GetWindow() {
        return dynamic_cast<T*>(FindWindow([](IWindow& window) { return dynamic_cast<T*>(&window) != nullptr; }));
    }

    virtual void ClosePopup(engine::Ref<IWindow> popup) = 0;
    virtual void CloseWindow(engine::Ref<IWindow> window) = 0;
    virtual void CloseAllWindows() = 0;
    virtual void CloseAllPopups() = 0;
    virtual void ReleaseCamera() = 0;
    virtual void RetainCamera() = 0;

protected:
    virtual IWindow* PushWindow(const std::type_info& type) = 0;
    virtual IWindow* ShowWindow(const std::type_info& type) = 0;
    virtual IWindow* FindWindow(bool (*matches)(IWindow&)) = 0;
};

}
