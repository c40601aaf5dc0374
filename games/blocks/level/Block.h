// A strip of cells that lies on the panel or in the field, hangs on a finger, or falls.
#pragma once
#include "engine/scene/Object.h"
#include "games/blocks/rules/Field.h"

namespace engine {
class Body;
class SpriteRenderer;
}

namespace blocks {

class Block : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

    const std::vector<CellType>& CellTypes() const { return cells; }
    int Length() const { return int(cells.size()); }
    // Of its first cell: where it belongs in the field, also while it is dragged or falls; and where that cell is now.
    std::optional<Cell> Place() const { return place; }
    Cell FirstCell() const { return Cell::Under(object->position - ToMiddle()); }
    engine::Vector MiddleAt(Cell first) const { return first.Center() + ToMiddle(); }

    void SetOnPanel(engine::Vector at, float scale);
    void ReturnToPanel();
    bool Returning() const { return gliding.Running(); }
    void PickUp();
    void SetInField(Cell first);
    // From the nearest cell.
    void Fall();
    bool Rests() const;
    bool Upright() const;
    void Shake();

private:
    engine::Vector ToMiddle() const { return {float(Length() - 1) / 2, 0}; }
    void Hold(engine::Vector at, int order);

    std::vector<CellType> cells; // from left to right
    engine::Ref<engine::SpriteRenderer> look;
    engine::Ref<engine::Body> body;
    float BlockMagnetTime = 0.5f;
    float velocityThreshold = 1e-5f; // squared
    float angleThreshold = 2.5f;

    engine::Vector onPanel, scaleOnPanel;
    std::optional<Cell> place;
    engine::Tween gliding;
};

}
