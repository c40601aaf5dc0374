// Animates one body: squashes, flights, scaling and the way home. A new animation replaces the one that runs.
#pragma once
#include "engine/scene/Object.h"

namespace common {

struct SquashOptions {
    std::function<void()> onIteration; // before every squash
    std::function<void()> onComplete;
};

struct FlightOptions {
    float delay = 0;
    bool squashOnStart = false, squashOnReached = false;
    std::function<void()> onStart, onReached;
};

struct ReturnOptions {
    float delay = 0;
    std::function<void()> onStart, onReached;
};

struct StickOptions {
    float toTargetDuration = 0, withTargetDuration = 0;
    float delay = 0;
    std::function<void()> onTargetReached; // only after an approach that takes time
};

// The tasks end normally in the frame after their animation: also if it was replaced, or this component destroyed.
// The callbacks of a replaced animation stay silent. Points are in the world.
class TweenBehaviour : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { Rest(); }
    void Destroyed() override;

    bool Busy() const { return _currentTween.Running(); }
    engine::Ref<engine::Object> Body() const { return _body; }
    const engine::Tween& CurrentTween() const { return _currentTween; }
    void SetCurrentTween(engine::Tween tween);

    // Not yet the current tween. However it ends, it leaves the body at its rest scale.
    engine::Tween SquashTween(std::optional<float> duration = {});
    engine::Task<> Squash(int times = 1, SquashOptions options = {});
    void GoTo(engine::Vector position);
    // Along a curve that bends towards the middle point, and follows the dock if that moves.
    engine::Task<> GoTo(engine::Vector midPosition, engine::Object& endDock, FlightOptions options = {});
    // Relative to the rest scale. The body is switched on before it, or off after it.
    engine::Task<> Scale(float scaleMultiplier, float delay = 0, std::optional<bool> setActive = {});
    void ResetPosition();
    engine::Task<> ResetPosition(float duration, ReturnOptions options = {});
    // Closes in on the target, then rides on it.
    engine::Task<> StickTo(engine::Object& target, StickOptions options);

private:
    struct Pose {
        engine::Vector scale, position;
        std::optional<engine::Vector> offset; // from its anchors, for a body on a canvas
    };

    const Pose& Rest();
    engine::Vector Home();
    void EndSquash();
    void SetBodyActive(bool active) const;
    engine::Tween AlongMotionCurve(engine::Tween motion) const;
    engine::Task<> Run(const engine::Sequence& sequence);

    engine::Ref<engine::Object> _body;
    int _squashVibrato = 10; // swings in a second
    float _squashPower = 0.08f, _squashDuration = 0.3f;
    float _scaleDuration = 0.3f, _motionDuration = 0.5f;
    engine::Curve _motionEaseCurve;
    std::optional<engine::Vector> _initialScale, _initialPosition; // none: as the body stands at first

    std::optional<Pose> rest;
    engine::Tween _currentTween;
    bool squashed = false;
};

}
