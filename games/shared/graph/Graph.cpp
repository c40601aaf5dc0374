/*
 * Joins nodes into a graph of walks and jumps, and answers where an object stands on it.
 * BuildGraph turns each node's transitions into edges, ground first, and adds a landing node where
 * a jump would end without ground. The graph holds the edges while nodes keep plain pointers to
 * them in AllLinks, so both are renewed together. A GraphPosition is an edge, the node it is seen
 * from and the share of the way travelled.
 */
#include "games/shared/graph/Graph.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared::graph {

void Transition::Settings(SettingList& list) {
    list("nextStage", nextStage)("heroAnimationKind", heroAnimationKind)("shadow", shadow)("addMoveSpeed", addMoveSpeed);
    list("noJumpParticles", noJumpParticles)("customJumpParticles", customJumpParticles);
    list("jumpHeight", jumpHeight)("jumpSpeed", jumpSpeed)("jumpParameter", jumpParameter)("jumpPathDecrease", jumpPathDecrease);
    list("instantJump", instantJump)("instantLand", instantLand)("alwaysAllowJump", alwaysAllowJump);
    list("LockJumpStartNode", LockJumpStartNode);
}

// Travel counts from the origin. Without an edge there is no b, and the place is the origin
// itself.
GraphPosition::GraphPosition(Edge* edge, Node& origin, float travel)
    : edge(edge), a(origin), b(edge ? &edge->GetOther(origin) : nullptr), travel(travel) {}

GraphPosition GraphPosition::GetInversed() const {
    // The same spot seen from the other end: 0.25 from one node is 0.75 from the other.
    return edge ? GraphPosition(edge, *b, 1 - travel) : *this;
}

GraphDirection GraphPosition::GetDirection() const {
    return a && b ? graph::GetDirection(a->Position(), b->Position()) : GraphDirection::Right;
}

Vector GraphPosition::GetRealPosition() const {
    // Travel may run past the ends; the point drawn stops at the node.
    return b ? Between(a->Position(), b->Position(), std::clamp(travel, 0.f, 1.f)) : a->Position();
}

bool GraphPosition::IsSame(const GraphPosition& other) const {
    // Places on different edges are never the same, even where both stand on the node that the
    // edges share.
    return edge == other.edge && std::abs(GetAlignedTravel(other) - other.travel) < Epsilon;
}

std::string GraphPosition::ToString() const {
    return Format("{0}->{1} {2}%", a ? a->object->name : "", b ? b->object->name : "", int(std::lround(travel * 100)));
}

void GraphObject::PlaceAt(const GraphPosition& place) {
    // The old edge must let go before position is overwritten, or it would keep listing an object
    // that has left. Placing it again on the same edge leaves one entry, now the last.
    if (position.edge) std::erase(position.edge->objects, Ref(*this));
    position = place;
    if (position.edge) position.edge->objects.push_back(*this);
}

Edge::Edge(Node& a, Node& b, const Transition& transition, bool twoSided)
    : transition(transition), left(a), right(b), twoSided(twoSided) {
    // The ends are sorted by side, not by origin, so a jump to the left has its start in right.
    // For a one-way edge, only the start node lists it in AllLinks.
    if (GetDirection(a.Position(), b.Position()) == GraphDirection::Left) std::swap(left, right);
}

float Edge::Length() const {
    return Distance(left->Position(), right->Position());
}

void Node::Settings(SettingList& list) {
    list("transitions", transitions)("direction", direction)("scale", scale)("isEnabled", isEnabled);
    list("stopAfterJump", stopAfterJump)("finish", finish)("lockAngle", lockAngle)("id", id);
}

void Node::LateUpdate() {
    if (lockAngle) object->SetWorldRotation(*lockAngle);
}

std::vector<Edge*> Node::Links(GraphDirection towards) const {
    // Works on a copy, so the node's own links stay whole.
    std::vector<Edge*> links = AllLinks;
    std::erase_if(links, [&](const Edge* one) { return GetDirection(Position(), one->GetOther(*this).Position()) != towards; });
    return links;
}

Edge* Node::GetFreeWalkEdge(std::optional<GraphDirection> towards) const {
    for (Edge* edge : towards ? Links(*towards) : AllLinks)
        if (edge->IsFreeMove()) return edge;
    return nullptr;
}

