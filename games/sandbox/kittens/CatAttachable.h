// What a kitten makes of things: it looks at what comes near, eats food, plays with toys and wears hats.
#pragma once
#include "games/sandbox/kittens/Kitty.h"

namespace engine {
class ParticleSystem;
}

namespace sandbox {

// On food.
class Eatable : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Bite();

    engine::Color crumbs;

private:
    std::vector<engine::Ref<engine::Object>> masks; // each hides a bite
    std::size_t bites = 0;
};

class CatAttachable : public engine::Component {
public:
    static constexpr float reach = 1.5f;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;

    // A thing was let go within reach. Food that it cannot eat now is pushed away.
    void Offer(Draggable& thing);

private:
    engine::Ref<Draggable> NearestThing() const;
    void LookAt(const Draggable& thing);
    void Receive(Draggable& thing);
    void Take(Draggable& thing, engine::Object& holder);
    engine::Task<> Eat(engine::Ref<Draggable> food);
    engine::Task<> ThrowTrash();
    engine::Task<> PlayWithToy(engine::Ref<Draggable> toy);
    void PutOnHat(Draggable& newHat);

    engine::Ref<engine::Object> hatParent, mouth, paws;
    engine::Vector toyReleasePosition; // from its paws
    engine::Ref<engine::ParticleSystem> crumbs;
    Spawner trash;

    engine::Ref<Kitty> kitty;
    engine::Ref<CatAnim> anim;
    engine::Ref<Draggable> hovering, hat;
    double busyUntil = 0, mindsTrashFrom = 0;
};

}
