/*
 * Keeps the app's screens as a stack of names over one container per layer. A spawned screen goes
 * on top; one that closes leaves the stack and the database, and ShowNextScreen then remakes a
 * hidden screen that has come to the top. The waiting screen stays while the set of waiting ids
 * has members. Rotations form a chain of tasks, each awaiting the one before, and CloseAll drops
 * them through a shared cancellation.
 */
#include "app/ui/screens/UIManager.h"
#include "app/ui/DeviceScreenHelper.h"
#include "app/ui/screens/UIScreenRotate.h"
#include "common/log/DebugTag.h"
#include "common/log/DebugTarv.h"
#include "engine/base/Guarded.h"
#include "engine/device/Display.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"

using namespace engine;
using namespace common;

namespace app {

// Each of its two steps happens once, whether the rotation screen or the manager gets there first.
struct UIManager::Rotation {
    void Complete() {
        // The flag is set before the callback runs, so a call from within it does nothing.
        if (std::exchange(completed, true) || dropped.Cancelled()) return;
        DeviceScreenHelper::LockOrientation();
        if (doOnComplete) Guarded("RotateScreen", doOnComplete);
    }
    // Completing first keeps doOnComplete ahead of onClose even if the cover goes early. The
    // cancellation is asked again because doOnComplete may itself have called CloseAll. `closed`
    // is set even without an onClose, since Rotate waits for it.
    void Close() {
        Complete();
        if (!std::exchange(closed, true) && onClose && !dropped.Cancelled()) Guarded("RotateScreen", onClose);
    }

