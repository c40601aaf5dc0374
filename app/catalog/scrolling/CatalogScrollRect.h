// The catalog's strip. It never follows the finger: a swipe is measured, and becomes one glide with a bounce at the ends.
// Positions run from 0 at the left end to 1 at the right. A strip that is no wider than its view stays at 0.
#pragma once
#include "engine/canvas/ScrollView.h"

namespace app::catalog {

enum class PositionUpdateSource { Reset, EndDrag, PaginatorClick };

struct ScrollUpdateEventArgs {
    float CurrentValue = 0, TargetValue = 0;
    PositionUpdateSource Source{};
};

class CatalogScrollRect : public engine::ScrollView {
public:
    // Any press, also beside the strip; or the wheel.
    engine::Event<> OnClick;
    // Only glides raise these; jumps and GoToTransform do not.
    engine::Event<const ScrollUpdateEventArgs&> OnTweenPositionUpdate, OnTweenPositionFinish;

    CatalogScrollRect();
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;

    float CanvasSize() const;
    float NormalizedPosition() const { return Position().x; }
    float MinScrollPos() const;
    float MaxScrollPos() const { return 1 - MinScrollPos(); }
    // How far to move for this point to come towards the middle of the view.
    float GetNormalizedOffset(float worldX) const;
    float WorldToNormalizedPosition(float worldX) const { return NormalizedPosition() + GetNormalizedOffset(worldX); }
    bool IsPositionInView(engine::Vector world) const;

    // Shows that there is more to the right. A press does not stop it; another move does.
    void FirstSessionScroll();
    void GoToNormalized(float normalized, PositionUpdateSource source, bool immediately = false);
    void GoToWorld(float worldX, PositionUpdateSource source, bool immediately = false);
    void GoToTransform(engine::Object& marker);
    void KillTween();

    bool DragBegins(engine::Touch& touch) override;
    void Dragged(engine::Touch&) override {}
    void DragEnded(engine::Touch& touch) override;
    bool WheelTurned(engine::Vector notches) override;

private:
    bool Scrollable() const { return Range().x >= 1; }
    engine::Box ViewInWorld() const;
    void Show(float normalized);
    bool Rushes() const;
    void OnPress(engine::Touch& touch);
    engine::Tween Glide(float target, float seconds, PositionUpdateSource source);
    engine::Tween Bounce(float turningPoint, float seconds, PositionUpdateSource source);
    void Step(float value, float legEnd, PositionUpdateSource source);
    engine::Task<> Follow(engine::Ref<engine::Object> marker);

    engine::Ref<engine::Rect> _gravikContainer; // the first scroll goes by its width
    engine::Curve _firstScrollCurve;
    float _firstScrollDuration = 2, _firstScrollDelay = 0;
    float _duration = 0.7f, _sensitivity = 1;
    engine::Ease _ease = engine::Ease::OutCubic;

    std::optional<int> swipingFinger;
    engine::Tween _tween, firstScroll;
    engine::Task<> _routine;
    float _currentTarget = 0, shown = 0, lastRange = 0;
};

}
