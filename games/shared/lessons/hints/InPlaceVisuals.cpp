/*
 * Hints that act on the very object carrying them: one swells it through a Pulse, the other hands
 * the work to a SpriteHighlight. DoAction arms a way to end, and press, time limit or disabling
 * all lead to DestroyHint, which drops whatever else was still waiting. The object's true scale is
 * kept in a Swelling component on the object, so several pulses agree on it.
 */
#include "games/shared/lessons/hints/InPlaceVisuals.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/touch/TouchRouter.h"
#include "games/shared/lessons/InputElements.h"

using namespace engine;

namespace shared {

namespace {

// Shared by all pulses of one object. A scale that somebody else sets meanwhile is the new one to swell from and come back to.
struct Swelling : Component {
    void Apply(Vector factor) {
        // With nothing shown yet this also holds, so the first call takes the scale as it stands.
        // Later, if 1.18 was shown and 2 is found, 2 becomes the new `own`.
        if (object->scale != shown) own = object->scale;
        shown = object->scale = own * factor;
    }

    Vector own;
    std::optional<Vector> shown;
};

}

Subscription TutorialVisualBase::EndAtPress(Ref<Object> touched) {
    const Ref<InputElement> element = object->FindAbove<InputElement>();
    if (!touched) touched = element ? element->object : object;
    return Engine::Current().Get<TouchRouter>().pressing.Subscribe([self = Ref(*this), touched](const Touch& touch) {
        // A press on anything below the touched object counts as well.
        if (self && touched && touch.touched && (touch.touched == touched || touch.touched->IsBelow(*touched)))
            self->DestroyHint();
    });
}

void Pulse::Settings(SettingList& list) {
    list("swell", swell)("seconds", seconds);
}

Tween Pulse::Play(Owner& owner, Object& target) {
    Stop();
    const auto show = [swelling = Ref(target.GetOrAdd<Swelling>()), swell = swell](float share) {
        // The cosine carries the factor from 1 up and back: with a swell of 0.18 it is 1.18 at
        // share 0.5, and 1 again at share 1.
        if (swelling) swelling->Apply(Vector{1, 1} + swell * (1 - std::cos(2 * pi * share)) / 2);
    };
    // A pulse killed halfway would leave the object swollen, so share 0 puts the factor back to 1.
    return tween = AnimateShare(owner, seconds, Ease::Linear, show).OnKill([show] { show(0); });
}

void TutorialVisualAnimation::Settings(SettingList& list) {
    list("touched", touched)("pulse", pulse);
}

void TutorialVisualAnimation::DoAction(bool useClick) {
    if (Active()) return;
    press = useClick ? EndAtPress(touched) : Subscription();
    pulsing = Run(useClick);
}

Task<> TutorialVisualAnimation::Run(bool forEver) {
    // A pulse that was cut off ends the whole run, not just its pass.
    for (int pass = 0; forEver || pass < 2; ++pass)
        if (!co_await pulse.Play(*this, *object)) co_return;
}

void TutorialVisualAnimation::DestroyHint() {
    press.End();
    pulsing.Stop();
    pulse.Stop();
}

void TutorialVisualHighlight::Settings(SettingList& list) {
    list("touched", touched)("duration", duration);
}

void TutorialVisualHighlight::DoAction(bool useClick) {
    // This asks `swinging`, not Active(), so a new start is taken while the last glow still fades
    // out.
    if (std::exchange(swinging, true)) return;
    if (useClick) press = EndAtPress(touched);
    else limit = CallAfter(*this, duration, [this] { DestroyHint(); });
    glow = object->GetOrAdd<SpriteHighlight>();
    glow->Highlight();
}

void TutorialVisualHighlight::DestroyHint() {
    if (!std::exchange(swinging, false)) return;
    press.End();
    limit.Stop();
    if (glow && !Ended()) glow->StopHighlight();
}

}
