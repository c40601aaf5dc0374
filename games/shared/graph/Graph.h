// The ground of a level as nodes in its scene, and the edges that are built from their transitions.
// Scene files reach this folder with "uses": "shared::graph". Left and right compare the world's x.
#pragma once
#include "games/shared/hero/HeroShadow.h"
#include <list>

namespace shared::graph {

class GraphTraveler;
class Node;
struct Edge;

NAMED_ENUM(GraphDirection, Left, Right);
// FreeMove is ground, and goes both ways; all others go one way. Jump and Drop are flown, Finish is a dance, the rest are walked.
NAMED_ENUM(HeroAnimationKind, None, Jump, Kick, FreeMove, Drop, Sniff, Finish);
enum class WalkResult { None, Blocked, Destroyed };

inline constexpr float Epsilon = 0.0001f;

inline GraphDirection GetDirection(engine::Vector from, engine::Vector to) {
    return from.x < to.x ? GraphDirection::Right : GraphDirection::Left;
}
inline GraphDirection GetInversed(GraphDirection direction) {
    return direction == GraphDirection::Left ? GraphDirection::Right : GraphDirection::Left;
}

struct Transition {
    void Settings(engine::SettingList& list);
    bool IsFlown() const { return heroAnimationKind == HeroAnimationKind::Jump || heroAnimationKind == HeroAnimationKind::Drop; }

    engine::Ref<Node> nextStage;
    HeroAnimationKind heroAnimationKind = HeroAnimationKind::FreeMove;
    HeroShadowType shadow = HeroShadowType::Simple;
    float addMoveSpeed = 0; // a share of his usual speed

    bool noJumpParticles = false;
    engine::Template<> customJumpParticles;
    float jumpHeight = 3;                          // four times that of a plain arc
    float jumpSpeed = 6;                           // units a second, along the straight way
    float jumpParameter = 0, jumpPathDecrease = 0; // skew the arc; -5 and 0 give a parabola
    bool instantJump = false, instantLand = false; // without crouching; without resting
    bool alwaysAllowJump = false;                  // also for a search that wants no jumps
    bool LockJumpStartNode = false;                // the whole flight moves with its target
};

// A place on an edge, looking from `a` to `b`.
struct GraphPosition {
    GraphPosition() = default;
    GraphPosition(Edge* edge, Node& origin, float travel);

    GraphPosition GetInversed() const;
    GraphPosition LookTo(GraphDirection direction) const { return GetDirection() == direction ? *this : GetInversed(); }
    GraphDirection GetDirection() const;
    engine::Vector GetRealPosition() const;
    // Measured from the other's `a`.
    float GetAlignedTravel(const GraphPosition& other) const { return a == other.a ? travel : 1 - travel; }
    // The same place on the same edge, whichever way it looks.
    bool IsSame(const GraphPosition& other) const;
    // The end at which it stands; none between them.
    engine::Ref<Node> GetBaseNode() const { return travel < Epsilon ? a : travel > 1 - Epsilon ? b : nullptr; }
    std::string ToString() const;

    Edge* edge = nullptr; // good until the graph is built again
    engine::Ref<Node> a, b;
    float travel = 0; // 0 at a, 1 at b
};

// Stands on an edge, and has a say when the hero comes by.
class GraphObject : public engine::Component {
public:
    virtual WalkResult OnWalked(GraphTraveler& traveler) = 0;
    // Takes it off its last edge.
    void PlaceAt(const GraphPosition& place);
    const GraphPosition& Position() const { return position; }

private:
    GraphPosition position;
};

struct Edge {
    Edge(Node& a, Node& b, const Transition& transition, bool twoSided);

    float Length() const;
    Node& GetOther(const Node& node) const { return &node == left.Get() ? *right : *left; }
    bool IsFreeMove() const { return transition.heroAnimationKind == HeroAnimationKind::FreeMove; }

    Transition transition;
    engine::Ref<Node> left, right;
    bool twoSided;
    bool temp = false; // the tiny one that gives a jump's target some ground
    std::vector<engine::Ref<GraphObject>> objects;
};

class Node : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void LateUpdate() override;

    engine::Vector Position() const { return object->WorldPosition(); }
    // The ways out towards one side.
    std::vector<Edge*> Links(GraphDirection towards) const;
    // Each gives none if there is none.
    Edge* GetFreeWalkEdge(std::optional<GraphDirection> towards = {}) const;
    Edge* GetEdge(const Node& to) const;
    // The first that leads to the stage in `depth` + 2 steps at most.
    const Transition* GetTransition(const Node& stage, int depth) const;
    engine::Ref<Node> GetNextDefaultStage() const { return transitions.empty() ? nullptr : transitions.front().nextStage; }
    GraphPosition GetAnyGraphPosition() { return {AllLinks.empty() ? nullptr : AllLinks.front(), *this, 0}; }

    std::vector<Transition> transitions;
    GraphDirection direction = GraphDirection::Right; // where he looks if he starts here
    float scale = 1;                                  // the hero's, here
    bool isEnabled = true;                            // otherwise he does not set off towards it
    bool stopAfterJump = false, finish = false, visited = false;
    std::optional<float> lockAngle; // in the world, whatever its parent does
    std::optional<int> id;          // for Graph::GetPosition

    std::vector<Edge*> AllLinks;
    Edge* defaultNextForJump = nullptr; // where he stands after landing here
};

class Graph {
public:
    // From the active nodes at and below this object.
    void BuildGraph(const engine::Object& top);
    engine::Ref<Node> GetNode(int id) const;
    GraphPosition GetPosition(int aId, int bId, float travel) const;

    std::vector<engine::Ref<Node>> nodes;
    std::list<Edge> edges;

private:
    Edge& AddSimpleEdge(Node& from, Node& to, const Transition& transition, bool twoSided);
    void AddJumpEdge(Node& from, Transition& transition);
    Node& AddLandingNode(const Node& from, Node& to, HeroShadowType shadow);
};

}
