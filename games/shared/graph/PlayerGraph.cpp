/*
 * Finds ways over a level's graph and moves a position along them. BuildGraph has to come first:
 * it keeps the graph, its outermost nodes and a table of the shortest distances between nodes, on
 * which the other distances rest. A place within an edge is reached through one of the edge's
 * ends, so its distance is the table's plus a share of the edge. GetShiftedPosition asks
 * GetNextNode at each node it passes, which goes by the target and not by the switches.
 */
#include "games/shared/graph/PlayerGraph.h"
#include "engine/base/Strings.h"
#include "games/shared/graph/MathUtils.h"

using namespace engine;

namespace shared::graph {

using MathUtils::IsBetween;

// Stays infinite in any sum of lengths and is never less than itself, so ways that lead nowhere
// need no check of their own.
static constexpr float never = std::numeric_limits<float>::infinity();

// Keeps a pointer to the graph, which must therefore outlive its use here. A second call forgets
// the switches as well as the distances, since both are keyed by node addresses.
void PlayerGraph::BuildGraph(Graph& built) {
    graph = &built;
    distances.clear();
    switches.clear();
    if (graph->nodes.size() < 2)
        throw std::runtime_error(Format("Graph (type Waypoint) has only {0} nodes", graph->nodes.size()));
    left = right = graph->nodes.front();
    for (const Ref<Node>& node : graph->nodes) {
        if (node->Position().x <= left->Position().x) left = node;
        if (node->Position().x >= right->Position().x) right = node;
    }
    FindShortestWays();
}

// Cubic, for the few dozen nodes of a level.
void PlayerGraph::FindShortestWays() {
    // Writes only what is shorter, so a pair without a way gets no entry, and of two edges between
    // the same nodes the shorter counts.
    const auto offer = [this](const Node& from, const Node& to, float length) {
        if (length < GetNearestPathDistance(from, to)) distances[{&from, &to}] = length;
    };
    for (const Ref<Node>& node : graph->nodes) {
        offer(*node, *node, 0);
        // An edge counts only from a node that lists it, so a way may lead there and not back.
        for (const Edge* edge : node->AllLinks) offer(*node, edge->GetOther(*node), edge->Length());
    }
    // The node in between must be the outer loop, or longer chains would be missed. With A to B 2
    // and B to C 3, the round for B enters 5 for A to C.
    for (const Ref<Node>& via : graph->nodes)
        for (const Ref<Node>& from : graph->nodes) {
            const float toVia = GetNearestPathDistance(*from, *via);
            for (const Ref<Node>& to : graph->nodes) offer(*from, *to, toVia + GetNearestPathDistance(*via, *to));
        }
}

GraphPosition PlayerGraph::GetStartPosition(Node& spawn, GraphDirection direction) const {
    if (Edge* ahead = spawn.GetFreeWalkEdge(direction)) {
        Edge* chosen = GetNextEdge(spawn, direction);
        // The switch may be set to an edge that can't be walked freely; then the free one on the
        // same side is taken.
        return {chosen->IsFreeMove() ? chosen : ahead, spawn, 0};
    }
    // With no ground on the wanted side he stands at the far end of an edge that leads to the
    // node: a travel of 1 from its other end is the node itself.
    if (Edge* behind = spawn.GetFreeWalkEdge()) return {behind, behind->GetOther(spawn), 1};
    throw std::runtime_error("Start node can't be jump node");
}

float PlayerGraph::GetNearestPathDistance(const Node& from, const Node& to) const {
    const auto found = distances.find({&from, &to});
    return found == distances.end() ? never : found->second;
}

// The first of the node's edges with the least cost; none if all are endless.
static Edge* Cheapest(const std::vector<Edge*>& edges, const std::function<float(const Edge&)>& cost) {
    const auto best = std::ranges::min_element(edges, {}, [&](const Edge* edge) { return cost(*edge); });
    return best == edges.end() || cost(**best) == never ? nullptr : *best;
}

Edge* PlayerGraph::GetNearestEdge(const Node& from, const Node& to) const {
    if (&from == &to) return nullptr;
    return Cheapest(from.AllLinks,
                    [&](const Edge& edge) { return edge.Length() + GetNearestPathDistance(edge.GetOther(from), to); });
}

// Tries the place's edge from both ends and takes the shorter way. On an edge of length 4 with the
// place at 0.25, that is the distance to `a` plus 1, or to `b` plus 3. An end that doesn't list
// the edge is no way in, unless `from` is that end.
float PlayerGraph::GetDistanceFromNodeToGraphPosition(const Node& from, const GraphPosition& to) const {
    if (!to.edge) return never;
    const auto through = [&](const GraphPosition& end) {
        const bool leadsOut = &from == end.a.Get() || std::ranges::count(end.a->AllLinks, end.edge);
        return leadsOut ? GetNearestPathDistance(from, *end.a) + end.edge->Length() * end.travel : never;
    };
    return std::min(through(to), through(to.GetInversed()));
}

float PlayerGraph::GetDistanceToTargetGoingForward(const GraphPosition& from, const GraphPosition& to) const {
    return GetDistanceFromNodeToGraphPosition(*from.b, to) + from.edge->Length() * (1 - from.travel);
}

float PlayerGraph::GetDistance(const GraphPosition& from, const GraphPosition& to) const {
    // By way of a node this would come out too long: from 0.5 to 0.7 on an edge of length 10 would
    // be 5 + 3 = 8 instead of 2.
    if (from.edge == to.edge) return Distance(from.GetRealPosition(), to.GetRealPosition());
    return std::min(GetDistanceToTargetGoingForward(from, to), GetDistanceToTargetGoingForward(from.GetInversed(), to));
}

// Once both are turned the same way, the path leaves by the first one's `b` and enters by the
// second one's `a`. From 0.75 to 0.5 on neighbouring edges of length 4 it is 1 + 0 + 2 = 3.
float PlayerGraph::GetMeleeDistance(GraphPosition from, GraphPosition to) const {
    if (from.edge == to.edge) return GetDistance(from, to);
    const GraphDirection way = GetDirection(from.GetRealPosition(), to.GetRealPosition());
    from = from.LookTo(way);
    to = to.LookTo(way);
    return (1 - from.travel) * from.edge->Length() + GetNearestPathDistance(*from.b, *to.a) + to.travel * to.edge->Length();
}

Edge* PlayerGraph::GetNextNode(const Target& target, const Node& current) const {
    // Without a target there is no next edge, which ends a step at the node.
    if (!target) return nullptr;
    if (std::ranges::count(current.AllLinks, target->edge)) return target->edge;
    return Cheapest(current.AllLinks,
                    [&](const Edge& edge) { return GetDistanceFromNodeToGraphPosition(edge.GetOther(current), *target); });
}

Edge* PlayerGraph::GetNextEdge(const Node& node, GraphDirection direction) const {
    if (const auto set = switches.find({&node, direction}); set != switches.end()) return set->second;
    const std::vector<Edge*> links = node.Links(direction);
    return links.empty() ? nullptr : links.front();
}

void PlayerGraph::RotateSwitch(const Node& node, GraphDirection direction) {
    std::vector<Edge*> others = node.Links(direction);
    // With a single edge nothing is left after this, and the switch stays as it is.
    std::erase(others, GetNextEdge(node, direction));
    if (!others.empty()) switches[{&node, direction}] = others.front();
}

void PlayerGraph::ChooseDefaultDirection(const Node& node, GraphDirection direction, const std::vector<Ref<Node>>& preferred) {
    const std::vector<Edge*> links = node.Links(direction);
    if (links.size() < 2) return;
    switches[{&node, direction}] = std::ranges::min(links, {}, [&](const Edge* edge) {
        // Nodes that aren't preferred all share the index past the list's end, so they come after
        // the preferred ones, and among them the negated height puts the highest first.
        Node& end = edge->GetOther(node);
        return std::pair(std::ranges::find(preferred, Ref(end)) - preferred.begin(), -end.Position().y);
    });
}

static bool IsBlocked(GraphTraveler& traveler, const GraphPosition& from, float until) {
    // Goes over a copy, because the loop itself takes destroyed objects out of the edge's list.
    for (const Ref<GraphObject>& one : std::vector(from.edge->objects)) {
        if (!one || !IsBetween(one->Position().GetAlignedTravel(from), from.travel, until)) continue;
        const WalkResult answer = one->OnWalked(traveler);
        if (answer == WalkResult::Blocked) return true;
        if (answer == WalkResult::Destroyed) std::erase(from.edge->objects, one);
    }
    return false;
}

PlayerGraph::Step PlayerGraph::GetShiftedPosition(GraphPosition at, float distance, const Target& target, GraphTraveler* traveler,
                                                  const OnNodeReached& onNode) const {
    while (true) {
        // The least length keeps an edge whose nodes coincide from dividing by zero.
        const float length = std::max(at.edge->Length(), Epsilon), until = at.travel + distance / length;
        // Objects are asked before the target is checked, so one in the way also stops him short
        // of a target in the same step. He stays where this stretch began and doesn't move up to
        // the object.
        if (traveler && IsBlocked(*traveler, at, until)) return {at, true};
        // The small tolerance still finds a target on which he already stands, despite rounding.
        if (target && target->edge == at.edge && IsBetween(target->GetAlignedTravel(at), at.travel - Epsilon, until))
            return {{at.edge, *at.a, target->GetAlignedTravel(at)}, true};
        if (until <= 1) return {{at.edge, *at.a, until}};
        // The position handed over is still where this stretch began, not the node.
        if (onNode && onNode(*at.b, at)) return {at, true};

        // From 0.75 on an edge of length 4, a distance of 3 uses up 1 here and carries 2 over to
        // the next edge.
        distance -= (1 - at.travel) * length;
        Edge* next = GetNextNode(target, *at.b);
        if (!next) return {{at.edge, *at.a, 1}, true};
        at = {next, *at.b, 0};
        // Such an edge isn't walked: the rest of the distance is dropped, and the caller gets its
        // start.
        if (!next->IsFreeMove()) return {.position = at, .specialEdge = true};
    }
}

// The point of the edge that lies nearest, and how far that is.
static std::pair<GraphPosition, float> NearestOn(Edge& edge, Vector point) {
    const float share = MathUtils::ShareAlong(edge.left->Position(), edge.right->Position(), point);
    // The share is that of the endless line, so it is clamped to the nearer end.
    const GraphPosition position(&edge, *edge.left, std::clamp(share, 0.f, 1.f));
    return {position, Distance(position.GetRealPosition(), point)};
}

GraphPosition PlayerGraph::GetNearestPosition(Vector point, GraphDirection direction) const {
    if (graph->edges.empty())
        throw std::runtime_error(Format("Cannot find nearest graph position for ({0}, {1})", point.x, point.y));
    Edge& best = *std::ranges::min_element(graph->edges, {}, [&](Edge& edge) { return NearestOn(edge, point).second; });
    return NearestOn(best, point).first.LookTo(direction);
}

GraphPosition PlayerGraph::GetNearestPositionByX(float x) const {
    // Written as a negation so that a NaN also ends here and not in the throw below.
    if (!(x >= left->Position().x)) return left->GetAnyGraphPosition();
    if (x > right->Position().x) return right->GetAnyGraphPosition();
    // Where edges lie above one another, the first in the graph's order wins. A gap between edges
    // leads to the throw.
    for (Edge& edge : graph->edges) {
        const float from = edge.left->Position().x, to = edge.right->Position().x;
        // A vertical edge has no width to divide by, so its left node stands for it.
        if (IsBetween(x, from, to)) return {&edge, *edge.left, from == to ? 0 : (x - from) / (to - from)};
    }
    throw std::runtime_error(Format("Cannot find GetNearestPositionByX for position {0}", x));
}

std::vector<std::pair<GraphPosition, float>> PlayerGraph::GetNearestPositionsToRay(Vector point, float maxDistance) const {
    std::vector<std::pair<GraphPosition, float>> near;
    for (Edge& edge : graph->edges)
        if (const auto found = NearestOn(edge, point); edge.IsFreeMove() && found.second <= maxDistance) near.push_back(found);
    // Stable, so pieces at equal distance keep the graph's order.
    std::ranges::stable_sort(near, {}, [](const auto& one) { return one.second; });
    return near;
}

}
