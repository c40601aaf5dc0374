/*
 * Shifts a row of images sideways on each frame. Once the row is a spacing or more from where it
 * rested at the start, whole spacings are taken off and the sprites move on by as many items,
 * which hides the jump if the items stand one spacing apart.
 */
#include "app/onboarding/windows/KidsUIAutoscrolledRow.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void KidsUIAutoscrolledRow::Settings(SettingList& list) {
    list("_scrollSpeedPixelsPerSecond", _scrollSpeedPixelsPerSecond)("_spacingThresholdPixels", _spacingThresholdPixels);
    list("_items", _items)("_images", _images);
}

void KidsUIAutoscrolledRow::Started() {
    restingX = Rect::Of(*object).offset.x;
    InvalidateItems();
}

void KidsUIAutoscrolledRow::Update() {
    float& x = Rect::Of(*object).offset.x;
    x += FrameTime() * _scrollSpeedPixelsPerSecond;
    // Cut toward zero, so both directions work: at a spacing of 100, 250 pixels make 2 and leave
    // 50, while -250 make -2 and leave -50.
    const int spacings = _spacingThresholdPixels > 0 ? int((x - restingX) / _spacingThresholdPixels) : 0;
    if (!spacings) return;
    x -= float(spacings) * _spacingThresholdPixels;
    rotationOffset -= spacings;
    InvalidateItems();
}

void KidsUIAutoscrolledRow::InvalidateItems() {
    const int count = int(_images.size());
    if (!count) return;
    // The remainder may be negative: with 5 images, item 0 at offset -2 gives -2, which becomes 3.
    for (int i = 0; i < std::ssize(_items); ++i) _items[i]->sprite = _images[((i + rotationOffset) % count + count) % count];
}

}
