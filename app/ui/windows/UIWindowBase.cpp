/*
 * Readies a window made from a template: it binds named elements, translates label texts, passes
 * link taps on and sets up the canvas. Initialize stores the localizer and the expression replacer
 * before it registers and localizes, since the translation reads both. A tapped link goes from its
 * label to HyperlinkOnPointerDown, which raises HyperlinkClicked for the subscribed handlers.
 * Configure stands apart from this and is called when a presenter shows the window.
 */
#include "app/ui/windows/UIWindowBase.h"
#include "app/ui/windows/PanelSettingsResolver.h"
#include "common/log/DebugTag.h"
#include "common/log/DebugTarv.h"
#include "common/services/ILocalizer.h"
#include "engine/canvas/DropDown.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/TextField.h"
#include "engine/scene/Settings.h"

using namespace engine;
using namespace common;

namespace app {

void UIWindowBase::Settings(SettingList& list) {
    list("_isPopup", _isPopup);
}

void UIWindowBase::Initialize(const std::string& windowName, std::shared_ptr<ILocalizer> localizer,
                              std::shared_ptr<IExpressionReplacer> expressionReplacer) {
    name = windowName;
    SetLocalizer(std::move(localizer));
    _expressionReplacer = std::move(expressionReplacer);
    RegisterElements();
    LocalizeElements();
}

void UIWindowBase::SetHyperlinkHandler(HyperlinkHandler handler) {
    if (handler) HyperlinkClicked.Subscribe(*this, std::move(handler));
}

void UIWindowBase::Configure(const PanelSettings& panelSettings, int order) {
    Canvas& canvas = object->GetOrAdd<Canvas>();
    canvas.reference = panelSettings.reference;
    canvas.match = panelSettings.match;
    canvas.sortingLayer = SortingLayer::Named(GetScope(), "UI");
    // Adds to the order that the canvas already has, so a second call would add again: a template
    // at 2 shown at 10 gives 12, then 22.
    canvas.order += order;
    canvas.Fit();
}

void UIWindowBase::LocalizeElements() {
    for (const Ref<Label>& label : object->FindAllBelow<Label>(Search::All)) {
        // Text inside a field or a drop-down is a value and no key, so it must not be looked up.
        const bool showsAValue = label->object->FindAbove<TextField>() || label->object->FindAbove<DropDown>();
        if (!showsAValue) LocalizeElement(*label);
    }
}

void UIWindowBase::LocalizeElement(Label& label) {
    if (!_localizer || label.text.empty()) return;
    // The translation overwrites the key in the label, so a second pass would look up the
    // translated text. An empty result leaves the label as it was.
    if (std::string text = LocalizeAndReplaceExpressions(label.text); !text.empty()) label.text = std::move(text);
}

std::string UIWindowBase::LocalizeAndReplaceExpressions(const std::string& key) const {
    // Without a localizer the key itself goes on to the replacer, and without a replacer the text
    // is returned as it is.
    const std::string text = _localizer ? _localizer->Localize(key) : key;
    return _expressionReplacer ? _expressionReplacer->ReplaceExpressions(text) : text;
}

Ref<Element> UIWindowBase::RegisterVisualElement(std::string_view elementName, std::function<void()> onClick) {
    const Ref<Element> element = RegisterElement(elementName);
    if (!element || !onClick) return element;
    // Only a button added here gets the scale of 1; one from the template keeps its own.
    if (!element->object->Find<Button>()) element->object->Add<Button>().pressedScale = 1;
    element->object->Get<Button>().clicked.Subscribe(*this, std::move(onClick));
    return element;
}

Ref<Button> UIWindowBase::RegisterButton(std::string_view elementName, std::function<void()> onClick) {
    const Ref<Button> button = RegisterElement<Button>(elementName);
    if (button && onClick) button->clicked.Subscribe(*this, std::move(onClick));
    return button;
}

Ref<Element> UIWindowBase::RegisterElementWithHyperlinks(std::string_view elementName) {
    const Ref<Element> element = RegisterElement(elementName);
    if (element) element->GetLabel().linkClicked.Subscribe(*this, &UIWindowBase::HyperlinkOnPointerDown);
    return element;
}

void UIWindowBase::UnRegisterElementWithHyperlinks(std::string_view elementName) {
    if (const auto label = RegisterElement<Label>(elementName)) label->linkClicked.Unsubscribe(*this);
}

void UIWindowBase::HyperlinkOnPointerDown(const std::string& linkId) {
    DebugTarv::Log(DebugTag::UI, "HyperlinkOnPointerDown: " + linkId);
    // A link without an id is logged but reaches no handler.
    if (!linkId.empty()) HyperlinkClicked.Raise(linkId);
}

}
