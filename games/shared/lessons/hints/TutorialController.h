// Every hint of an in-app game: `TutorialController::Of(*this).StartTutorialHintCommand(HintTapCommand{.tapObject = star})`.
// Hints start at once, and run side by side. What is given back reads none when a spawned hint has ended.
//
// A spawned hint is a template in "lessons/hints/", which also holds its times and colours. One that dims covers the whole view,
// and lifts its objects to order 8 of the sorting layer "UI" until it ends: do not keep those inside another Group.
#pragma once
#include "engine/scene/Scope.h"
#include "games/shared/lessons/hints/InPlaceVisuals.h"

namespace shared {

// Pulses the visual's object twice; with `useClick`, until it is touched.
struct HintAnimationCommand {
    engine::Ref<TutorialVisualAnimation> visual;
    bool useClick = true;
};
// Flashes its sprite for a while; with `useClick`, until it is touched.
struct HintHighlightCommand {
    engine::Ref<TutorialVisualHighlight> visual;
    bool useClick = true;
};
// Dims; a hand taps the object. Takes no lock.
struct HintTapCommand {
    engine::Ref<engine::Object> tapObject;
    std::function<void()> onTapAction;
};
// The same, but it locks, and cannot be stopped.
struct HintUiTapCommand {
    HintTapCommand tap;
};
// Dims; the object pulses once, or with `waitForClick` until DestroyHint. Takes no lock.
struct HintHighlightDarkCommand {
    engine::Ref<engine::Object> target;
    bool waitForClick = false, instantHide = false;
};
// Dims; a hand drags along a line, once. `from` and `target` are lifted, `to` if asked.
struct HintDraggingCommand {
    engine::Ref<engine::Object> from, to, target;
    bool dontLockInput = true, changeToObjSorting = true;
};
// Dims and locks; a hand slides, and the action runs when it has arrived. It cannot be stopped.
struct HintSwipeTentaclesCommand {
    engine::Ref<engine::Object> from, to;
    std::function<void()> onTapAction;
};
// A comet runs the way a few times.
struct HintTrailCommand {
    engine::Ref<engine::Object> from, to;
};
// A line, for a while or until its ends meet. It cannot be stopped.
struct HintLineCommand {
    engine::Ref<engine::Object> from, to;
};
// A line that shows whenever its ends are apart, until DestroyHint or until one of them is gone.
struct NonHiddenHintLineCommand {
    engine::Ref<engine::Object> from, to;
};

class TutorialController : public engine::System {
public:
    using Visual = engine::Ref<TutorialVisualBase>;

    using System::System;
    static TutorialController& Of(const engine::Owner& owner) { return owner.GetScope().Get<TutorialController>(); }

    // None, and nothing happens, if the visual or an object that it needs is missing.
    Visual StartTutorialHintCommand(const HintAnimationCommand& command);
    Visual StartTutorialHintCommand(const HintHighlightCommand& command);
    Visual StartTutorialHintCommand(const HintTapCommand& command);
    Visual StartTutorialHintCommand(const HintUiTapCommand& command);
    Visual StartTutorialHintCommand(const HintHighlightDarkCommand& command);
    Visual StartTutorialHintCommand(const HintDraggingCommand& command);
    Visual StartTutorialHintCommand(const HintSwipeTentaclesCommand& command);
    Visual StartTutorialHintCommand(const HintTrailCommand& command);
    Visual StartTutorialHintCommand(const HintLineCommand& command);
    Visual StartTutorialHintCommand(const NonHiddenHintLineCommand& command);

    // A hand over all canvases taps the target, which lies on a screen canvas or else in the world. No dimming, no lock.
    Visual StartTutorialHintUi(engine::Object& target, bool isScreenCoords = true, bool swapX = false);

private:
    template <class Spawned, class... Arguments> Visual Spawn(const std::string& name, Arguments... arguments);
};

}
