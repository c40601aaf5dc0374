// The rules: which nodes a level has, which moves its obstacles forbid, and where a path may go next.
#pragma once
#include "engine/base/Geometry.h"
#include "engine/base/Names.h"
#include <optional>
#include <set>
#include <string_view>
#include <vector>

namespace tindrels {

struct GridNode {
    // The nearest; halves go to the even one.
    static GridNode Near(engine::Vector place) { return {int(std::nearbyint(place.x)), int(std::nearbyint(place.y))}; }
    engine::Vector Place() const { return {float(x), float(y)}; }
    GridNode operator+(GridNode step) const { return {x + step.x, y + step.y}; }
    auto operator<=>(const GridNode&) const = default;

    int x = 0, y = 0;
};

// A path. It begins with the start node, and so is never empty.
using NodeSequence = std::vector<GridNode>;

// Why a move is refused, in the words that analytics get.
namespace NodeConnectionFailReason {
inline constexpr std::string_view START_NODE = "startnode", SAME_NODE = "samenode", NOT_A_NODE = "notanode",
                                  NOT_ADJACENT = "notadjacent", BLOCKED = "blocked", VISITED = "visited";
}

// A node's neighbours: the four beside it, or the diagonal ones too.
NAMED_ENUM(Adjacency, N4, N8);

class Board {
public:
    // A cell is named by its upper right corner. No move leads through it, or between two cells of one obstacle.
    void AddObstacle(const std::vector<GridNode>& cells);

    // Empty if the path may go there.
    std::string_view Refusal(const NodeSequence& path, GridNode next) const;
    // Straight moves first: right, left, up, down.
    std::vector<GridNode> GetCandidates(const NodeSequence& path) const;
    // The first candidate from which the end can still be reached; if there is no such, the first.
    std::optional<GridNode> Hint(NodeSequence path) const;
    // What always taking the first candidate gives; empty if that misses the end.
    NodeSequence TutorialPath() const;

    std::set<GridNode> nodes;
    GridNode start, end;
    Adjacency adjacency = Adjacency::N8;

private:
    using Edge = std::pair<GridNode, GridNode>; // the lesser first
    bool LeadsToEnd(NodeSequence path) const;

    std::set<Edge> blocked;
};

}
