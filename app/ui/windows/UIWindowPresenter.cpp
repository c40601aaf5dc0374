/*
 * Keeps the list of one layer's open windows, gives each its parent, canvas size and camera, and
 * takes it out again on closing. Both ways of closing a single window end in the overload that
 * takes a reference. A closed window leaves the list at once but is destroyed a frame later by
 * DestroyWindow. Blocking and pausing are kept as two flags and reach the windows as one state.
 */
#include "app/ui/windows/UIWindowPresenter.h"
#include "app/ui/windows/PanelSettingsResolver.h"
#include "common/log/DebugTag.h"
#include "common/log/DebugTarv.h"
#include "engine/base/Guarded.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"

using namespace engine;
using namespace common;

namespace app {

void UIWindowPresenter::Settings(SettingList& list) {
    list("_camera", _camera)("order", order);
}

void UIWindowPresenter::Show(UIWindowBase& window) {
    _currentWindows.push_back(window);
    window.object->SetParent(*object, Object::Keep::Local);
    // The size is taken once, on showing. A later SetOrientation changes what the next window
    // gets, not those already open.
    window.Configure(object->Get<PanelSettingsResolver>().ResolveSettings(), order);
    window.SetCamera(_camera);
}

void UIWindowPresenter::CloseWindow(const std::string& windowName) {
    if (windowName.empty()) return DebugTarv::LogWarning(DebugTag::UI, "Attempted to close null window by name");
    // Closes the oldest window of that name. If there is none, the other overload gets null and
    // logs a warning.
    CloseWindow(FindWindow([&](IWindow& window) { return window.Name() == windowName; }));
}

void UIWindowPresenter::CloseWindow(Ref<IWindow> window) {
    if (!window) return DebugTarv::LogWarning(DebugTag::UI, "Attempted to close null window by reference");
    const Ref<UIWindowBase> own = dynamic_cast<UIWindowBase*>(window.Get());
    // Erased before it is destroyed, so a second call for the same window ends in the warning and
    // WillDestroy does not run twice.
    if (own && std::erase(_currentWindows, own)) DestroyWindow(own);
    else
        DebugTarv::LogWarningFormat(DebugTag::UI, "Closing window that is not in this presenter's window list: {0}",
                                    window->Name());
}

void UIWindowPresenter::CloseAllWindows() {
    // The list is emptied first, so a WillDestroy that opens or closes windows cannot disturb this
    // loop.
    for (const Ref<UIWindowBase>& window : std::exchange(_currentWindows, {}))
        if (window) DestroyWindow(window);
}

// Takes its own reference, since the caller's may be gone when the task resumes.
Task<> UIWindowPresenter::DestroyWindow(Ref<UIWindowBase> window) {
    Guarded(window->Name(), [&] { window->WillDestroy(); });
    co_await NextFrame();
    // Checked again because the window may have been destroyed during the wait.
    if (window) window->object->Destroy();
}

IWindow* UIWindowPresenter::FindWindow(const std::function<bool(IWindow&)>& matches) const {
    // References to destroyed windows are skipped, so HasOpenedWindows can be false while the list
    // still has entries.
    for (const Ref<UIWindowBase>& window : _currentWindows)
        if (window && matches(*window)) return window.Get();
    return nullptr;
}

bool UIWindowPresenter::HasOpenedWindows() const {
    return FindWindow([](IWindow&) { return true; });
}

void UIWindowPresenter::SetInputBlocked(bool blocked) {
    _inputBlocked = blocked;
    UpdateBlockState();
}

void UIWindowPresenter::SetPause(bool paused) {
    _paused = paused;
    UpdateBlockState();
}

void UIWindowPresenter::UpdateBlockState() {
    // Walks a copy, because SetInputBlocked is virtual and a window may open or close others in
    // it. With pause on, lifting the block still passes true.
    for (const Ref<UIWindowBase>& window : std::vector(_currentWindows))
        if (window) window->SetInputBlocked(_inputBlocked || _paused);
}

void UIWindowPresenter::SetOrientation(const UIOrientation& orientation) {
    object->Get<PanelSettingsResolver>().Orientation = orientation;
}

}
