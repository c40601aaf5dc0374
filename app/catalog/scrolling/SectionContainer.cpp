/*
 * Reports a section's place and the width it needs when swollen, and animates its scale.
 */
#include "app/catalog/scrolling/SectionContainer.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app::catalog {

void SectionContainer::Settings(SettingList& list) {
    list("_body", _body)("_ground", _ground)("_scaleFactor", _scaleFactor)("_duration", _duration)("_margin", _margin);
    list("Reverse", Reverse);
}

float SectionContainer::Wanted(Axis axis) {
    const float width = axis == Axis::X ? _body->Wanted(axis) : 0;
    // A body of 500 at a factor of 1.1, with ground and a margin of 20, asks for 550 + 40 = 590.
    // An empty body asks for nothing.
    return width * _scaleFactor + (width > 0 && _ground->ActiveSelf() ? 2 * _margin : 0);
}

float SectionContainer::Left() const {
    const float middle = object->position.x + _body->object->position.x;
    return middle - Width() / 2 - object->Parent()->Get<Rect>().Area().min.x;
}

void SectionContainer::SetSelected(bool value) {
    if (highlighted || std::exchange(_selected, value) == value) return;
    _tween.Stop();
    _tween = Body().ScaleTo(Vector::Both(value ? _scaleFactor : 1), _duration, Ease::OutSine);
}

void SectionContainer::Highlight() {
    // Selecting has to come first, since SetSelected does nothing once highlighted is set.
    SetSelected(true);
    highlighted = true;
}

}
