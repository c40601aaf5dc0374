/*
 * Draws and animates the parts a tile is made of. Each animated part holds a single tween and
 * stops it before changing the same value, since a tween still running would overwrite the change.
 */
#include "app/catalog/tiles/TileWidgets.h"
#include "engine/base/Strings.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Panel.h"
#include "engine/drawing/Painter.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app::catalog {

void TilePicture::Draw(Painter& painter) const {
    if (!sprite) return;
    // Cuts the sprite to the shape of the bounds. A square sprite of 100 in bounds of 200 by 100
    // gives the ratio (2, 1), divided by 2 that is (1, 0.5): the full width and the middle half of
    // the height.
    const Vector ratio = Bounds().Size() / sprite.Size();
    const Box middle = Box::Around(Vector::Both(0.5f), ratio / std::max(ratio.x, ratio.y));
    painter.Quad(sprite, painter.Placed(), Bounds(), middle, tint);
}

void DownloadBar::Settings(SettingList& list) {
    list("_barImage", _barImage);
}

void DownloadBar::Reset() {
    _tween.Stop();
    _barImage->fillAmount = 0;
}

void DownloadBar::SetValue(float progress) {
    _tween.Stop();
    _tween = Animate(*_barImage, _barImage->fillAmount, progress, ANIM_DELTA_DURATION, Ease::OutCubic);
}

void Shading::Settings(SettingList& list) {
    list("_shading", _shading);
}

void Shading::SetState(ShadingState state) {
    // A repeated state is ignored, so regular progress reports do not restart the blinking.
    if (std::exchange(_state, state) == state) return;
    _tween.Stop();
    _shading->shown = state != ShadingState::Disabled;
    // A blink may have been stopped halfway, so the alpha is set anew.
    _shading->color.a = ALPHA_START;
    if (state == ShadingState::Blinking)
        _tween = _shading->FadeTo(ALPHA_END, BLINK_DURATION, Ease::InOutSine).PingPong().Times(forEver);
}

void TagView::Settings(SettingList& list) {
    list("_tagBackground", _tagBackground)("_labelView", _labelView);
}

void TagView::Setup(const std::string& label, const std::string& color) {
    constexpr float leastWidth = 40, letterWidth = 8;
    _labelView->text = label;
    // A colour that cannot be parsed leaves the present one.
    _tagBackground->fill = ParseColor(color).value_or(_tagBackground->fill);
    // The width is estimated, not measured: five letters give 40 + 8 * 5 = 80.
    Rect::Of(*object).size.x = leastWidth + letterWidth * float(CharacterCount(label));
}

}
