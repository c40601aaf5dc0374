// The hero's view of a level's graph: the shortest ways, the switches at its forks, a step along it, and what lies near a point.
#pragma once
#include "games/shared/graph/Graph.h"

namespace shared::graph {

class PlayerGraph {
public:
    using Target = std::optional<GraphPosition>;
    // Asked at the end of each edge that a step passes; true stops the step, at the position as it is left.
    using OnNodeReached = std::function<bool(Node& node, GraphPosition& position)>;
    struct Step {
        GraphPosition position;
        bool stopped = false;     // before the whole distance
        bool specialEdge = false; // at the start of one that is no ground
    };

    // Fixes all distances. Throws for fewer than two nodes.
    void BuildGraph(Graph& graph);
    float GetGraphWidth() const { return right->Position().x - left->Position().x; }
    // At the node, looking that way. Throws if it has no ground.
    GraphPosition GetStartPosition(Node& spawn, GraphDirection direction) const;

    // Infinite, or none, where no way leads.
    float GetNearestPathDistance(const Node& from, const Node& to) const;
    Edge* GetNearestEdge(const Node& from, const Node& to) const;
    float GetDistanceFromNodeToGraphPosition(const Node& from, const GraphPosition& to) const;
    float GetDistanceToTargetGoingForward(const GraphPosition& from, const GraphPosition& to) const;
    float GetDistance(const GraphPosition& from, const GraphPosition& to) const;
    // With both looking from the first to the second.
    float GetMeleeDistance(GraphPosition from, GraphPosition to) const;
    // The edge to take from this node.
    Edge* GetNextNode(const Target& target, const Node& current) const;

    // Where several edges go to one side, a switch says which is taken: at first, the first.
    Edge* GetNextEdge(const Node& node, GraphDirection direction) const;
    void RotateSwitch(const Node& node, GraphDirection direction);
    // Towards the first of these that it can; otherwise the way that leads highest.
    void ChooseDefaultDirection(const Node& node, GraphDirection direction, const std::vector<engine::Ref<Node>>& preferred);

    // Walks so far towards the target; without one, to the end of the edge. Graph objects are asked only with a traveler.
    Step GetShiftedPosition(GraphPosition from, float distance, const Target& target, GraphTraveler* traveler = nullptr,
                            const OnNodeReached& onNode = {}) const;

    // Both throw if they find nothing.
    GraphPosition GetNearestPosition(engine::Vector point, GraphDirection direction) const;
    GraphPosition GetNearestPositionByX(float x) const;
    // For a finger, whose ray meets the world in this point: each piece of ground within reach, the nearest first.
    std::vector<std::pair<GraphPosition, float>> GetNearestPositionsToRay(engine::Vector point, float maxDistance) const;

private:
    void FindShortestWays();

    Graph* graph = nullptr;
    engine::Ref<Node> left, right;
    std::map<std::pair<const Node*, const Node*>, float> distances;
    std::map<std::pair<const Node*, GraphDirection>, Edge*> switches;
};

}
