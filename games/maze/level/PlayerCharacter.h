// The swimmer. It follows the child's finger, rides currents, and carries the stars and one key.
#pragma once
#include "games/maze/level/Finds.h"
#include "games/maze/rules/Config.h"

namespace engine {
class ParticleSystem;
}

namespace maze {

class ClickHandler;
class FlowPart;
class ObjectGenerator;

class PlayerCharacter : public engine::Component {
public:
    // It meets nothing in the last two, so the first verdict counts.
    enum class State { Idle, ManualControl, MoveInFlow, Win, CollisionWithMaelstrom };

    void Settings(engine::SettingList& list) override;
    void LateUpdate() override;

    // Idle, and with empty hands.
    void Startup(const PlayerCharacterCfg& speeds, engine::Vector at, engine::Vector facing);
    void StartMove() { state = State::ManualControl; }
    void Idle();

    // For what it meets.
    void StarLevelUp();
    void Carry(std::optional<Key> newKey);
    void MoveInFlow(FlowPart& touched);
    void Win(engine::Vector fish);
    void CollisionWithMaelstrom(engine::Vector eye);

    State GetState() const { return state; }
    bool Swimming() const { return state == State::ManualControl || state == State::MoveInFlow; }
    int StarsCount() const { return starLevel; }
    const std::optional<Key>& CarriedKey() const { return key; }
    // After a verdict: until the whirlpool has swallowed it.
    engine::Task<> Swallowed() const { return swallowed; }

private:
    void FollowFinger(float step);
    void Ride(float step);
    void SwimTowards(engine::Vector target, float step);
    void Face(engine::Vector point);
    void Keep(const std::string& animation);
    void Halt(State next);
    void SetStrokes(bool on);
    void Dress();

    engine::Ref<engine::Figure> view;
    engine::Ref<engine::ParticleSystem> wake; // bubbles, while it moves
    engine::Ref<ClickHandler> clickHandler;
    engine::Ref<ObjectGenerator> maze;

    PlayerCharacterCfg cfg;
    State state = State::Idle;
    int starLevel = 0;
    std::optional<Key> key;
    engine::Ref<FlowPart> current;
    engine::Vector rideGoal; // first the part that was touched, then the exit
    engine::Task<> swallowed;
};

}
