// The finger that shows a child what to do. Scenes take the template "widgets/HintPointer"; on a canvas,
// "widgets/CanvasHintPointer".
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Figure;
}

namespace common {

class TweenBehaviour;

// The names are those of the finger's animations.
NAMED_ENUM(HintMode, Idle, Scroll_X, Scroll_Y, Swipe, Tap, Hold);

struct ColoredSlotData {
    void Settings(engine::SettingList& list);

    std::vector<std::string> Names; // of the figure's parts
    engine::Color Color;
};

struct HintOptions {
    engine::Ref<engine::Object> target;
    std::optional<float> hideAfter; // seconds
    HintMode mode = HintMode::Tap;
    bool asChild = true; // the finger then shares the target's scale, turn and group; both must be of one scope
    bool mirrorX = false;
    std::function<void()> onAnimationIteration; // once in every length of the animation at its own speed
    int iterationOffset = 0;                    // milliseconds before the first such call
    std::optional<float> reshowEvery;           // seconds from one showing to the next
    engine::Vector positionOffset;
    float zOffset = 0;
    bool forceUpdate = false; // without it, a finger that is shown keeps its target, deadline and scale
    float timeScale = 1;
    std::optional<engine::Vector> scale; // for the first showing only
};

class HintPointer : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override { SetSlotsColor(_slotsColor); }
    void LateUpdate() override;
    void Destroyed() override;

    void Show(HintOptions options = {});
    // Also calls off the showings to come.
    void Hide();
    bool Shown() const { return _shown; }
    virtual void SetVisible(bool value);
    // Names that the figure lacks are skipped.
    void SetSlotsColor(const std::vector<ColoredSlotData>& data);
    // Until the next Show or hiding. Both times are in milliseconds.
    engine::Task<> StartAnimationLoop(std::function<void()> onIteration, int delay, int initialDelay);

private:
    void Animate(const HintOptions& options);
    void Appear(const HintOptions& options);
    engine::Task<> Reshow(HintOptions options);
    void Disappear();
    void FollowTarget();
    void KeepSpareHolder();
    void ReplaceLostHolder();

    engine::Ref<engine::Object> _holder; // carries all that is seen, the next two included
    engine::Ref<TweenBehaviour> _squashTween;
    engine::Ref<engine::Figure> _skeleton;
    std::vector<ColoredSlotData> _slotsColor{{{"finger_line"}}, {{"finger_inside", "wind3", "swipe"}}};

    engine::Cancellation _reshowCts, _animationCts;
    engine::Ref<engine::Object> _target, spareHolder;
    bool _shown = false, _asChild = false;
    std::optional<double> _hideAfter; // on the game's clock
    engine::Vector _positionOffset;
    float zOffset = 0;
};

}
