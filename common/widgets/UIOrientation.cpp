/*
 * Turns a screen's orientation into a layout, and compares layouts with names that may be missing
 * or capitalised.
 */
#include "common/widgets/UIOrientation.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace common {

UIOrientation::UIOrientation(ScreenOrientation screen) : UIOrientation(IsLandscape(screen) ? Horizontal : Vertical) {}

bool UIOrientation::Equals(const std::optional<std::string>& name) const {
    return name ? _value == ToLower(*name) : !_value;
}

}
