// One firefly: it wanders and can be picked up. What a drop means is for the game to say, with one of the answers below.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Collider;
class Figure;
class ParticleSystem;
}

namespace shared {

class Draggable;

// Only a Neutral one can be picked up. Locked: on its way somewhere, or not yet let out.
enum class FlyState { Neutral, Locked, Drag, InSlot, ChangingColor, FailedConnection, Sing, FlyAway };

class Firefly : public engine::Component {
public:
    engine::Event<> grabbed, dropped;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;

    // Places are the world's.
    void Configure(const std::string& colorName, engine::Vector homePoint);
    const std::string& ColorName() const { return color; }
    FlyState State() const { return state; }
    bool TouchesScreenEdge() const;
    // So far it is to the next that can be picked up. A small finger takes hold a little beside it, up to half way there.
    void SetRoom(float toNext);

    // Each of these ends what it was doing.
    void Wander();
    void FlyHome();
    void ConnectToSlot(engine::Vector slot);
    void FailColorConnection();
    void ChangeColor(const std::string& colorName, engine::Vector at);
    // It follows the point, if there is one.
    void Dance(engine::Ref<engine::Object> point);
    void SingAndFlyAway();

private:
    void Begin(FlyState next);
    void SetState(FlyState next);
    void Show(const char* animation, const char* thenLoop);
    void WearColor();
    engine::Task<> FlyTo(engine::Vector place, std::function<void()> arrived);
    engine::Task<> FlyHomeAfter(float seconds);
    engine::Task<> LeaveAfterSong();
    void WanderStep();
    bool IsWayFree(engine::Vector way) const;
    bool IsInReach(engine::Vector place) const;

    engine::Ref<engine::Figure> figure;
    engine::Ref<engine::ParticleSystem> insertParticles; // may be none
    engine::Ref<engine::Collider> collider;
    engine::Ref<Draggable> draggable;
    float speed = 0.45f, flyAwaySpeed = 7;
    float lookAhead = 1;    // so far the way must be free
    float slotScale = 0.6f; // of its size, once it sits in a slot

    FlyState state = FlyState::Locked;
    std::string color;
    engine::Vector home, direction;
    engine::Ref<engine::Object> dancePoint;
};

}
