// One cat: it flies in, asks for a bubble, eats or refuses what it is given, grows, and flies away when it is full.
#pragma once
#include "engine/touch/Touch.h"
#include "games/cats/level/Bubble.h"

namespace cats {

class MonsterDetector;
class MonsterView;

class Monster : public engine::Component, public engine::Touchable {
public:
    enum class State { StartingFlight, Idle, DeclareRequirement, OpenMouth, Eat, RefuseToEat, GrowFat, FlyAway };
    struct Context {
        int startWeight = 1, maxWeight = 1;
        int wrongCountForError = 0;
        float startDelay = 0;
    };

    engine::Event<> clicked, fed;
    // It has refused so many in a row that the child needs help.
    engine::Event<> mistaken;

    void Settings(engine::SettingList& list) override;
    void Update() override { WatchBubbles(); }
    bool Pressed(engine::Touch&) override;

    // Goes on when it has landed.
    engine::Task<> Arrive(Context given);
    // It chooses one, and asks for it.
    void BubblesSpawned(std::vector<engine::Ref<Bubble>> all);
    // Asks again, and shows in its cloud what it wants.
    void Hint();

    State GetState() const { return state; }
    bool HasSpoken() const { return hasSpoken; }
    bool Deactivated() const { return state == State::FlyAway; }
    engine::Ref<Bubble> BubbleToEat() const { return wanted; }
    MonsterView& View() const { return *view; }

private:
    void ChooseBubble();
    engine::Ref<Bubble> WatchBubbles();
    void Feed(const Bubble& bubble);
    engine::Task<> Eat(engine::Color color);
    engine::Task<> RefuseToEat();
    void DeclareRequirement();
    void Speak();
    engine::Task<> PlayVoice();
    void FlyAway();

    engine::Ref<MonsterView> view;
    engine::Ref<MonsterDetector> detector;

    Context context;
    State state = State::StartingFlight;
    std::vector<engine::Ref<Bubble>> bubbles;
    engine::Ref<Bubble> wanted;
    int weight = 0, wrongCount = 0;
    engine::Task<> voice;
    bool hasSpoken = false;
    bool wishIsKnown = false; // the child has heard it
};

}
