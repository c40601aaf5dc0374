// The turning ring that a window shows while it waits.
#pragma once
#include "engine/canvas/Graphic.h"
#include "engine/document/Element.h"

namespace app {

// A piece of a ring round its rectangle's middle, in its `color`. The ring is half as wide again as the rectangle.
class RadialProgressIndicator : public engine::Drawable {
public:
    // In turns, with the clock from the right.
    void SetProgressFraction(float startFraction, float endFraction);
    void Draw(engine::Painter& painter) const override;

private:
    float _startFraction = 0, _endFraction = 0;
};

// Its window calls Update in every frame.
class ActivitySpinner {
public:
    ActivitySpinner(engine::Ref<engine::Element> spinner, engine::Color color);

    void SetVisible(bool visible);
    // The arc grows to a ring, then its tail runs after its head.
    void Update();
    void Dispose() { _spinner = nullptr; }

private:
    engine::Ref<engine::Element> _spinner;
    engine::Ref<RadialProgressIndicator> _radialProgressIndicator;
    float _progressFraction = 0;
};

}
