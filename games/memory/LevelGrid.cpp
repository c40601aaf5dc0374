#include "games/memory/LevelGrid.h"

using namespace engine;

namespace memory {

GridSize calculateLevelGridSize(int amount) {
    if (amount == 2) return {2, 1};
    if (amount <= 10) return {amount / 2, 2};
    const float side = std::sqrt(float(amount));
    return {int(std::floor(side)), int(std::ceil(side))};
}

// A few cells do not grow huge: they are sized as if six lay along the view's longer side.
Vector LevelGrid::RoomOfACell() const {
    const Vector share = Room() / Counts();
    const float largest = std::max(Room().x, Room().y) / 6;
    return {std::min(share.x, largest), std::min(share.y, largest)};
}

float LevelGrid::calculateLevelCellScale(Vector cellSize) const {
    const Vector scale = RoomOfACell() / cellSize;
    return std::min(scale.x, scale.y);
}

Vector LevelGrid::positionByGrid(int column, int row, bool square) const {
    const float farthest = 1.5f * std::min(RoomOfACell().x, RoomOfACell().y); // neighbours stay within one look
    const Vector share = Room() / Counts();
    Vector step{std::min(share.x, farthest), std::min(share.y, farthest)};
    if (square) step = Vector::Both(std::min(step.x, step.y));
    return step * (Vector{float(column) + 0.5f, float(row) + 0.5f} - Counts() / 2);
}

}
