/*
 * Picks one group of background effects at random and sets it going. Particle effects pass each
 * command on to the systems below them; a sequencer runs an endless loop that starts some of the
 * SequencerObjects not in flight and then waits. Whether one is free depends on its flight tween
 * alone, so nothing has to be handed back after a flight.
 */
#include "games/shared/scenery/InteractiveEffects.h"
#include "engine/animator/Animator.h"
#include "engine/base/Random.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared {

static constexpr float usualFlySpeed = 10;

void InteractiveEffectController::Settings(SettingList& list) {
    list("infos", infos);
}

void InteractiveEffectController::Started() {
    if (infos.empty()) return;
    for (const InteractiveEffectInfo& info : infos)
        for (const auto& effect : info) effect->object->SetActive(false);
    const InteractiveEffectInfo& picked = Random(infos);
    // This comes after all groups were switched off, so an effect that is in the picked group and
    // in another one stays on.
    for (const auto& effect : picked) effect->object->SetActive(true);
    for (const auto& effect : picked) effect->Play();
}

void InteractiveEffectParticleSystem::Started() {
    // Play may have come before Started; the flag then keeps the systems running.
    if (!playing) StopAndClear();
}

void InteractiveEffectParticleSystem::Play() {
    playing = true;
    Tell(&ParticleSystem::Play);
}

void InteractiveEffectParticleSystem::Stop() {
    playing = false;
    Tell(&ParticleSystem::Stop);
}

void InteractiveEffectParticleSystem::StopAndClear() {
    Stop();
    Tell(&ParticleSystem::Clear);
}

void InteractiveEffectParticleSystem::Tell(void (ParticleSystem::*what)()) {
    for (const Ref<ParticleSystem>& system : object->FindAllBelow<ParticleSystem>()) (*system.*what)();
}

void SequencerObject::Settings(SettingList& list) {
    list("scale", scale);
}

void SequencerObject::Init(const Curve& curve, float height, float endX, float startX, float speed) {
    object->scale = initialScale * scale.Any();
    // Copies the curve and the numbers, since the tween still calls it after Init has returned.
    const auto place = [=, this](float share) { object->position = {Between(startX, endX, share), height * curve.At(share)}; };
    place(0);
    flight.Stop();
    // At speed 10 the flight takes 10 seconds, at 8 it takes 12.5, whatever the distance.
    flight = AnimateShare(*this, 100 / speed, Ease::Linear, place);
    InitAnimation(speed);
}

void SequencerObject::InitAnimation(float speed) {
    if (const Ref<Figure> figure = object->FindBelow<Figure>()) {
        figure->speed = speed / usualFlySpeed;
        // A random start keeps the birds from beating in step.
        figure->Advance(Random(0, 1));
    }
    if (const Ref<Animator> animator = object->FindBelow<Animator>()) {
        if (!animator->State().empty()) animator->Play(animator->State(), Random(0, 1));
        animator->SetFloat("FlySpeed", speed);
    }
}

void InteractiveEffectSequencer::Settings(SettingList& list) {
    list("curves", curves)("startX", startX)("endX", endX)("height", height)("delay", delay)("speed", speed);
    list("maxSpawnObjects", maxSpawnObjects);
}

void InteractiveEffectSequencer::Play() {
    // A second Play while the loop runs starts no second loop.
    if (spawning.Done()) spawning = StartRoutine(KeepSpawning());
}

Task<> InteractiveEffectSequencer::KeepSpawning() {
    while (true) {
        Spawn();
        co_await Seconds(delay.Any());
    }
}

std::vector<Ref<SequencerObject>> InteractiveEffectSequencer::Free() const {
    auto free = object->FindAllBelow<SequencerObject>();
    std::erase_if(free, [](const auto& one) { return one->InAction(); });
    return free;
}

void InteractiveEffectSequencer::Spawn() {
    static const Curve level{{{.value = 1}}};
    const auto free = Free();
    if (free.empty()) return;
    // The upper limit itself is not drawn. Five free and a maximum of 3 give 1 or 2; one free
    // gives the limit 2 and so 1, which keeps free[i] in range.
    const int count = RandomInteger(1, std::max(std::min(int(free.size()), maxSpawnObjects), 2));
    for (int i = 0; i < count; ++i)
        free[i]->Init(curves.empty() ? level : Random(curves), height.Any(), endX + boundOffset, startX + boundOffset,
                      speed.Any());
}

}
