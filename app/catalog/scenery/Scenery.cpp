/*
 * Small independent components that move, dim or place the objects round the tiles. The moving
 * ones work frame by frame: ParallaxController measures from a remembered start, while RushFade
 * and Drift compare the strip's offset with that of the frame before. The others set their values
 * once, when the scene starts or when asked.
 */
#include "app/catalog/scenery/Scenery.h"
#include "engine/base/Approach.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app::catalog {

void WinterLook::Settings(SettingList& list) {
    list("sprite", sprite)("color", color);
}

void WinterLook::PutOn() {
    Image& image = object->Get<Image>();
    if (sprite) image.sprite = sprite;
    image.color = color.value_or(image.color);
}

void ParallaxController::Settings(SettingList& list) {
    list("targetPoint", targetPoint)("horizontalCoefficient", horizontalCoefficient)("verticalCoefficient", verticalCoefficient);
    list("freezeX", freezeX)("freezeY", freezeY);
    list("startXMin", startXMin)("startXMax", startXMax)("startYMin", startYMin)("startYMax", startYMax);
}

void ParallaxController::Startup(float yPos) {
    object->SetWorldPosition({object->WorldPosition().x, yPos});
    // The next Update takes the layer's place and its distance from the point as the new start.
    startPosition.reset();
    object->SetActive(true);
}

static float Limited(float value, float limit, bool isLeast, bool isMost) {
    // With both flags set the result is always the limit, so the layer keeps its first distance
    // from the point.
    return (isLeast && value < limit) || (isMost && value > limit) ? limit : value;
}

void ParallaxController::Update() {
    const Vector own = object->WorldPosition(), target = targetPoint->WorldPosition();
    if (!startPosition) {
        startPosition = own;
        startOffset = own - target;
    }
    // Coefficient 0 leaves the layer at its start and 1 puts it on the point. With a start at 100,
    // the point at 300 and 0.25, it comes to 150. The limit below is where it would be had it
    // moved along with the point all the way.
    const Vector free = *startPosition + (target - *startPosition) * Vector{horizontalCoefficient, verticalCoefficient};
    const Vector limit = target + startOffset;
    const Vector wanted{freezeX ? own.x : Limited(free.x, limit.x, startXMin, startXMax),
                        freezeY ? own.y : Limited(free.y, limit.y, startYMin, startYMax)};
    // Covers a share of the remaining way: a sixth in a frame of 1/60 second, all of it from 0.1
    // second up. The cap keeps a long frame from overshooting.
    object->SetWorldPosition(Between(own, wanted, std::min(FrameTime() * 10, 1.f)));
}

void RushFade::Settings(SettingList& list) {
    Opacity::Settings(list);
    list("scroll", scroll);
}

void RushFade::LateUpdate() {
    const float at = object->Get<Rect>().offset.x, way = at - std::exchange(last, at);
    // The way is divided by the canvas size and by the time, which is held to at least a
    // millisecond so that it is never zero.
    const float before = std::exchange(speed, std::abs(way) / scroll->CanvasSize() / std::max(FrameTime(), 0.001f));
    const bool slow = speed < 4; // at rest, or after a swipe
    // The count sinks by 3 a second while the strip is slow, so it goes from 2 to 0 in two thirds
    // of a second.
    if (slow) sent = std::max(sent - 3 * FrameTime(), 0.f);
    if (before < 1 && speed > 3) { // at one blow; a wheel speeds it up notch by notch
        const bool back = std::exchange(rush, way) * way < 0;
        if (back) sent *= 4; // to and fro flashes most
        // A swipe from rest brings the count to 1. After a pause of 0.1 second it is 0.7: another
        // swipe the same way gives 1.7 and the strip stays bright, but one the other way gives 0.7
        // * 4 + 1, capped at 2, and it pales.
        sent = std::min(sent + 1, slow && !back ? 1.f : 2.f); // who swipes on and on sees all tiles
    }
    // Paling begins at 2 and lasts until the count is below 1, so the strip doesn't flicker round
    // a single threshold.
    driven = sent >= (driven ? 1 : 2);
    alpha = driven ? MoveTowards(alpha, 0.05f, FrameTime() / 0.1f) : MoveTowards(alpha, 1, FrameTime() / 0.3f);
}

void Drift::Settings(SettingList& list) {
    list("strip", strip)("share", share)("speed", speed);
}

// The rectangle reaches one tile beyond the screen's right edge, and jumps back by whole tiles.
void Drift::LateUpdate() {
    const Image& image = object->Get<Image>();
    const double tile = image.sprite.PixelSize().x * image.unitsPerPixel;
    Rect& rect = object->Get<Rect>();
    const float at = strip->offset.x, most = 4000 * FrameTime(); // a strip that rushes leaves it behind
    // The sum grows without end, so it is kept as a double; a float would in time lose the small
    // steps of a slow drift.
    way += std::clamp(at - std::exchange(last, at), -most, most) * share + FrameTime() * speed;
    rect.size.x = float(tile);
    // Brings the way into one tile's range, from just above -tile/2 up to tile/2. With a tile of
    // 100, a way of 250 gives 0, 300 gives 50 and 301 gives -49; that jump of a whole tile isn't
    // seen, since the pattern repeats.
    rect.offset.x = float(way - tile * std::ceil(way / tile) + tile / 2);
}

void SimpleRotation::Settings(SettingList& list) {
    list("degreesPerSecond", degreesPerSecond);
}

void UIElementPositionController::Settings(SettingList& list) {
    list("_element", _element)("_rectDatas", _rectDatas);
}

void UIElementPositionController::Created() {
    const float aspect = common::CurrentAspect();
    const auto data = std::ranges::find(_rectDatas, common::AspectClassOf(aspect), &common::RectData::Aspect);
    // At exactly 1.5, or when there is no entry for this class of screen, the element stays as the
    // scene placed it.
    if (aspect == 1.5f || data == _rectDatas.end()) return;
    _element->offset = data->Position;
    _element->size = data->Size;
    _element->PlaceNow(); // a parallax layer counts its way from where it first stands
}

void GravikScaler::Settings(SettingList& list) {
    list("_targets", _targets);
}

void GravikScaler::Started() {
    // Sets fixed values rather than adding to them, and leaves each target's height as it was.
    if (common::CurrentAspect() >= 1.5f) return;
    for (const Ref<Object>& target : _targets) {
        target->position.x = -4;
        target->z = 1;
    }
}

}
