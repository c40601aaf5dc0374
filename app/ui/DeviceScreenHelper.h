// Turning the device. It follows some frames after it is asked, or not at all; UIManager::RotateScreen waits for it.
#pragma once
#include "engine/base/Geometry.h"
#include "engine/device/ScreenOrientation.h"
#include "engine/flow/Event.h"
#include "engine/flow/Task.h"

namespace app {

// For the app: it also tells the window manager which layouts to use.
namespace DeviceScreenHelper {

// After every request, before the device has followed.
inline engine::Event<> ScreenRotated;

void RotateToPortrait();
void AutoRotateToLandscape();
// All but Portrait count as landscape.
void RotateTo(engine::ScreenOrientation orientation);
// Keeps it as it is held now.
void LockOrientation();

engine::ScreenOrientation GetOrientation();
engine::Box SafeArea();
bool IsHorizontalOrientation();
// Whether one of the two is upright and the other is not.
bool IsOrientationChanged(engine::ScreenOrientation targetOrientation);

}

// For the window manager: a device that lies on either side stays there, and may go on turning between the two.
namespace window_kit::DeviceScreenHelper {

inline engine::Event<> ScreenRotated;

void RotateToPortrait();
void AutoRotateToLandscape();
void RotateTo(engine::ScreenOrientation orientation);
float CalculateSafeAreaOffsetFromTop();

using app::DeviceScreenHelper::GetOrientation;
using app::DeviceScreenHelper::IsHorizontalOrientation;
using app::DeviceScreenHelper::IsOrientationChanged;
using app::DeviceScreenHelper::SafeArea;

}

namespace Rotator {
// Seconds after which a device that has not turned is taken as it is.
inline constexpr float RotationTimeout = 4;
// Turns the device without a cover, and waits for it.
engine::Task<> RotateTo(engine::Owner& asker, engine::ScreenOrientation targetOrientation);
// Until the device is held that way, or the time is up.
engine::Task<> UntilHeld(engine::Owner& asker, bool horizontal);
}

}
