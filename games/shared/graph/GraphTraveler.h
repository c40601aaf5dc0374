// Moves the hero on its object along a player graph: he walks, turns round and jumps, each when his animation is ready for it.
#pragma once
#include "games/shared/graph/PlayerGraph.h"
#include "games/shared/hero/HeroController.h"

namespace shared::graph {

class GraphTraveler : public engine::Component {
public:
    enum class State { Idle, Walk, Turn, Jump };

    // A walk has ended here, or could not begin.
    engine::Event<const GraphPosition&> OnNodeReached;
    // He has come to a node that finishes the level, and stops there.
    engine::Event<> finished;
    engine::Event<const Transition&> tookOff;
    engine::Event<> landed;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;

    // Both end whatever he is doing.
    void ManualStart(const PlayerGraph& walked, Node& spawn, GraphDirection direction);
    void SetGraphPosition(const GraphPosition& place);
    // Before that graph goes: he stays where he is.
    void Leave(const PlayerGraph& walked);

    // A turn or a jump is finished first. Nothing happens if no way leads there.
    void MoveTo(const GraphPosition& place);
    // To the end of his edge.
    void StartMove(GraphDirection direction);
    void Turn(GraphDirection direction);
    void StopMove();
    bool IsPathToPositionExists(const GraphPosition& place, bool allowJumps = true) const;

    State GetState() const { return state; }
    const GraphPosition& Position() const { return position; }

    float DefaultSpeed = 0.6f;  // units a second
    engine::Vector offset;      // from the graph, in the world
    bool userControlled = true; // false: somebody else places him

private:
    engine::Task<> Travel();
    engine::Task<> TurnAround();
    engine::Task<> Walk();
    engine::Task<> Finish();
    engine::Task<> Jump(Transition transition);
    engine::Task<> Fly(Transition transition);
    void Order(PlayerGraph::Target place, std::optional<GraphDirection> direction, bool walks);
    void ChooseDirection();
    bool StepOntoNextEdge();
    bool Reach(Node& node);
    bool NeedTurnAround() const;
    void Resize(float factor);

    engine::Ref<HeroController> hero;
    const PlayerGraph* graph = nullptr;
    GraphPosition position;
    State state = State::Idle;
    float size = 1;

    PlayerGraph::Target target;
    std::optional<GraphDirection> wantDirection;
    bool wantsToWalk = false, newOrder = false;
    engine::Ref<Node> reached; // where he stands, if that has been told already
    engine::Task<> travelling;
};

}