    ScreenOrientation orientation;
    std::function<void()> doOnComplete, onClose;
    bool useWhiteScreen;
    Cancellation dropped;
    bool completed = false, closed = false;
};

void UIManager::Settings(SettingList& list) {
    UIManagerBase::Settings(list);
    list("StandartContainer", StandartContainer)("OverlayContainer", OverlayContainer);
    list("AutoAspectContainer", AutoAspectContainer);
    list("_uiWaitingScreen", _uiWaitingScreen)("_uiScreenRotateName", _uiScreenRotateName);
}

void UIManager::Created() {
    if (Instance) return object->Destroy();
    Instance = this;
    RestartContainer::Register(this);
    Engine::Current().Get<Display>().changed.Subscribe(*this, [] { OnRectTransformChanged.Raise(); });
}

Object& UIManager::GetParent(ScreenLayer layer) {
    switch (layer) {
    case ScreenLayer::Standart: return *StandartContainer;
    case ScreenLayer::Overlay: return *OverlayContainer;
    case ScreenLayer::AutoAspect: return *AutoAspectContainer;
    default: return UIManagerBase::GetParent(layer);
    }
}

void UIManager::AddScreenToSystem(BaseScreen& screen) {
    if (screen.ScreenLayer != ScreenLayer::Standart)
        for (const Ref<BaseScreen>& open : GetOpenedScreenByType<BaseScreen>())
            if (open && open->ScreenLayer == screen.ScreenLayer) open->ImmediatelyClose();
    // Pushed after the others have closed: OnCloseScreen removes by name and could otherwise take
    // this entry for that of an older screen with the same name.
    _screenNamesStack.Push(screen.ScreenName);
}

void UIManager::OnCloseScreen(const std::string& screenName) {
    if (!_screenNamesStack.Remove(screenName))
        return DebugTarv::LogWarningFormat(DebugTag::UI, "Error {0} on Close - no screen in Stack", screenName);
    _database.ResetScreenInstance(screenName);
    ShowNextScreen();
}

// If A is hidden below B and B closes, A is on top with no open instance, so it is spawned again
// and handed to its delegate.
void UIManager::ShowNextScreen() {
    if (_screenNamesStack.IsEmpty()) return;
    const std::string name = _screenNamesStack.Peek();
    if (!_hidedScreens.contains(name) || GetOpenedScreenByName(name)) return;
    // SpawnScreen pushes the name again.
    _screenNamesStack.Pop();
    const Ref<BaseScreen> screen = SpawnScreen(name);
    if (!screen) return;
    // The entry is taken out before its delegate runs, so the delegate may register the same name
    // to hide once more.
    if (const auto hidden = _hidedScreens.extract(name); hidden && hidden.mapped()) hidden.mapped()(*screen);
}

void UIManager::AddScreenToHideDictionary(const std::string& screenName, std::function<void(BaseScreen&)> createDelegate) {
    if (!_hidedScreens.emplace(screenName, std::move(createDelegate)).second)
        throw std::invalid_argument("the hidden screen " + screenName + " is registered already");
}

Ref<BaseScreen> UIManager::LastOpenScreen() {
    return _screenNamesStack.IsEmpty() ? nullptr : GetOpenedScreenByName(_screenNamesStack.Peek());
}

bool UIManager::CloseLastScreenByType(std::optional<ScreenLayer> layer) {
    if (_screenNamesStack.IsEmpty()) return false;
    // A copy, because closing takes the name off the stack while it is still in use.
    if (!layer) return CloseScreen(std::string(_screenNamesStack.Peek()));
    std::string deepest;
    for (const std::string& name : _screenNamesStack)
        if (_database.GetScreenInfoByName(name)->ScreenLayer == layer) deepest = name;
    return CloseScreen(deepest);
}

// By container: the database knows neither those that are hiding nor the older of two with one name.
void UIManager::CloseAll() {
    for (const auto& member : NamesOf(ScreenLayer{}).members)
        for (Object* child : GetParent(ScreenLayer(member.value)).Children())
            if (child->Find<BaseScreen>()) child->Destroy();
    _screenNamesStack.Clear();
    _hidedScreens.clear();
    _uiWaitingObjects.clear();
    lastRotation = {};
    // A fresh cancellation is in place before the old one is cancelled, so rotations asked for
    // from now on are not dropped too.
    std::exchange(rotations, {}).Cancel();
}

// If 5 and then 7 wait, the screen is spawned for 5 and 7 just joins. Hiding 5 leaves 7 waiting,
// and hiding 7 closes the screen. An id that is already waiting does not count twice.
void UIManager::ShowWaitingScreen(int objectId) {
    if (!_uiWaitingObjects.insert(objectId).second || GetOpenedScreenByName(_uiWaitingScreen)) return;
    if (const Ref<BaseScreen> screen = SpawnScreen(_uiWaitingScreen)) screen->Show();
}

void UIManager::HideWaitingScreen(int objectId) {
    _uiWaitingObjects.erase(objectId);
    if (_uiWaitingObjects.empty()) CloseScreen(_uiWaitingScreen);
}

void UIManager::HideWaitingScreenImmediate() {
    _uiWaitingObjects.clear();
    CloseScreen(_uiWaitingScreen);
}

void UIManager::RotateScreen(ScreenOrientation orientation, std::function<void()> doOnComplete, bool useWhiteScreen,
                             std::function<void()> onClose) {
    const auto rotation =
        std::make_shared<Rotation>(orientation, std::move(doOnComplete), std::move(onClose), useWhiteScreen, rotations);
    // One that ends within this call may have asked for another, which is then the last.
    if (const Task<> turning = Rotate(rotation, lastRotation); !turning.Done()) lastRotation = turning;
}

// Both parameters are taken by value so that they live on in the coroutine while it is suspended.
Task<> UIManager::Rotate(std::shared_ptr<Rotation> rotation, Task<> earlier) {
    co_await earlier;
    // CloseAll may have come while this one waited its turn.
    if (rotation->dropped.Cancelled()) co_return;
    if (!DeviceScreenHelper::IsOrientationChanged(rotation->orientation)) co_return rotation->Close();

    if (const auto screen = Spawn<UIScreenRotate>(_uiScreenRotateName)) {
        screen->Show(
            rotation->orientation, [rotation] { rotation->Complete(); }, rotation->useWhiteScreen,
            [rotation] { rotation->Close(); });
        // The cover may also vanish without calling back, and waiting for `closed` alone would
        // then hold up every later rotation.
        co_await Until([&] { return rotation->closed || !screen; });
    } else {
        DebugTarv::LogError(DebugTag::Client, "UIManager.RotateScreen: can't spawn ScreenRotate! Force rotate");
    }
    if (!rotation->completed && !rotation->dropped.Cancelled()) { // there was no cover, or another overlay replaced it
        DeviceScreenHelper::RotateTo(rotation->orientation);
        co_await Rotator::UntilHeld(*this, rotation->orientation != ScreenOrientation::Portrait);
    }
    // Does nothing if the cover has already closed the rotation.
    rotation->Close();
}

void UIManager::ForceRotateScreen(ScreenOrientation orientation) {
    // Neither waits for queued rotations nor calls LockOrientation itself.
    if (DeviceScreenHelper::IsOrientationChanged(orientation)) DeviceScreenHelper::RotateTo(orientation);
}

}
