/*
 * Turns hint commands into running visuals. A command that names a visual already in the scene
 * just calls its DoAction; the others check the objects they need and go through Spawn, which
 * makes a copy of a named template and starts the visual on it. The controller itself stores
 * nothing about the hints, so the Ref it returns is the caller's way to ask about one or to end
 * it.
 */
#include "games/shared/lessons/hints/TutorialController.h"
#include "games/shared/lessons/Prefabs.h"
#include "games/shared/lessons/hints/DimmingVisuals.h"
#include "games/shared/lessons/hints/LineVisuals.h"

using namespace engine;

namespace shared {

using Visual = TutorialController::Visual;

// `Spawned` must sit on the template's own top object and have a DoAction that takes these
// arguments. They are passed by value, so a command's copy, with its action, can be moved on into
// the visual.
template <class Spawned, class... Arguments> Visual TutorialController::Spawn(const std::string& name, Arguments... arguments) {
    const Ref<Object> copy = PrefabDatabase::Of(*this).Instantiate(name);
    if (!copy) return nullptr;
    const Ref<Spawned> visual = copy->Get<Spawned>();
    visual->DoAction(std::move(arguments)...);
    return visual;
}

Visual TutorialController::StartTutorialHintCommand(const HintAnimationCommand& command) {
    if (command.visual) command.visual->DoAction(command.useClick);
    // This is given back even if DoAction found the visual running and changed nothing, so a
    // caller may hold a hint that an earlier command began.
    return command.visual;
}

Visual TutorialController::StartTutorialHintCommand(const HintHighlightCommand& command) {
    if (command.visual) command.visual->DoAction(command.useClick);
    return command.visual;
}

Visual TutorialController::StartTutorialHintCommand(const HintTapCommand& command) {
    return command.tapObject ? Spawn<TutorialVisualTap>("Tap", command) : nullptr;
}

Visual TutorialController::StartTutorialHintCommand(const HintUiTapCommand& command) {
    // Unwrapped here, so that both tap visuals are started with a HintTapCommand.
    return command.tap.tapObject ? Spawn<TutorialVisualUiTap>("UiTap", command.tap) : nullptr;
}

Visual TutorialController::StartTutorialHintCommand(const HintHighlightDarkCommand& command) {
    return command.target ? Spawn<TutorialVisualHighlightDark>("HighlightDark", command) : nullptr;
}

Visual TutorialController::StartTutorialHintCommand(const HintDraggingCommand& command) {
    return command.from && command.to ? Spawn<TutorialVisualDragging>("Dragging", command) : nullptr;
}

Visual TutorialController::StartTutorialHintCommand(const HintSwipeTentaclesCommand& command) {
    return command.from && command.to ? Spawn<TutorialVisualSwipe>("Swipe", command) : nullptr;
}

Visual TutorialController::StartTutorialHintCommand(const HintTrailCommand& command) {
    return command.from && command.to ? Spawn<TutorialVisualTrail>("Trail", command.from, command.to) : nullptr;
}

Visual TutorialController::StartTutorialHintCommand(const HintLineCommand& command) {
    // The last argument is `withoutHide`: with false the line goes by itself and its DestroyHint
    // does nothing, with true it is the other way round.
    return command.from && command.to ? Spawn<TutorialVisualLine>("Line", command.from, command.to, false) : nullptr;
}

Visual TutorialController::StartTutorialHintCommand(const NonHiddenHintLineCommand& command) {
    return command.from && command.to ? Spawn<TutorialVisualLine>("Line", command.from, command.to, true) : nullptr;
}

Visual TutorialController::StartTutorialHintUi(Object& target, bool isScreenCoords, bool swapX) {
    // Wrapped in a Ref, because Spawn takes its arguments by value and the object itself must not
    // be copied. A reference needs no check for none.
    return Spawn<TutorialVisualScreenTap>("ScreenTap", Ref(target), isScreenCoords, swapX);
}

}
