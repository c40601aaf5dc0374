#include "games/memory/LevelGrid.h"

using namespace engine;

namespace memory {

GridSize calculateLevelGridSize(int amount) {
    if (amount == 2) return {2, 1};
    if (amount <= 10) return {amount / 2, 2};
    const float side = std::sqrt(float(amount));
    return {int(std::floor(side)), int(std::ceil(side))};
}

float LevelGrid::calculateLevelCellScale(Vector cellSize) const {
    const Vector room = resolution - Vector::Both(2 * margin());
    const int columns = std::max(size.columns, 6); // a few cells do not grow huge
    return std::min(room.x / float(columns) / cellSize.x, room.y / float(size.rows) / cellSize.y);
}

Vector LevelGrid::positionByGrid(int column, int row, bool square) const {
    const Vector step = (resolution - Vector::Both(2 * margin())) / Vector{float(size.columns), float(size.rows)};
    const float ratio = step.y / step.x;
    const Vector squeeze{square && ratio <= 1.23f ? ratio : 1, 1};
    return (step * Vector{float(column) + 0.5f, float(row) + 0.5f} - resolution / 2) * squeeze + Vector::Both(margin());
}

}
