#include "games/memory/LevelGrid.h"
#include <gtest/gtest.h>

using namespace engine;
using namespace memory;

TEST(LevelGrid, Sizes) {
    const std::pair<int, GridSize> cases[] = {{2, {2, 1}},  {4, {2, 2}},  {6, {3, 2}},  {8, {4, 2}}, {10, {5, 2}},
                                              {12, {3, 4}}, {16, {4, 4}}, {20, {4, 5}}, {30, {5, 6}}};
    for (const auto& [amount, size] : cases) EXPECT_EQ(calculateLevelGridSize(amount), size) << amount;
}

TEST(LevelGrid, CellsStayInViewAndApartInEveryWindow) {
    for (const float aspect : {9 / 21.f, 9 / 16.f, 3 / 4.f, 1.f, 4 / 3.f, 16 / 9.f, 21 / 9.f})
        for (const int amount : {2, 4, 6, 8, 10, 12, 16, 20}) {
            const LevelGrid grid{calculateLevelGridSize(amount), {10 * aspect, 10}};
            const Vector size = Vector::Both(grid.calculateLevelCellScale({1, 1}) - 0.001f);
            const Box view = Box::Around({}, grid.resolution);
            std::vector<Box> cells;
            for (int i = 0; i < amount; ++i) {
                const Box cell = Box::Around(grid.positionByGrid(i / grid.size.rows, i % grid.size.rows, true), size);
                EXPECT_TRUE(view.Contains(cell.min) && view.Contains(cell.max)) << amount << " cells at " << aspect;
                for (const Box& other : cells) EXPECT_FALSE(cell.Overlaps(other)) << amount << " cells at " << aspect;
                cells.push_back(cell);
            }
        }
}

TEST(LevelGrid, FewCellsAreLargeCloseAndCentredHoweverTheWindowStands) {
    for (const Vector resolution : {Vector{16, 9}, Vector{9, 16}})
        for (const int amount : {2, 4}) {
            const LevelGrid grid{calculateLevelGridSize(amount), resolution};
            const float side = grid.calculateLevelCellScale({1, 1});
            const Vector first = grid.positionByGrid(0, 0, true), last = grid.positionByGrid(1, grid.size.rows - 1, true);
            EXPECT_GT(side, 2.3f) << amount << " cells, " << resolution.x << " wide";
            EXPECT_LT(std::max(last.x - first.x, last.y - first.y), 1.6f * side);
            EXPECT_LT((first + last).Length(), 1e-4f);
        }
}
