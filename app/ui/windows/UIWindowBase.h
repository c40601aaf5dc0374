// The base of every window. Its template lies in app/resources/Windows/, with a Document at the top beside this component.
// The texts of its labels are keys. What is hidden at first has the style `"display": false`, so that it is translated too.
#pragma once
#include "common/services/IWindowManager.h"
#include "engine/canvas/Button.h"
#include "engine/document/Document.h"

namespace engine {
class Camera;
class Label;
}

namespace app {

struct PanelSettings;

class UIWindowBase : public engine::Component, public common::IWindow {
public:
    // With the id of the link.
    engine::Event<const std::string&> HyperlinkClicked;

    // A derived class that has settings of its own calls this too.
    void Settings(engine::SettingList& list) override;

    std::string Name() const override { return name; }
    bool IsPopup() const override { return _isPopup; }
    engine::Document& UIDocument() const { return object->Get<engine::Document>(); }

    // Then come RegisterElements and LocalizeElements.
    void Initialize(const std::string& name, std::shared_ptr<common::ILocalizer> localizer,
                    std::shared_ptr<common::IExpressionReplacer> expressionReplacer) override;
    void SetName(const std::string& to) override { name = to; }
    void SetHyperlinkHandler(common::HyperlinkHandler handler) override;
    virtual void SetCamera(engine::Ref<engine::Camera> camera) { _camera = camera; }
    virtual void SetLocalizer(std::shared_ptr<common::ILocalizer> localizer) { _localizer = std::move(localizer); }
    // While a popup lies over it, or the manager is paused.
    void SetInputBlocked(bool) override {}
    // When it is closed, a frame before it is destroyed.
    void WillDestroy() override {}

    // Gives it a canvas of this size, at this order on top of its template's own.
    void Configure(const PanelSettings& panelSettings, int order);

protected:
    virtual void RegisterElements() {}
    virtual void LocalizeElements();
    virtual void LocalizeElement(engine::Label& label);
    std::string LocalizeAndReplaceExpressions(const std::string& key) const;

    // Each gives the first element of that name, or none. T is Object or a component.
    template <class T = engine::Element> engine::Ref<T> RegisterElement(std::string_view elementName) const {
        return UIDocument().Find<T>(elementName);
    }
    engine::Ref<engine::Element> RegisterVisualElement(std::string_view elementName, std::function<void()> onClick = {});
    engine::Ref<engine::Button> RegisterButton(std::string_view elementName, std::function<void()> onClick = {});
    engine::Ref<engine::Element> RegisterElementWithHyperlinks(std::string_view elementName);
    void UnRegisterElementWithHyperlinks(std::string_view elementName);

    std::shared_ptr<common::ILocalizer> _localizer;
    std::shared_ptr<common::IExpressionReplacer> _expressionReplacer;
    engine::Ref<engine::Camera> _camera;

private:
    void HyperlinkOnPointerDown(const std::string& linkId);

    std::string name;
    bool _isPopup = false;
};

// Lies over all windows, and swallows every touch.
class InteractionDisabler : public UIWindowBase {};

}
