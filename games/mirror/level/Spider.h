// A spider lives on the dust. It runs to the farthest edge of its patch, throws dust when it is startled, and leaves on its
// thread when its patch is too small or gone.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Figure;
class LineRenderer;
}
namespace shared {
class Terrain;
}

namespace mirror {

class Spider : public engine::Component {
public:
    enum class State { Descending, Moving, Startled, Gone };

    engine::Event<> startled, threwDust;

    void Settings(engine::SettingList& list) override;

    // On its thread, to where it stands.
    engine::Task<> Descend();
    void Startup(shared::Terrain& on, float dustDiameter, float minLiveArea);
    // One step of its run. `ahead` is a spider in its way, if there is one.
    void Step(float seconds, const Spider* ahead);
    // Only one that runs minds it.
    void Startle();
    void ForceDie();

    State GetState() const { return state; }
    bool OnTheGlass() const { return state == State::Moving || state == State::Startled; }
    bool Within(engine::Vector point, float reach) const { return Distance(object->WorldPosition(), point) < radius + reach; }
    bool Meets(const Spider& other) const { return Within(other.object->WorldPosition(), other.radius); }
    bool SeesAhead(const Spider& other) const { return other.Within(object->WorldPosition() + heading * lookAhead, radius); }

private:
    // Says whether there is room enough to live.
    bool FaceFarthestEdge();
    void RunOnOrLeave();
    void TryDodge(const Spider& other);
    engine::Task<> ThrowDust();
    engine::Task<> Die();

    engine::Ref<engine::Figure> figure;
    engine::Ref<engine::LineRenderer> web;
    engine::Template<> dustFx, collisionFx;
    float radius = 0.5f, lookAhead = 1.4f, speed = 1.5f, webFireSpeed = 20;
    int segmentCount = 12; // of the rays with which it looks for edges
    float dodgeChanceAbsorberIncrement = 80, dodgeChanceAbsorberDecrement = 1;

    engine::Ref<shared::Terrain> dust;
    float clipDiameter = 0, minDistance = 0;
    State state = State::Descending;
    engine::Vector heading{0, -1};
    float dodgeChanceAbsorber = 0;
};

}
