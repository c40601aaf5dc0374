/*
 * Runs a hint as a task. DoAction lifts objects above the dimming or locks the input where the
 * hint needs it, then gives its performance to Show, which fades in, performs and hides. Meanwhile
 * LateUpdate keeps the dimming over the view and the pointer on its object, and hides the hint
 * once a needed object is gone or inactive. Hide works only once; FadeAway then gives back the
 * lifts and the lock and destroys the hint's object.
 */
#include "games/shared/lessons/hints/DimmingVisuals.h"
#include "engine/drawing/Camera.h"
#include "engine/figures/Figure.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "games/shared/lessons/ViewScale.h"
#include "games/shared/lessons/hints/LineVisuals.h"

using namespace engine;

namespace shared {

namespace {

constexpr int liftedOrder = 8;
constexpr float touchesAfter = 0.2f; // in the hand's "Tap"
constexpr float pressTime = 0.3f, pulseEvery = 2;

// Holds an object above the dimming for as long as it lives.
class Lifting {
public:
    // Members are initialised in the order of their declaration: `added` must be settled before
    // GetOrAdd makes a group, and the old layer and order must be read before the body overwrites
    // them.
    explicit Lifting(Object& object)
        : added(!object.Find<Group>()), group(object.GetOrAdd<Group>()), layer(group->sortingLayer), order(group->order),
          liftedLayer(SortingLayer::Named(object.GetScope(), "UI")) {
        group->sortingLayer = liftedLayer;
        group->order = liftedOrder;
    }
    ~Lifting() {
        if (!group || group->sortingLayer != liftedLayer) return; // the game has put it elsewhere meanwhile
        group->sortingLayer = layer;
        // An order that the game has set during the lifting is kept.
        if (group->order == liftedOrder) group->order = order;
        if (added) group->Destroy();
    }

private:
    bool added;
    Ref<Group> group;
    SortingLayer layer;
    int order;
    SortingLayer liftedLayer;
};

// Two hints on one object share its lifting, so that neither takes the other's order for the object's own.
struct Lifted : Component {
    // Weak, so that only the hints themselves keep the object lifted; this component stays behind
    // on it.
    std::weak_ptr<Lifting> lifting;
};

}

void SpawnedVisual::Settings(SettingList& list) {
    list("dimming", dimming)("pointer", pointer)("tapFx", tapFx)("pulse", pulse)("showHideSpeed", showHideSpeed);
    list("tapDelay", tapDelay)("hidePointerDelay", hidePointerDelay)("draggingSpeed", draggingSpeed);
}

// The list must not be empty, as the pointer starts at its first object.
void SpawnedVisual::Show(std::vector<Ref<Object>> objects, std::function<Task<>()> performance) {
    needed = std::move(objects);
    pointsAt = needed.front();
    object->Get<Opacity>().alpha = 0;
    Run(std::move(performance));
}

Task<> SpawnedVisual::Run(std::function<Task<>()> performance) {
    co_await FadeTo(1, showHideSpeed);
    co_await performance();
    Hide();
}

void SpawnedVisual::LateUpdate() {
    if (const Ref<Camera> camera = Camera::Main(); camera && dimming) {
        dimming->position = camera->WorldBounds().Centre();
        dimming->scale = camera->WorldBounds().Size() * 2; // the camera may still move in this frame
    }
    // Before Show the list is empty and passes this check, so a hint that is still being set up is
    // not hidden.
    if (!std::ranges::all_of(needed, [](const Ref<Object>& one) { return one && one->Active(); })) Hide();
    else if (pointer && pointsAt) PlacePointer(pointsAt->WorldPosition());
}

void SpawnedVisual::PlacePointer(Vector at) {
    pointer->object->position = at;
    pointer->object->scale = Vector::Both(ViewScale());
}

void SpawnedVisual::Hide() {
    if (std::exchange(hiding, true)) return;
    // The performance and its tweens must end before FadeAway starts a wait and a tween of its
    // own, or those would be stopped too.
    EndWaitingTasks();
    pulse.Stop();
    StopTweens();
    FadeAway();
}

Task<> SpawnedVisual::FadeAway() {
    // With instantHide nothing is awaited, and the object is destroyed before Hide returns.
    if (!instantHide) co_await FadeTo(0, showHideSpeed);
    lifts.clear();
    lock = nullptr;
    object->Destroy();
}

Tween SpawnedVisual::FadeTo(float alpha, float seconds) {
    return Animate(*this, object->Get<Opacity>().alpha, alpha, seconds, Ease::Linear);
}

void SpawnedVisual::Lift(const Ref<Object>& lifted) {
    if (!lifted) return;
    std::weak_ptr<Lifting>& running = lifted->GetOrAdd<Lifted>().lifting;
    // A second hint finds the first one's lifting alive and shares it. After the last has let go,
    // the weak pointer has expired and a new lifting reads the object's own order afresh.
    const auto lifting = running.expired() ? std::make_shared<Lifting>(*lifted) : running.lock();
    running = lifting;
    lifts.push_back(lifting);
}

void SpawnedVisual::Poke(Object& target) {
    pulse.Play(*this, target);
    if (!tapFx) return;
    tapFx->object->SetWorldPosition(target.WorldPosition());
    tapFx->Play();
}

// Both ends may move meanwhile.
Tween SpawnedVisual::Travel(Ref<Object> to) {
    // With pointsAt empty, LateUpdate leaves the pointer to the tween; otherwise it would put it
    // back at the start in each frame.
    const Ref<Object> from = std::exchange(pointsAt, nullptr);
    // draggingSpeed is the duration of the way, so a larger value makes a slower hand.
    return AnimateShare(*this, draggingSpeed, Ease::InOutSine, [=, this](float share) {
        if (from && to) PlacePointer(Between(from->WorldPosition(), to->WorldPosition(), share));
    });
}

void TutorialVisualTap::DoAction(HintTapCommand command) {
    Lift(command.tapObject);
    // The command is captured by copy, because the performance begins after the fade, when this
    // parameter no longer exists.
    Show({command.tapObject}, [=, this] { return Perform(command); });
}

// With the default times the touch comes 0.35 + 0.3 + 0.2 = 0.85 s after the start, and the hint
// begins to fade out 1.2 s later.
Task<> TutorialVisualTap::Perform(HintTapCommand command) {
    co_await Seconds(tapDelay);
    pointer->PlayThenLoop("Tap", "Idle");
    co_await Seconds(touchesAfter);
    // The object may have gone during the waits above.
    if (!command.tapObject) co_return;
    Poke(*command.tapObject);
    if (command.onTapAction) command.onTapAction();
    co_await Seconds(hidePointerDelay);
}

void TutorialVisualUiTap::DoAction(HintTapCommand command) {
    // The lock is held until FadeAway drops it. DestroyHint does nothing for this hint, so it ends
    // with its performance or when its object goes.
    LockInput();
    TutorialVisualTap::DoAction(std::move(command));
}

void TutorialVisualScreenTap::DoAction(Ref<Object> target, bool isScreenCoords, bool swapX) {
    onScreen = isScreenCoords;
    mirrored = swapX;
    Show({target}, [=, this] { return Perform({target}); });
}

void TutorialVisualScreenTap::PlacePointer(Vector at) {
    // This pointer is placed in pixels: a screen 1080 high gives 108 per unit, and -108 across
    // mirrors the hand.
    const float pixelsPerUnit = Engine::Current().screenSize.y / usualViewHeight;
    pointer->object->position = onScreen ? at : Camera::Main()->WorldToScreen(at);
    pointer->object->scale = {mirrored ? -pixelsPerUnit : pixelsPerUnit, pixelsPerUnit};
}

void TutorialVisualHighlightDark::DoAction(HintHighlightDarkCommand command) {
    instantHide = command.instantHide;
    Lift(command.target);
    Show({command.target}, [=, this] { return Perform(command); });
}

Task<> TutorialVisualHighlightDark::Perform(HintHighlightDarkCommand command) {
    // Without waitForClick there is one pulse after tapDelay, then a pause and the end. With it
    // the pulses begin at once and repeat every 2 s until the hint is stopped or its target is
    // gone.
    if (!command.waitForClick) co_await Seconds(tapDelay);
    while (command.target) {
        Poke(*command.target);
        co_await Seconds(command.waitForClick ? pulseEvery : hidePointerDelay);
        if (!command.waitForClick) break;
    }
}

void TutorialVisualDragging::DoAction(HintDraggingCommand command) {
    Lift(command.from);
    if (command.changeToObjSorting) Lift(command.to);
    // Lift passes over an empty Ref, so a command may come without a target.
    Lift(command.target);
    if (!command.dontLockInput) LockInput();
    object->FindBelow<HintLine>()->Join(command.from, command.to);
    Show({command.from, command.to}, [=, this] { return Perform(command); });
}

Task<> TutorialVisualDragging::Perform(HintDraggingCommand command) {
    const auto spark = [this] {
        tapFx->object->position = pointer->object->position;
        tapFx->Play();
    };
    pointer->Loop("Hold");
    spark();
    co_await Seconds(pressTime);
    co_await Travel(command.to);
    // Gives the pointer back to LateUpdate, which keeps it on the goal during the last press even
    // if that moves.
    pointsAt = command.to;
    spark();
    co_await Seconds(pressTime);
    pointer->Loop("Idle");
}

void TutorialVisualSwipe::DoAction(HintSwipeTentaclesCommand command) {
    Lift(command.from);
    Lift(command.to);
    LockInput();
    Show({command.from, command.to}, [=, this] { return Perform(command); });
}

Task<> TutorialVisualSwipe::Perform(HintSwipeTentaclesCommand command) {
    pointer->Loop("Hold");
    // pointsAt stays empty after this, so the hand fades out where the way ended.
    co_await Travel(command.to);
    if (command.onTapAction) command.onTapAction();
}

}
