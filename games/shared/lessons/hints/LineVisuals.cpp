/*
 * Shows the way between two objects, as a line that follows them or as a trail that runs from one
 * to the other. TutorialVisualLine gives both ends to the HintLine below it, which lays line and
 * markers anew in each LateUpdate, while Run steers only the opacity and destroys the object at
 * the end. TutorialVisualTrail moves one trail object over the way again and again, then destroys
 * its own object.
 */
#include "games/shared/lessons/hints/LineVisuals.h"
#include "engine/base/Approach.h"
#include "engine/scene/Settings.h"
#include "engine/touch/TouchArea.h"

using namespace engine;

namespace shared {

// On the rim of what can be touched there, so that the line hides nothing that is shown on it.
static Vector RimTowards(Vector goal, Object& of) {
    const Ref<TouchArea> area = of.Find<TouchArea>();
    const Vector centre = of.WorldPosition();
    // Half the height serves as radius, whatever the direction: an area 2 high at (0, 0) with its
    // goal at (5, 0) gives (1, 0).
    return area ? MoveTowards(centre, goal, area->WorldBounds().Size().y / 2) : centre;
}

void HintLine::Settings(SettingList& list) {
    list("startPoint", startPoint)("endPoint", endPoint);
}

void HintLine::Join(Ref<Object> start, Ref<Object> end) {
    from = start;
    to = end;
    // Lays the line at once, so that it need not wait for the next LateUpdate to have its place.
    LateUpdate();
}

void HintLine::LateUpdate() {
    if (!from || !to) return;
    const Vector end = to->WorldPosition(), start = RimTowards(end, *from);
    object->Get<LineRenderer>().points = {start, end};
    startPoint->SetWorldPosition(start);
    endPoint->SetWorldPosition(end);
}

void TutorialVisualLine::Settings(SettingList& list) {
    list("showHideSpeed", showHideSpeed)("hideDelay", hideDelay)("distanceToHide", distanceToHide);
}

void TutorialVisualLine::DoAction(Ref<Object> from, Ref<Object> to, bool withoutHide) {
    stays = withoutHide;
    object->FindBelow<HintLine>()->Join(from, to);
    Run(from, to);
}

Task<> TutorialVisualLine::Run(Ref<Object> from, Ref<Object> to) {
    const Ref<Opacity> opacity = object->Get<Opacity>();
    opacity->alpha = 0;
    for (float age = 0; from && to; age += FrameTime()) {
        const bool apart = Distance(from->WorldPosition(), to->WorldPosition()) > distanceToHide;
        // Only a line that hides by itself leaves here, when its ends are near or its time is up.
        // One that stays merely fades while they are near, and leaves the loop when an end is
        // gone.
        if (!stays && (!apart || age >= hideDelay)) break;
        // `showHideSpeed` is the time of a whole fade: at 0.3, a frame of 0.03 seconds moves alpha
        // by 0.1.
        opacity->alpha = MoveTowards(opacity->alpha, apart ? 1 : 0, FrameTime() / showHideSpeed);
        co_await NextFrame();
    }
    if (!stays) co_await Animate(*this, opacity->alpha, 0, showHideSpeed, Ease::Linear);
    object->Destroy();
}

void TutorialVisualLine::DestroyHint() {
    if (stays) object->Destroy();
}

void TutorialVisualTrail::Settings(SettingList& list) {
    list("trail", trail)("draggingSpeed", draggingSpeed)("showDelay", showDelay)("showCount", showCount);
}

Task<> TutorialVisualTrail::DoAction(Ref<Object> from, Ref<Object> to) {
    for (int pass = 0; pass < showCount && from && to; ++pass) {
        trail->object->SetWorldPosition(from->WorldPosition());
        // Comes after the jump back to the start, which would otherwise be drawn as part of the
        // trail.
        trail->Clear();
        // The goal is read once a pass, so a target that moves meanwhile is met only by the next
        // one.
        co_await trail->object->MoveInWorldTo(to->WorldPosition(), draggingSpeed, Ease::InOutSine);
        co_await Seconds(showDelay);
    }
    object->Destroy();
}

}
