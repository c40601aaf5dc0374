/*
 * Sends the hero along transitions between nodes. SetTrigger picks a transition that leaves the
 * current node, its Move task turns him, starts the animation and carries him along the path, and
 * the end node's DoAction makes itself current and tells the controller. A listener may trigger
 * the next transition from there. Nodes and transitions find their controller through the scope,
 * so it must exist before they act.
 */
#include "games/shared/hero/PathSystem.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"
#include "games/shared/motion/Path.h"

using namespace engine;

namespace shared {

namespace {

// Keeps the scope's one controller, so that PsControllerBase::Of needs no search of the scene.
struct TheController : System {
    using System::System;
    Ref<PsControllerBase> controller;
};

}

void PsNodeBase::Settings(SettingList& list) {
    list("Type", Type)("AtionType", AtionType);
}

void PsNodeBase::DoAction() {
    const Ref<PsControllerBase> controller = PsControllerBase::Of(*this);
    const Ref<HeroController> hero = controller->hero;
    // Set before the controller and its listeners are told, since SetTrigger looks for ways out of
    // the current node.
    controller->CurrentNodeBase = *this;
    hero->Idle();
    controller->OnNodeReached();
    controller->nodeReached.Raise(*this);
    // A listener may have sent him off again already; then this node's sleep or sniff would spoil
    // the new walk.
    if (!hero || hero->ActionType == HeroActionType::TransitionAction) return;
    if (AtionType == PsNodeActionType::Sleep) hero->Sleep();
    if (AtionType == PsNodeActionType::Sniff) hero->Sniff();
}

void PsTransition::Settings(SettingList& list) {
    list("actionType", actionType)("AudioPresetType", AudioPresetType)("startNodeBase", startNodeBase)("endNodeBase",
                                                                                                       endNodeBase);
    list("Speed", Speed)("TurnAroundDelay", TurnAroundDelay)("PrepareToMoveDelay", PrepareToMoveDelay)("PathPoints", PathPoints);
}

void PsTransition::DoAction(PsTransitionActionType type, float delay) {
    if (type == actionType && PsControllerBase::Of(*this)->CurrentNodeBase == startNodeBase) DoAction(delay);
}

void PsTransition::DoAction(float delay) {
    if (!InAction()) moving = Move(delay);
}

Task<> PsTransition::Move(float delay) {
    const Ref<HeroController> hero = PsControllerBase::Of(*this)->hero;
    if (delay > 0) co_await Seconds(delay);
    // Set after the delay only, so a tap can run out by itself during it. From here on taps are
    // refused until he arrives or is stopped.
    hero->ActionType = HeroActionType::TransitionAction;
    hero->audio.AudioPresetType = AudioPresetType;
    const Path path(PathPoints.empty() ? std::vector{startNodeBase->object->WorldPosition(), endNodeBase->object->WorldPosition()}
                                       : PathPoints);
    // Only the two ends count: from x = 2 to x = 5 he looks right, even if the path swings left
    // between them. On an upright path he keeps his direction.
    const float rightwards = path.Points().back().x - path.Points().front().x;
    const TurnAroundType way = rightwards > 0 ? TurnAroundType::Right : TurnAroundType::Left;
    if (std::abs(rightwards) > 1e-3f && hero->Facing() != way) {
        hero->TurnAround(way);
        co_await Seconds(TurnAroundDelay);
    }
    // The jump is not awaited: its crouch plays during PrepareToMoveDelay, before he leaves the
    // place.
    if (actionType == PsTransitionActionType::Jump) hero->Jump();
    else hero->Walk(Speed);
    co_await Seconds(PrepareToMoveDelay);
    // The time follows from the length: 6 units at Speed 2 take 3 seconds.
    co_await path.Walk(*this, path.Length() / Speed, [hero](Vector at) { hero->object->SetWorldPosition(at); });
    moving = {}; // the arrival may start or stop this one
    if (endNodeBase) endNodeBase->DoAction();
    else hero->Idle();
}

void PsTransition::StopMove() {
    if (!InAction()) return;
    // The task and its tweens end before the hero is told to idle, so nothing moves him
    // afterwards. The current node stays the one he left, from which he can be triggered again.
    moving.Stop();
    StopTweens();
    const Ref<HeroController> hero = PsControllerBase::Of(*this)->hero;
    if (!hero) return;
    // If he was still waiting out a tap, that state is left to run out by itself.
    if (hero->ActionType == HeroActionType::TransitionAction) hero->ActionType = HeroActionType::NodeAction;
    hero->Idle();
}

void PsTransition::GenerateLinearPath() {
    PathPoints = {startNodeBase->object->WorldPosition(), endNodeBase->object->WorldPosition()};
}

Ref<PsControllerBase> PsControllerBase::Of(const Owner& owner) {
    return owner.GetScope().Get<TheController>().controller;
}

void PsControllerBase::Settings(SettingList& list) {
    list("Transitions", Transitions)("generatedSpeed", generatedSpeed);
}

void PsControllerBase::Created() {
    // The new controller is in place before the earlier one is destroyed, so Of finds the new one
    // from then on.
    const Ref<PsControllerBase> earlier = std::exchange(GetScope().Get<TheController>().controller, *this);
    if (!earlier) return;
    Log("Singleton instance is not null on awake!");
    earlier->Destroy();
}

void PsControllerBase::Init(HeroController& walker, bool stickToParent) {
    hero = walker;
    hero->ActionType = HeroActionType::NodeAction;
    // Nodes are found through the transitions, so these must be there before Init. With neither a
    // Start nor a Default node he stays where he is, and there is no arrival.
    const Ref<PsNodeBase> start = GetFirstOrDefaultNodeByType(PsNodeType::Start);
    const Ref<PsNodeBase> node = start ? start : GetFirstOrDefaultNodeByType(PsNodeType::Default);
    if (!node) return;
    // He is hung below the node only if it is a Start node; on a Default one he keeps his parent.
    hero->SetPosition(*node->object, start && stickToParent);
    node->DoAction();
}

void PsControllerBase::SetTrigger(PsTransitionActionType type) {
    const Ref<PsTransition> transition = GetRandomOrDefaultTransitionOfNode(CurrentNodeBase, type);
    if (!transition) return LogWarning("Can't find transition with type: " + NameOf(type));
    // Of two ways from one node he takes one only.
    if (lastTransition && lastTransition->InAction()) return;
    lastTransition = transition;
    // The rest of a giggle becomes the delay: with 1.2 seconds left he sets off 1.2 seconds later.
    transition->DoAction(type, hero->TapDelay());
}

void PsControllerBase::StopTrigger() {
    if (lastTransition) lastTransition->StopMove();
}

void PsControllerBase::GenerateTransitions(const std::vector<Ref<PsNodeBase>>& nodes, PsTransitionActionType type,
                                           HeroAudioPresetType preset) {
    DestroyTransitions();
    // Each neighbouring pair gives one transition: four nodes make Transition_0 to Transition_2.
    // With one node or none the old ones are still removed and nothing is made.
    for (std::size_t i = 0; i + 1 < nodes.size(); ++i) {
        PsTransition& made = object->Add("Transition_" + std::to_string(i)).Add<PsTransition>();
        made.actionType = type;
        made.AudioPresetType = preset;
        made.Speed = generatedSpeed;
        made.startNodeBase = nodes[i];
        made.endNodeBase = nodes[i + 1];
        made.GenerateLinearPath();
        Transitions.push_back(made);
    }
}

void PsControllerBase::DestroyTransitions() {
    // The list is emptied first, because StopMove may raise the hero's event and a listener should
    // not find the old transitions. The second check is for a listener that has removed this one.
    for (const Ref<PsTransition>& one : std::exchange(Transitions, {})) {
        if (one) one->StopMove();
        if (one) one->object->Destroy();
    }
}

Ref<PsTransition> PsControllerBase::GetRandomOrDefaultTransitionOfNode(const Ref<PsNodeBase>& node,
                                                                       PsTransitionActionType type) const {
    // A copy, so that striking out what does not fit leaves the controller's own list whole.
    std::vector<Ref<PsTransition>> fitting = Transitions;
    std::erase_if(fitting,
                  [&](const auto& one) { return !one || !node || one->startNodeBase != node || one->actionType != type; });
    return fitting.empty() ? nullptr : Random(fitting);
}

Ref<PsNodeBase> PsControllerBase::GetFirstOrDefaultNodeByType(PsNodeType type) const {
    for (const Ref<PsTransition>& one : Transitions) {
        if (!one) continue;
        // Within a transition the start goes before the end, so the first match depends on the
        // order of Transitions.
        for (const Ref<PsNodeBase>& node : {one->startNodeBase, one->endNodeBase})
            if (node && node->Type == type) return node;
    }
    return nullptr;
}

void TestManager::Settings(SettingList& list) {
    list("Gravik", Gravik);
}

}
