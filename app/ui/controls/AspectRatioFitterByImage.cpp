/*
 * Fits one side of a rectangle to the shape of the image on the same object, while the other side
 * stays as it is.
 */
#include "app/ui/controls/AspectRatioFitterByImage.h"
#include "engine/canvas/Image.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void AspectRatioFitterByImage::Settings(SettingList& list) {
    list("_mode", _mode);
}

void AspectRatioFitterByImage::SetDirty() {
    if (_mode == AspectModeImage::None || !Running()) return;
    const Ref<Image> image = object->Find<Image>();
    // Without an image or sprite the shape is a square.
    const Vector shape = image && image->sprite ? image->sprite.PixelSize() : Vector{1, 1};
    Rect& rect = Rect::Of(*object);
    // Size() is read next, so the rectangle must be placed first.
    rect.PlaceNow();
    const Vector now = rect.Size();
    // Adds the difference instead of setting the width, as size need not equal the placed Size().
    // A sprite of 200 by 100 in a rectangle of 150 by 50 gives 50 * 200 / 100 - 150 = -50, and so
    // a width of 100.
    if (_mode == AspectModeImage::HeightControlsWidth) rect.size.x += now.y * shape.x / shape.y - now.x;
    else rect.size.y += now.x * shape.y / shape.x - now.y;
    rect.PlaceNow();
}

}
