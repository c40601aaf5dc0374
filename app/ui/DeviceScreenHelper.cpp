/*
 * Asks the display for an orientation, limits which ones it may turn to by itself, and tells those
 * concerned. The app's functions also pass the layout on to the window manager; those in
 * window_kit do not. Both raise their event right after the request, so a listener may still read
 * the old orientation. Rotator adds the waiting: it makes the request and then watches the
 * orientation until it fits or the time is up.
 */
#include "app/ui/DeviceScreenHelper.h"
#include "app/ui/GlobalSettingsProvider.h"
#include "app/ui/windows/UIWindowManager.h"
#include "engine/device/Display.h"
#include "engine/scene/Engine.h"

using namespace engine;
using common::UIOrientation;
using enum ScreenOrientation;

namespace app {

static Display& TheDisplay() {
    return Engine::Current().Get<Display>();
}

// Whatever is neither of the two portraits counts as horizontal.
static bool IsHorizontal(ScreenOrientation orientation) {
    return orientation != Portrait && orientation != PortraitUpsideDown;
}

static void AllowPortraits(bool allowed) {
    TheDisplay().autoRotation.portrait = TheDisplay().autoRotation.portraitUpsideDown = allowed;
}

static void AllowLandscapes(bool allowed) {
    TheDisplay().autoRotation.landscapeLeft = TheDisplay().autoRotation.landscapeRight = allowed;
}

namespace DeviceScreenHelper {

static void TellWindows(const UIOrientation& orientation) {
    // The provider or its window manager may not exist yet; then there is nobody to tell.
    if (const auto settings = GlobalSettingsProvider::Instance; settings && settings->UiWindowManager())
        settings->UiWindowManager()->SetOrientation(orientation);
}

void RotateToPortrait() {
    TheDisplay().Request(Portrait);
    AllowLandscapes(false);
    TellWindows(UIOrientation::Vertical);
    ScreenRotated.Raise();
}

void AutoRotateToLandscape() {
    TheDisplay().Request(LandscapeLeft);
    AllowPortraits(false);
    TellWindows(UIOrientation::Horizontal);
    ScreenRotated.Raise();
}

void RotateTo(ScreenOrientation orientation) {
    orientation == Portrait ? RotateToPortrait() : AutoRotateToLandscape();
}

void LockOrientation() {
    // UIOrientation is made from the orientation held now, not from the one last requested.
    TellWindows(UIOrientation(GetOrientation())); // they may have asked for a turn that will now not come
    TheDisplay().Request(GetOrientation());
    AllowPortraits(false);
    AllowLandscapes(false);
}

ScreenOrientation GetOrientation() {
    return TheDisplay().Orientation();
}

Box SafeArea() {
    return TheDisplay().SafeArea();
}

bool IsHorizontalOrientation() {
    return IsHorizontal(GetOrientation());
}

bool IsOrientationChanged(ScreenOrientation targetOrientation) {
    // Compares the kind, not the exact side: from Portrait to PortraitUpsideDown nothing has
    // changed.
    return IsHorizontalOrientation() != IsHorizontal(targetOrientation);
}

}

namespace window_kit::DeviceScreenHelper {

void RotateToPortrait() {
    TheDisplay().Request(Portrait);
    AllowLandscapes(false);
    // This is the event of window_kit, not the app's one of the same name. Listeners of the other
    // do not hear it.
    ScreenRotated.Raise();
}

void AutoRotateToLandscape() {
    // Keeps the side the device lies on, so that a device on its right side is not turned over.
    TheDisplay().Request(IsLandscape(GetOrientation()) ? GetOrientation() : LandscapeLeft);
    AllowLandscapes(true);
    AllowPortraits(false);
    ScreenRotated.Raise();
}

void RotateTo(ScreenOrientation orientation) {
    orientation == Portrait ? RotateToPortrait() : AutoRotateToLandscape();
}

float CalculateSafeAreaOffsetFromTop() {
    // Heights count from the bottom, so the gap is what lies above the area's upper edge: a screen
    // 2400 high with an area that ends at 2300 gives 100.
    return Engine::Current().screenSize.y - SafeArea().max.y;
}

}

Task<> Rotator::RotateTo(Owner& asker, ScreenOrientation targetOrientation) {
    const bool upright = targetOrientation == Portrait;
    // Already held as asked: no turn will come, so it is locked at once and there is nothing to
    // wait for.
    if (upright == (DeviceScreenHelper::GetOrientation() == Portrait)) co_return DeviceScreenHelper::LockOrientation();
    DeviceScreenHelper::RotateTo(targetOrientation);
    // Waits for the kind of orientation, not the exact side, so either landscape ends the wait for
    // a landscape.
    if (upright || IsLandscape(targetOrientation)) co_await UntilHeld(asker, !upright);
}

Task<> Rotator::UntilHeld(Owner& asker, bool horizontal) {
    // Ends at whichever comes first. The caller is not told which, so one that depends on the turn
    // must look at the orientation again.
    co_await FirstOf(asker, Until([horizontal] { return DeviceScreenHelper::IsHorizontalOrientation() == horizontal; }),
                     RealSeconds(RotationTimeout));
}

}
