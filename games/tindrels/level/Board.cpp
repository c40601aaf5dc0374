/*
 * Judges moves on a grid and looks for ways through it. Refusal is the one judge: GetCandidates
 * puts each neighbour to it, and the flood, the hints and the tutorial's way take their moves from
 * GetCandidates. Obstacles become pairs of nodes that no move may join, with the lesser node first
 * both in storing and in asking. A path handed in must hold at least one node, since the move
 * starts from its last.
 */
#include "games/tindrels/level/Board.h"

namespace tindrels {

static constexpr GridNode steps[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}, {1, 1}, {1, -1}, {-1, 1}, {-1, -1}};

void Board::AddObstacle(const std::vector<GridNode>& cells) {
    std::set<Edge> sides;
    for (const GridNode rightTop : cells) {
        const GridNode leftTop = rightTop + GridNode{-1, 0}, rightBottom = rightTop + GridNode{0, -1};
        const GridNode leftBottom = rightTop + GridNode{-1, -1};
        blocked.insert({{leftBottom, rightTop}, {leftTop, rightBottom}});
        // A side met for the second time lies between two cells of this obstacle: cells (1,1) and
        // (2,1) share the one from (1,0) to (1,1). As the set lasts for one call, the line between
        // two touching obstacles stays open.
        for (const Edge& side :
             {Edge{leftTop, rightTop}, {rightBottom, rightTop}, {leftBottom, leftTop}, {leftBottom, rightBottom}})
            if (!sides.insert(side).second) blocked.insert(side);
    }
}

std::string_view Board::Refusal(const NodeSequence& path, GridNode next) const {
    using namespace NodeConnectionFailReason;
    const GridNode last = path.back();
    if (next == start) return START_NODE;
    if (next == last) return SAME_NODE;
    if (!nodes.contains(next)) return NOT_A_NODE;
    const int dx = std::abs(next.x - last.x), dy = std::abs(next.y - last.y);
    if ((adjacency == Adjacency::N4 ? dx + dy : std::max(dx, dy)) != 1) return NOT_ADJACENT;
    if (blocked.contains(std::minmax(last, next))) return BLOCKED;
    if (std::ranges::count(path, next)) return VISITED;
    return {};
}

std::vector<GridNode> Board::GetCandidates(const NodeSequence& path) const {
    std::vector<GridNode> candidates;
    for (const GridNode step : steps)
        if (Refusal(path, path.back() + step).empty()) candidates.push_back(path.back() + step);
    return candidates;
}

// A flood from the path's last node; what it has covered counts as visited.
bool Board::LeadsToEnd(NodeSequence path) const {
    // The path is both queue and visited list. Nodes reached are appended, none of them twice, so
    // the loop ends.
    for (std::size_t next = path.size() - 1; next < path.size(); ++next) {
        if (path[next] == end) return true;
        // GetCandidates looks from the last node, so the one in turn is put there for the call.
        path.push_back(path[next]);
        const std::vector<GridNode> reached = GetCandidates(path);
        path.pop_back();
        path.insert(path.end(), reached.begin(), reached.end());
    }
    return false;
}

std::optional<GridNode> Board::Hint(NodeSequence path) const {
    const std::vector<GridNode> candidates = GetCandidates(path);
    if (candidates.empty()) return {};
    for (const GridNode candidate : candidates) {
        path.push_back(candidate);
        if (LeadsToEnd(path)) return candidate;
        path.pop_back();
    }
    return candidates.front();
}

NodeSequence Board::TutorialPath() const {
    NodeSequence path{start};
    while (path.back() != end) {
        const std::vector<GridNode> candidates = GetCandidates(path);
        if (candidates.empty()) return {};
        path.push_back(candidates.front());
    }
    return path;
}

}
