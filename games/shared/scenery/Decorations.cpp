/*
 * Turns a touch or the operation DoAction into an effect, followed by a pause in which further
 * calls are dropped. The base class holds the lock and calls Invoke, and Rested when the pause is
 * over; the subclasses fill in what happens. InteractiveUnit also runs two endless coroutines from
 * Started, one for walking and one for blinking.
 */
#include "games/shared/scenery/Decorations.h"
#include "common/scene/Chance.h"
#include "engine/base/Approach.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Json.h"
#include "games/shared/scenery/Garland.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace shared {

void InteractiveBase::Settings(SettingList& list) {
    list("LockDelay", LockDelay);
    list.Operation("DoAction", [this](const Json& delay) { DoAction(delay.IsNull() ? LockDelay : float(delay.AsNumber())); });
}

bool InteractiveBase::Pressed(Touch&) {
    DoAction(LockDelay);
    return true;
}

void InteractiveBase::DoAction(float lockDelay) {
    if (Locked()) return;
    // The lock is set before Invoke, so a DoAction called from within Invoke is already turned
    // away.
    rest = CallAfter(*this, lockDelay, [this] { Rested(); });
    Invoke();
}

void InteractiveAnimation::Settings(SettingList& list) {
    InteractiveBase::Settings(list);
    list("animator", animator)("activateTrigger", activateTrigger);
}

void InteractiveAnimation::Invoke() {
    if (animator) animator->SetTrigger(activateTrigger);
}

void InteractiveGarland::Settings(SettingList& list) {
    InteractiveBase::Settings(list);
    list("garlandSystem", garlandSystem)("delayRange", delayRange);
}

void InteractiveGarland::Invoke() {
    if (garlandSystem) garlandSystem->TurnBlinkingType(delayRange.Any());
}

void InteractiveParticle::Settings(SettingList& list) {
    InteractiveBase::Settings(list);
    list("particleSystem", particleSystem);
}

void InteractiveParticle::Invoke() {
    if (particleSystem) particleSystem->Play();
}

// Started calls this as well, so a system that would play from the beginning is quiet until the
// first touch.
void InteractiveParticle::Rested() {
    if (particleSystem) particleSystem->Stop();
}

void InteractiveSound::Settings(SettingList& list) {
    InteractiveBase::Settings(list);
    list("sounds", sounds);
}

void InteractiveSound::Invoke() {
    if (!sounds.empty()) Sounds::Of(*this).Play(Random(sounds));
}

void InteractiveUnit::Settings(SettingList& list) {
    InteractiveBase::Settings(list);
    list("animator", animator)("idleFx", idleFx)("eyes", eyes)("boundsMinMaxX", boundsMinMaxX)("randomSpeed", randomSpeed);
    list("randomIdleTime", randomIdleTime)("randomBlinkTime", randomBlinkTime)("animationMultiplier", animationMultiplier);
    list("eyesScaleProbability", eyesScaleProbability);
    list.Operation("IdleFx", [this] {
        if (idleFx) idleFx->Play();
    });
}

void InteractiveUnit::Started() {
    home = object->position;
    living = Live(false);
    Blink();
}

void InteractiveUnit::Invoke() {
    // The old walk has to end first, or two coroutines would move the object at once; blinking
    // goes on meanwhile.
    living.Stop();
    living = Live(true);
}

Task<> InteractiveUnit::Live(bool jumpsFirst) {
    constexpr float gathering = 0.6f; // of its speed, each second
    if (jumpsFirst) {
        animator->SetTrigger("Jump");
        co_await Seconds(animator->ClipLength("Jump").value_or(0));
    }
    while (true) {
        // Away from home it goes home first, also when a jump broke off a walk. From home at x 0,
        // a draw of 0.7 leads to 0.7, and the next walk back to 0.
        const Vector goal = Distance(object->position, home) > 0.02f ? home : home + Vector{boundsMinMaxX.Any(), 0};
        const float speed = randomSpeed.Any();
        animator->SetTrigger("Walk");
        animator->SetFloat("Speed", animationMultiplier * speed);
        // The pace grows from a standstill with the time walked: at speed 2 it is 0.6 * 2 = 1.2
        // units a second after one second. The loop ends at exact equality, so MoveTowards must
        // land on the goal itself.
        for (float time = 0; object->position != goal; time += FrameTime()) {
            object->position = MoveTowards(object->position, goal, time * gathering * speed * FrameTime());
            co_await NextFrame();
        }
        animator->SetTrigger("Idle");
        co_await Seconds(randomIdleTime.Any());
    }
}

Task<> InteractiveUnit::Blink() {
    while (true) {
        co_await Seconds(randomBlinkTime.Any());
        animator->SetTrigger("Blink");
        if (!common::QuorvaneRandom::CalcProbability(eyesScaleProbability)) continue;
        // Flipping the sign mirrors each eye, and it stays so until a later blink flips it back.
        for (const Ref<Object>& one : eyes) one->scale.x *= -1;
    }
}

}
