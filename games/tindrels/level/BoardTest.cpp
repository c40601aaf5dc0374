/*
 * Checks which rule a Board names for a refused move, the order of its candidates, and what hints
 * and the tutorial's way make of that order. The first two tests start from FullBoard, five by
 * three nodes, and add obstacles or change the adjacency. The last one lays out a row of four
 * nodes of its own.
 */
#include "games/tindrels/level/Board.h"
#include <gtest/gtest.h>

using namespace tindrels;

static Board FullBoard() {
    Board board{};
    for (int x = -1; x <= 3; ++x)
        for (int y = -1; y <= 1; ++y) board.nodes.insert({x, y});
    board.end = {3, 0};
    return board;
}

TEST(Board, NamesTheFirstRuleThatAMoveBreaks) {
    // The last two have the same cells, but as one obstacle and as two, so only the former closes
    // the side from (1,0) to (1,1).
    const std::vector<std::vector<GridNode>> none, one{{{1, 1}}}, joined{{{1, 1}, {2, 1}}}, apart{{{1, 1}}, {{2, 1}}};
    const struct {
        const std::vector<std::vector<GridNode>>& obstacles;
        NodeSequence path;
        GridNode next;
        std::string_view reason;
    } cases[] = {
        {none, {{0, 0}}, {0, 0}, "startnode"},
        {none, {{0, 0}, {1, 0}}, {1, 0}, "samenode"},
        {none, {{0, 0}}, {0, 2}, "notanode"},
        {none, {{0, 0}}, {2, 0}, "notadjacent"},
        {none, {{0, 0}, {0, 1}, {1, 0}}, {0, 1}, "visited"},
        {none, {{0, 0}}, {1, 1}, ""},
        {one, {{0, 0}}, {1, 1}, "blocked"},
        {one, {{0, 0}, {0, 1}}, {1, 0}, "blocked"},
        {one, {{0, 0}, {0, 1}, {1, 1}, {1, 0}}, {0, 1}, "blocked"},
        {one, {{0, 0}, {1, 0}}, {1, 1}, ""},
        {joined, {{0, 0}, {1, 0}}, {1, 1}, "blocked"},
        {joined, {{0, 0}, {1, 0}}, {2, 0}, ""},
        {apart, {{0, 0}, {1, 0}}, {1, 1}, ""},
    };
    for (const auto& one : cases) {
        Board board = FullBoard();
        for (const auto& cells : one.obstacles) board.AddObstacle(cells);
        EXPECT_EQ(board.Refusal(one.path, one.next), one.reason) << "case " << &one - cases;
    }
}

TEST(Board, FourNeighboursLeaveOutTheDiagonals) {
    Board board = FullBoard();
    board.adjacency = Adjacency::N4;
    EXPECT_EQ(board.GetCandidates({{0, 0}}), (NodeSequence{{1, 0}, {-1, 0}, {0, 1}, {0, -1}}));
}

TEST(Board, AHintPassesOverACandidateThatLeadsNowhere) {
    Board board{};
    board.nodes = {{0, 0}, {1, 0}, {-1, 0}, {-2, 0}};
    board.end = {-2, 0};
    // Right comes before left, but (1,0) has no way on. The hint turns to (-1,0), while
    // TutorialPath goes right, gets stuck and gives an empty path.
    EXPECT_EQ(board.GetCandidates({{0, 0}}), (NodeSequence{{1, 0}, {-1, 0}}));
    EXPECT_EQ(board.Hint({{0, 0}}), (GridNode{-1, 0}));
    EXPECT_TRUE(board.TutorialPath().empty());
}
