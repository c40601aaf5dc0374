// How the device is held.
#pragma once

namespace engine {

// Display::Request ignores AutoRotation, so a display never takes it as its orientation.
enum class ScreenOrientation { Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight, AutoRotation };

// AutoRotation counts as not lying.
constexpr bool IsLandscape(ScreenOrientation orientation) {
    return orientation == ScreenOrientation::LandscapeLeft || orientation == ScreenOrientation::LandscapeRight;
}

}
