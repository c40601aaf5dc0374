/*
 * Gets windows from the providers, initializes them and hands them to one of two presenters, for
 * ordinary windows or for popups. ShowWindow and PushWindow both go through CreateWindow, which
 * also fixes the orientation if none was set yet. A provider reports the orientation it needs back
 * to SetOrientation, before the window exists. While popups are open the ordinary windows are
 * blocked, and the methods that close popups then check whether the block can go. Localizer and
 * replacer reach only windows created after they are set.
 */
#include "app/ui/windows/UIWindowManager.h"
#include "app/ui/DeviceScreenHelper.h"
#include "common/log/DebugTag.h"
#include "common/log/DebugTarv.h"
#include "engine/base/Log.h"
#include "engine/scene/Settings.h"

using namespace engine;
using namespace common;

namespace app {

// No argument and an empty one look different in the log: CloseAllWindows() against
// CloseWindow("").
static void LogCall(std::string_view operation, const std::optional<std::string>& argument = {}) {
    DebugTarv::Log(DebugTag::UI, Format("IWindowManager.{0}({1})", operation, argument ? '"' + *argument + '"' : ""));
}

void UIWindowManager::Settings(SettingList& list) {
    list("_windowProviders", _windowProviders)("_camera", _camera);
    list("_modalPresenter", _modalPresenter)("_popupPresenter", _popupPresenter);
}

void UIWindowManager::Created() {
    for (const Ref<UIWindowProvider>& provider : _windowProviders) Connect(*provider);
}

void UIWindowManager::AddProvider(UIWindowProvider& provider) {
    _windowProviders.push_back(provider);
    Connect(provider);
}

void UIWindowManager::Connect(UIWindowProvider& provider) {
    provider.RequireOrientation = [self = Ref(this)](const UIOrientation& orientation) { self->SetOrientation(orientation); };
}

void UIWindowManager::SetExpressionReplacer(std::shared_ptr<IExpressionReplacer> replacer) {
    _expressionReplacer = std::move(replacer);
}

void UIWindowManager::SetHyperlinkHandler(HyperlinkHandler handler) {
    if (handler) HyperlinkClicked.Subscribe(*this, std::move(handler));
}

void UIWindowManager::SetOrientation(const UIOrientation& orientation) {
    // The exchange returns the old orientation, so this tells whether the new one differs. The
    // presenters are told in either case, but the log entry and the turn of the device come only
    // with a change.
    const bool turns = std::exchange(_orientation, UIOrientation(orientation)) != _orientation;
    _modalPresenter->SetOrientation(_orientation);
    _popupPresenter->SetOrientation(_orientation);
    if (!turns) return;
    LogCall("SetOrientation", _orientation.ToString());
    if (_orientation.IsHorizontal()) window_kit::DeviceScreenHelper::AutoRotateToLandscape();
    else window_kit::DeviceScreenHelper::RotateToPortrait();
}

Task<> UIWindowManager::SetOrientationAsync(UIOrientation orientation) {
    SetOrientation(orientation);
    co_await Seconds(1);
}

IWindow* UIWindowManager::ShowWindow(const std::type_info& type) {
    // Created before anything is closed: if no provider knows the type, this throws and the open
    // windows stay.
    UIWindowBase& window = CreateWindow("Show", type);
    if (window.IsPopup()) {
        _popupPresenter->Show(window);
        _modalPresenter->SetInputBlocked(true);
    } else {
        // Must come before Show, or the new window would be in the list that is closed.
        CloseAllWindows();
        _modalPresenter->Show(window);
    }
    return &window;
}

IWindow* UIWindowManager::PushWindow(const std::type_info& type) {
    UIWindowBase& window = CreateWindow("Push", type);
    if (window.IsPopup()) DebugTarv::LogError(DebugTag::UI, "Pushing popups is not recommended and can result in broken UI");
    // Even a popup lands among the ordinary windows here, so CloseWindow finds it and ClosePopup
    // does not.
    _modalPresenter->Show(window);
    return &window;
}

UIWindowBase& UIWindowManager::CreateWindow(std::string_view operation, const std::type_info& type) {
    // A default orientation means that none was chosen yet, so the first window starts from that
    // of the device.
    if (_orientation == UIOrientation()) SetOrientation(UIOrientation(DeviceScreenHelper::GetOrientation()));
    LogCall(Format("{0}<{1}>", operation, FullNameOf(type)));
    UIWindowBase& window = GetWindowFromProvider(type);
    DebugTarv::Log(DebugTag::UI, Format("IWindowManager isPopup: {0}", window.IsPopup()));
    // A window that fails here is logged and still returned to be shown, perhaps half set up. A
    // type that was not found has already thrown above and is not caught.
    try {
        window.Initialize(window.Name(), _localizer, _expressionReplacer);
        window.SetHyperlinkHandler([self = Ref(this)](const std::string& linkId) { self->HyperlinkClicked.Raise(linkId); });
    } catch (const std::exception& error) {
        DebugTarv::LogErrorFormat(DebugTag::Critical, "Failed to initialize window {0}: {1}", window.Name(), error.what());
    }
    return window;
}

UIWindowBase& UIWindowManager::GetWindowFromProvider(const std::type_info& type) {
    // Each provider is asked for the current orientation and then for the other before the next
    // provider has its turn. An earlier provider's layout for the other orientation thus wins over
    // a later one's for the current. The inner list holds copies, so a SetOrientation call during
    // the search does not change the pair.
    for (const Ref<UIWindowProvider>& provider : _windowProviders)
        for (const UIOrientation& orientation : {_orientation, _orientation.Other()})
            if (const auto window = provider ? provider->GetWindow(type, orientation) : nullptr) return *window;
    throw std::runtime_error(Format("UIWindowManager failed to provide window {0}: not found", FullNameOf(type)));
}

void UIWindowManager::ClosePopup(Ref<IWindow> popup) {
    LogCall("ClosePopup", popup ? popup->Name() : "");
    _popupPresenter->CloseWindow(popup);
    UnblockIfNoPopupIsLeft();
}

void UIWindowManager::ClosePopup(const std::string& popupName) {
    LogCall("ClosePopup", popupName);
    _popupPresenter->CloseWindow(popupName);
    UnblockIfNoPopupIsLeft();
}

void UIWindowManager::CloseWindow(Ref<IWindow> window) {
    LogCall("CloseWindow", window ? window->Name() : "");
    _modalPresenter->CloseWindow(window);
}

void UIWindowManager::CloseAllWindows() {
    LogCall("CloseAllWindows");
    _modalPresenter->CloseAllWindows();
}

void UIWindowManager::CloseAllPopups() {
    LogCall("CloseAllPopups");
    _popupPresenter->CloseAllWindows();
    UnblockIfNoPopupIsLeft();
}

void UIWindowManager::UnblockIfNoPopupIsLeft() {
    // Popups can lie over each other, so closing one lifts the block only if it was the last.
    if (!_popupPresenter->HasOpenedWindows()) _modalPresenter->SetInputBlocked(false);
}

void UIWindowManager::SetInteractionDisabled(bool disabled) {
    // The old disabler goes first, so two calls with true leave one disabler and a single call
    // with false removes it. ClosePopup also lifts the block if no other popup is open.
    if (const Ref<InteractionDisabler> disabler = GetPopup<InteractionDisabler>()) ClosePopup(disabler);
    if (disabled) Show<InteractionDisabler>();
}

void UIWindowManager::SetPause(bool paused) {
    _modalPresenter->SetPause(paused);
    _popupPresenter->SetPause(paused);
}

void UIWindowManager::RetainCamera() {
    _camera->SetActive(true);
}

void UIWindowManager::ReleaseCamera() {
    _camera->SetActive(false);
}

}
