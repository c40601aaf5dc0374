/*
 * Turns orders to the mascot into animations, sounds and tints. Two states steer it: the gait
 * decides how an idle or a gesture looks, and ActionType decides whether a tap is heard. The path
 * code sets ActionType from outside, while a tap sets it here and Update takes it back.
 */
#include "games/shared/hero/HeroController.h"
#include "engine/figures/Figure.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared {

static constexpr float speedOfHisWalk = 1.5f; // units a second at which the animation's feet do not slip

void HeroController::Settings(SettingList& list) {
    list("figure", figure)("shadow", shadow)("bulletTarget", bulletTarget)("sleepFx", sleepFx);
    list("dayTint", dayTint)("nightTint", nightTint)("highlightTime", highlightTime);
    list("turnAroundScaleDelay", turnAroundScaleDelay)("tapDelay", tapDelay);
}

void HeroController::Created() {
    SetTint(true);
    // An animation event that bears the name of a HeroSoundType plays that sound, so footsteps
    // keep time with the feet at whatever pace he walks.
    figure->eventReached.Subscribe(*this, [this](const FigureNotice& notice) {
        if (const auto sound = FromName<HeroSoundType>(notice.event)) audio.PlayByType(*this, *sound);
        if (notice.event == "SleepFx") sleepFx->Play();
    });
}

void HeroController::Init(Ref<Object> light, HeroShadowType shadowType, const std::string& sortingLayerName,
                          TurnAroundType looking) {
    SetTint(true);
    shadow->light = light;
    shadow->type = shadowType;
    if (!sortingLayerName.empty()) object->GetOrAdd<Group>().sortingLayer = SortingLayer::Named(GetScope(), sortingLayerName);
    Face(looking);
}

void HeroController::Update() {
    // Only a tap runs out here. If a transition has taken over meanwhile, its state is left as it
    // is.
    if (ActionType == HeroActionType::TapAction && (tapTimeLeft -= FrameTime()) <= 0) ActionType = HeroActionType::NodeAction;
}

bool HeroController::Pressed(Touch&) {
    OnHeroTap();
    return true;
}

void HeroController::OnHeroTap() {
    if (ActionType != HeroActionType::NodeAction) return;
    ActionType = HeroActionType::TapAction;
    tapTimeLeft = tapDelay;
    Tap();
}

Figure& HeroController::GetFigure() const {
    return *figure;
}

void HeroController::SetPosition(Object& node, bool stickToParent) {
    // He is not hung below himself or below one of his own parts, which would close a circle in
    // the tree.
    if (stickToParent && &node != object && !node.IsBelow(*object)) object->SetParent(node);
    object->SetWorldPosition(node.WorldPosition());
}

void HeroController::SetColor(Color tint) {
    // A tween still running would paint over the new colour in its next step.
    tinting.Stop();
    figure->color = tint;
}

Tween HeroController::Highlight() {
    SetTint(false);
    return tinting = figure->ColorTo(dayTint, highlightTime, Ease::Linear);
}

void HeroController::SetGait(Gait next) {
    gait = next;
    sleepFx->Stop();
}

void HeroController::Idle() {
    // SetGait overwrites the gait, and the old one decides what follows: landing from the air, or
    // the sound and event that end a walk.
    const Gait before = gait;
    SetGait(Gait::Standing);
    if (before == Gait::Flying) {
        figure->PlayThenLoop("alight", "idle");
    } else if (figure->Playing() != "idle") figure->Loop("idle");
    if (before != Gait::Walking) return;
    audio.PlayByType(*this, HeroSoundType::StopWalk);
    OnStopedWalking.Raise();
}

void HeroController::Walk(float speed) {
    SetGait(Gait::Walking);
    // The world scale counts because a small hero takes small steps: at speed 1.5 and scale 0.5
    // the pace is 2. Beyond 0.8 to 2.2 the animation is held at the limit.
    const float pace = speed / (speedOfHisWalk * std::abs(object->WorldScale().y));
    figure->Play("walk", {.loop = true, .speed = std::clamp(pace, 0.8f, 2.2f)});
}

Task<> HeroController::Jump() {
    // He counts as flying from the crouch on, so an Idle during it already plays the landing.
    SetGait(Gait::Flying);
    if (co_await figure->Play("push-off")) Fall();
}

void HeroController::Fall() {
    SetGait(Gait::Flying);
    figure->Play("sail");
}

void HeroController::Sleep() {
    SetGait(Gait::Standing);
    figure->PlayThenLoop("doze", "sleep");
}

void HeroController::Gesture(const std::string& animation) {
    sleepFx->Stop();
    if (gait != Gait::Standing) {
        // On track 1 it runs beside the walk or flight. Whatever was asked for becomes a nod,
        // except "disagree".
        figure->Play(animation == "disagree" ? animation : "agree", {.track = 1});
        return;
    }
    figure->PlayThenLoop(animation, "idle");
}

void HeroController::TurnAround(TurnAroundType type) {
    if (gait == Gait::Standing) Gesture("turn");
    // A newer turn replaces one still waiting, so an old order cannot mirror him afterwards.
    turning.Stop();
    turning = CallAfter(*this, turnAroundScaleDelay, [=, this] { Face(type); });
}

void HeroController::Face(TurnAroundType type) {
    turning.Stop();
    // Flips on a change only: Left twice mirrors him once. The sign of scale.x and `facing` must
    // therefore change together.
    if (std::exchange(facing, type) != type) object->scale.x *= -1;
}

}
