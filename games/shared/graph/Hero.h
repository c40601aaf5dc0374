// The mascot who walks a level's graph, `{ "template": "hero/GraphHero" }`, and the level that he walks.
#pragma once
#include "games/shared/graph/GraphTraveler.h"

namespace engine {
class Components;
class ParticleSystem;
}

namespace shared::graph {

// Beside a HeroController, which has his gestures and his shadow, and a GraphTraveler. A new one removes the last.
class Hero : public engine::Component {
public:
    // At the end of a straight move.
    engine::Event<> OnReachTarget;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Started() override { Controller().Highlight(); }
    void Update() override;

    HeroController& Controller() const { return object->Get<HeroController>(); }
    GraphTraveler& Traveler() const { return object->Get<GraphTraveler>(); }

    // A place on a jump stands for the ground at its end.
    void StartMoveToGraphPosition(GraphPosition target);
    // Straight, off the graph, which then no longer places him. A speed of 0 stops him.
    void StartMove(const engine::Object& target, float speed = 1);
    void StopMove();

    void Kick() { Controller().Gesture("kick"); }
    void GetGrabbed();
    void GetDropped();
    // Not on his way. A tap or a walk wakes him too.
    void Sleep();
    bool Sleeping() const;
    void WakeUp();
    // He sniffs when he has stood for five to ten seconds.
    void ResetIdleTimer();

    bool locked = false; // no sniffing

private:
    void OnFigureEvent(const std::string& event);
    void OnTakeOff(const Transition& jump);
    void Puff(const engine::Template<>& effect, engine::Vector local = {});

    engine::Template<> jumpingParticles, landingParticles, KickParticles;
    std::vector<engine::Ref<engine::ParticleSystem>> footstepEmitters;
    float idleTimer = 0;
    bool isGrabbed = false;
    engine::Tween straightMove;
};

// Builds the graph of its scene, and puts the scene's hero on the start node.
class LevelGraph : public engine::Component {
public:
    engine::Event<> OnLevelFinish;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Started() override { PositionGravikOnStartNode(goToNextNode); }
    void Destroyed() override;

    void PositionGravikOnStartNode(bool andGoOn);
    void MovePlayerToNode(const GraphPosition& position) { hero->StartMoveToGraphPosition(position); }
    void MovePlayerToNode(Node& node) { MovePlayerToNode(node.GetAnyGraphPosition()); }
    void GoToFinishNode() { MovePlayerToNode(*finishNode); }
    void GoToPostFinishNode();

    engine::Ref<Node> startNode, finishNode;
    Graph graph;
    PlayerGraph playerGraph;

private:
    engine::Ref<Hero> hero;
    bool goToNextNode = false;
};

// For a game that walks a graph.
void AddGraphComponents(engine::Components& components);

}