Edge* Node::GetEdge(const Node& to) const {
    for (Edge* edge : AllLinks) {
        const Node& other = edge->GetOther(*this);
        // A landing node stands in for its neighbour. If the jump from A to B ends at "B TEMP",
        // asking A for the edge to B gives that jump.
        const auto standsInForIt = [&](const Edge* next) { return next->temp && &next->GetOther(other) == &to; };
        if (&other == &to || std::ranges::any_of(other.AllLinks, standsInForIt)) return edge;
    }
    return nullptr;
}

const Transition* Node::GetTransition(const Node& stage, int depth) const {
    // Returns the first step of the way, not the last. A depth of -1 looks at direct neighbours
    // only, 0 allows one stage between, and the falling count ends the search even in a circle.
    for (const Transition& one : transitions)
        if (one.nextStage && (one.nextStage.Get() == &stage || (depth >= 0 && one.nextStage->GetTransition(stage, depth - 1))))
            return &one;
    return nullptr;
}

// All ground comes first, so that each jump finds where to land.
void Graph::BuildGraph(const Object& top) {
    // Edge pointers taken before this are dead from here on.
    edges.clear();
    // The loops run over a copy, because landing nodes are added to nodes meanwhile.
    const auto authored = nodes = top.FindAllBelow<Node>();
    for (const Ref<Node>& node : authored) {
        node->AllLinks.clear();
        node->defaultNextForJump = nullptr;
    }
    for (const bool ground : {true, false})
        for (const Ref<Node>& node : authored)
            for (Transition& one : node->transitions) {
                // Skips transitions that lead nowhere or to a node outside top, so nextStage can
                // be dereferenced below.
                if (!std::ranges::count(authored, one.nextStage)) continue;
                if (ground != (one.heroAnimationKind == HeroAnimationKind::FreeMove)) continue;
                if (ground) AddSimpleEdge(*node, *one.nextStage, one, true);
                else AddJumpEdge(*node, one);
            }
}

Edge& Graph::AddSimpleEdge(Node& from, Node& to, const Transition& transition, bool twoSided) {
    // Nodes keep this address, so the container must not move its edges as it grows.
    Edge& edge = edges.emplace_back(from, to, transition, twoSided);
    from.AllLinks.push_back(&edge);
    // The target of a one-way edge does not list it, so nobody finds a way back along it.
    if (twoSided) to.AllLinks.push_back(&edge);
    return edge;
}

void Graph::AddJumpEdge(Node& from, Transition& transition) {
    Node& to = *transition.nextStage;
    // Ground that leads on in the direction of the jump is preferred, then any. A later jump to
    // the same node may overwrite the choice.
    Edge* ground = to.GetFreeWalkEdge(GetDirection(from.Position(), to.Position()));
    if (!ground) ground = to.GetFreeWalkEdge();
    if (ground) to.defaultNextForJump = ground;
    else transition.nextStage = AddLandingNode(from, to, transition.shadow);
    // Comes last, so that the edge leads to the landing node if one was made.
    AddSimpleEdge(from, *transition.nextStage, transition, false);
}

// A position needs an edge, so a node without ground gets a neighbour, a hair's breadth away.
Node& Graph::AddLandingNode(const Node& from, Node& to, HeroShadowType shadow) {
    // A thousandth of the way back, but at least 0.001: for a jump from x = 0 to 5 it lands at
    // 4.995, and walks the rest in the same direction.
    const float back = (from.Position().x - to.Position().x) / 1000;
    Node& landing = to.object->Parent()->Add(to.object->name + " TEMP").Add<Node>();
    landing.object->SetWorldPosition(to.Position() + Vector{std::copysign(std::max(std::abs(back), 0.001f), back), 0});
    landing.scale = to.scale;
    landing.finish = to.finish;
    // The stop moves to the landing node, or the hero would be asked to stop twice; finish holds
    // for both.
    landing.stopAfterJump = std::exchange(to.stopAfterJump, false);
    landing.defaultNextForJump = &AddSimpleEdge(landing, to, {.shadow = shadow}, true);
    landing.defaultNextForJump->temp = true;
    nodes.push_back(landing);
    return landing;
}

Ref<Node> Graph::GetNode(int id) const {
    // Passes over nodes that are gone. With a repeated id the first one wins.
    const auto found = std::ranges::find_if(nodes, [&](const Ref<Node>& node) { return node && node->id == id; });
    return found == nodes.end() ? nullptr : *found;
}

GraphPosition Graph::GetPosition(int aId, int bId, float travel) const {
    // Both ids must exist, as the nodes are dereferenced at once. If no edge joins them, the place
    // is node aId itself.
    return {GetNode(aId)->GetEdge(*GetNode(bId)), *GetNode(aId), travel};
}

}
