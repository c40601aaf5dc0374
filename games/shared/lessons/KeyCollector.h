// The key that rewards a finished session: it waits in the level, moves on with the child, and sends a spark to the hero.
#pragma once
#include "engine/drawing/Sprite.h"
#include "games/shared/lessons/InputElements.h"

namespace engine {
class Animator;
class ParticleSystem;
}
namespace kit {
class IProgressProvider;
}

namespace shared {

// The spark: ever faster, with a wobble that dies down as it closes in.
class Bullet : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    // Goes on when it arrives; false if the target went away.
    engine::Task<bool> Fly(engine::Ref<engine::Object> target);

private:
    engine::Ref<engine::Object> container;
    engine::Ref<engine::ParticleSystem> fx;
    float speed = 30, frequency = 0.4f, amplitude = 0.2f, destroyDelay = 1;
    std::string sound;
};

class MiniGameKey : public InteractableObject {
public:
    void Settings(engine::SettingList& list) override;
    void Init(const std::string& sortingLayerName, int sortingOrder);
    // It answers one tap only.
    void Interact() override;
    engine::Task<> DestroyKey();

    engine::Sprite CoinSprite;
    engine::Ease MoveAnimationType = engine::Ease::InOutSine;
    float MoveAnimationTime = 1.5f;

private:
    engine::Task<> SendSpark();

    engine::Template<Bullet> bullet;
    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::ParticleSystem> hideShowFx;
    bool collected = false;
};

// A member of a game's manager. Without a spawned key all of it does nothing.
class KeyCollectorInstance {
public:
    // For a child with an account, and on the tutorial day.
    static bool IsGemAvailable(const kit::IProgressProvider& provider);

    // About 1.5 units high, at the parent's place.
    void SpawnKey(engine::Object& parent, const std::string& sortingLayerName = "Foreground", int sortingOrder = 0);
    void MoveKey(const engine::Object& target);
    void MoveKeyImmediately(const engine::Object& target);
    // The spark reaches the hero about two seconds later.
    void CollectKey();

    engine::Sprite KeySprite; // for the win screen

private:
    struct Data {
        void Settings(engine::SettingList& list);

        engine::Template<MiniGameKey> KeyPrefab;
        std::vector<std::string> KeyClaimedClipsName;
    };

    Data data;
    engine::Ref<MiniGameKey> key;
    engine::Tween move;
};

}
