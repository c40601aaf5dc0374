/*
 * Draws a turning arc as a sign of waiting. The constructor adds the indicator to the spinner's
 * object; each Update turns that object and moves the two ends of the arc, which Draw then builds
 * from small quads. Without a spinner, also after Dispose, SetVisible and Update do nothing.
 */
#include "app/ui/windows/ActivitySpinner.h"
#include "engine/drawing/Painter.h"

using namespace engine;

namespace app {

void RadialProgressIndicator::SetProgressFraction(float startFraction, float endFraction) {
    _startFraction = startFraction;
    _endFraction = endFraction;
}

void RadialProgressIndicator::Draw(Painter& painter) const {
    const Box area = object->Get<Rect>().Area();
    // With a width of 100 the ring reaches from a radius of 52.5 to 75, so it is drawn beyond its
    // rectangle.
    const float width = area.Size().x, outer = 0.75f * width, inner = 0.7f * outer;
    const Vector centre{area.Centre().x, area.max.y - width / 2};
    // Longer arcs get more sides, so they stay round: a quarter has 64 + 6 = 70, a full ring 262.
    const int sides = int(std::ceil((_endFraction - _startFraction) * 256)) + 6;
    const auto corner = [&](int side, float radius) {
        const float turns = Between(_startFraction, _endFraction, float(side) / float(sides));
        return Corner{centre + Vector::Towards(-360 * turns) * radius, {0.5f, 0.5f}};
    };
    // The first side and the last two are left out: of 262, sides 1 to 259 are drawn.
    for (int side = 1; side + 2 < sides; ++side)
        painter.Quad(Sprite::White(), painter.Placed(),
                     {corner(side, inner), corner(side, outer), corner(side + 1, outer), corner(side + 1, inner)});
}

ActivitySpinner::ActivitySpinner(Ref<Element> spinner, Color color) : _spinner(spinner) {
    if (!_spinner) return;
    _radialProgressIndicator = _spinner->object->Add<RadialProgressIndicator>();
    _radialProgressIndicator->color = color;
}

void ActivitySpinner::SetVisible(bool visible) {
    if (_spinner) _spinner->style.display = visible;
}

void ActivitySpinner::Update() {
    if (!_spinner) return;
    const float seconds = _spinner->FrameTime();
    _spinner->object->rotation = std::fmod(_spinner->object->rotation - 180 * seconds, 360.f);
    // Runs from 0 to 2 in 2.5 seconds. Up to 1 the head moves: 0.5 draws from 0 to 0.5. After that
    // the tail follows: 1.5 draws from 0.5 to 1.
    _progressFraction = std::fmod(_progressFraction + 0.8f * seconds, 2.f);
    _radialProgressIndicator->SetProgressFraction(std::max(_progressFraction - 1, 0.f), std::min(_progressFraction, 1.f));
}

}
