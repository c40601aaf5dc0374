// A rope and the shape that hangs on it. It takes one tap, wherever the finger is lifted.
#pragma once
#include "engine/touch/Touch.h"
#include "games/shapes/level/Shape.h"

namespace shapes {

struct GameConfig;

class RopeShape : public engine::Component, public engine::Touchable {
public:
    engine::Event<> tapped;

    void Settings(engine::SettingList& list) override;
    void Released(engine::Touch& touch) override;

    void Hang(const std::string& kind, const GameConfig& config);
    // From above the view. The rope's object is its lower end, and its parent stands on the view's top edge.
    engine::Task<> Lower(float delay, float seconds);
    // It takes no tap from now on.
    engine::Task<> Raise(float delay, float seconds);
    // The rope slides up and leaves the shape where it is, below this parent.
    Shape& LetGo(engine::Object& parent, float seconds);

    engine::Ref<Shape> shape; // none once it is let go
    engine::Ref<Shape> slot;  // where it belongs; none if it only distracts

private:
    engine::Ref<engine::Object> rope, shapeAnchor;
    engine::Template<engine::Figure> face;
    float restingY = -1.5f;
    bool leaving = false;
};

}
