/*
 * Carries a reward key from its appearance to the hero's reaction. KeyCollectorInstance spawns and
 * moves the key; CollectKey starts DestroyKey, which plays the click and then lets SendSpark
 * launch a Bullet. The bullet chases the hero's target point, and its result decides whether the
 * hero responds. SpawnKey has to succeed first, as the other calls rest on the key it leaves.
 */
#include "games/shared/lessons/KeyCollector.h"
#include "engine/animator/Animator.h"
#include "engine/base/Approach.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Settings.h"
#include "games/shared/hero/HeroController.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "kit/minigame/IProgressProvider.h"

using namespace engine;

namespace shared {

static constexpr float lingering = 3; // seconds from the spark to the key's end

void Bullet::Settings(SettingList& list) {
    list("container", container)("fx", fx)("sound", sound)("destroyDelay", destroyDelay);
    list("speed", speed)("frequency", frequency)("amplitude", amplitude);
}

// The target must exist at the call, since the whole distance is measured before the first check.
// Later it may vanish: the loop looks at it anew after each frame.
Task<bool> Bullet::Fly(Ref<Object> target) {
    Sounds::Of(*this).Play(sound);
    const float whole = Distance(object->WorldPosition(), target->WorldPosition());
    for (float time = 0; target; co_await NextFrame()) {
        time += FrameTime();
        // The pace is speed times the square of the time: with speed 30 it is 7.5 units a second
        // after half a second and 30 after a whole one.
        object->SetWorldPosition(
            MoveTowards(object->WorldPosition(), target->WorldPosition(), time * time * speed * FrameTime()));
        const float left = Distance(object->WorldPosition(), target->WorldPosition());
        // The sine is 0 at the start, where `left` equals `whole`, and the factor `left` shrinks
        // the wobble towards the end. With amplitude 0.2 and 5 units to go it is at most 1 unit.
        container->position.y = amplitude * left * std::sin(left * frequency * (whole - left));
        if (left <= 0.01f) break;
    }
    fx->Stop();
    // The caller goes on at once, while the object stays for `destroyDelay` so that the stopped
    // effect can fade.
    CallAfter(*this, destroyDelay, [this] { object->Destroy(); });
    co_return bool(target);
}

void MiniGameKey::Settings(SettingList& list) {
    list("CoinSprite", CoinSprite)("bullet", bullet)("animator", animator)("hideShowFx", hideShowFx);
    list("MoveAnimationType", MoveAnimationType)("MoveAnimationTime", MoveAnimationTime);
}

void MiniGameKey::Init(const std::string& sortingLayerName, int sortingOrder) {
    Group& group = object->GetOrAdd<Group>();
    group.sortingLayer = SortingLayer::Named(GetScope(), sortingLayerName);
    group.order = sortingOrder;
    animator->SetTrigger("Show");
    hideShowFx->Play();
}

void MiniGameKey::Interact() {
    // Listeners hear of the tap before the key is locked.
    InteractableObject::Interact();
    SetLocked(true);
    Sounds::Of(*this).Play("fx_key_tap");
    hideShowFx->Play();
}

Task<> MiniGameKey::DestroyKey() {
    // A second call ends here, so sound, spark and destruction happen once.
    if (std::exchange(collected, true)) co_return;
    SetLocked(true);
    Sounds::Of(*this).Play("fx_key_claimed");
    hideShowFx->Play();
    animator->SetTrigger("Click");
    co_await Seconds(animator->ClipLength("Click").value_or(0));
    // Not awaited: the key hides while its spark is still flying.
    SendSpark();
    animator->SetTrigger("Hide");
    co_await Seconds(lingering);
    object->Destroy();
}

Task<> MiniGameKey::SendSpark() {
    const Ref<HeroController> hero = GetScope().Kept().Parent()->FindBelow<HeroController>();
    if (!hero) co_return;
    Bullet& spark = GetScope().Kept().Add(bullet, object->WorldPosition());
    // The hero is checked again, as it may have gone during the flight.
    if (co_await spark.Fly(hero->GetBulletTarget()) && hero) hero->OnHeroTap();
}

void KeyCollectorInstance::Data::Settings(SettingList& list) {
    list("KeyPrefab", KeyPrefab)("KeyClaimedClipsName", KeyClaimedClipsName);
}

bool KeyCollectorInstance::IsGemAvailable(const kit::IProgressProvider& provider) {
    return provider.Type() == kit::ProviderType::TutorialDay || provider.HasAccount();
}

void KeyCollectorInstance::SpawnKey(Object& parent, const std::string& sortingLayerName, int sortingOrder) {
    // Without a record the data is empty, its prefab too, and the next line logs that and leaves.
    data = LoadRecord<Data>(parent.GetScope(), "KeyCollector/Data/KeyCollectorData").value_or(Data{});
    if (!data.KeyPrefab) return LogError("Can't load KeyCollector data.");
    key = parent.Add(data.KeyPrefab);
    key->Init(sortingLayerName, sortingOrder);
    // Held apart from the key, so that it outlasts the key's object.
    KeySprite = key->CoinSprite;
}

void KeyCollectorInstance::MoveKey(const Object& target) {
    // Ends an earlier move first, or two tweens would pull at the same key.
    move.Stop();
    if (key) move = key->object->MoveInWorldTo(target.WorldPosition(), key->MoveAnimationTime, key->MoveAnimationType);
}

void KeyCollectorInstance::MoveKeyImmediately(const Object& target) {
    move.Stop();
    if (key) key->object->SetWorldPosition(target.WorldPosition());
}

void KeyCollectorInstance::CollectKey() {
    if (!key) return;
    move.Stop();
    key->DestroyKey();
    if (!data.KeyClaimedClipsName.empty()) Voice::Of(*key).Say(Random(data.KeyClaimedClipsName), Busy::Queue);
}

}
