// A rectangle of stuff that can be cut away and put back: sand, dust. Its object is its lower left corner, neither turned nor
// scaled. It is kept in blocks, so that a cut costs the same however large the whole is.
#pragma once
#include "engine/drawing/Line.h"
#include "games/shared/terrain/ClipShapes.h"

namespace shared {

NAMED_ENUM(ClipType, Add, Sub);

class Terrain : public engine::Drawable {
public:
    // Columns and rows of blocks, from the lower left.
    struct Reach {
        int xMin = 0, yMin = 0, xMax = 0, yMax = 0;
    };
    // A line along all edges.
    struct Rim {
        void Settings(engine::SettingList& list);

        engine::Stroke stroke;
        engine::Vector offset;
        bool behind = false; // the face: moved a little, it is the side wall of a cut
    };

    Terrain();
    ~Terrain() override;
    void Settings(engine::SettingList& list) override;
    void Draw(engine::Painter& painter) const override;
    engine::Box Bounds() const override;

    // Makes it whole, of so many blocks.
    void Startup(int columns, int rows);
    // All places are the world's. Gives the blocks that the outline's box reaches; none if it lies beside them all.
    std::optional<Reach> ExecuteClip(const Outline& outline, ClipType type);

    // From 0 to 1.
    float SolidShare() const;
    bool IsSolid(engine::Vector at) const;
    // Along a direction of length 1. The rectangle's own sides are edges too.
    std::optional<float> DistanceToEdge(engine::Vector from, engine::Vector direction) const;

    engine::Vector blockSize{2, 2};
    bool stopsBodies = false; // by edge colliders on children of its object
    float friction = 0.4f;
    engine::Sprite face; // repeats; its size must be a whole number of blocks
    std::vector<Rim> rims;

private:
    struct Block;

    void Refresh(Block& block);
    void PlaceColliders(Block& block);
    void DrawFace(engine::Painter& painter, const Block& block) const;

    int columns = 0, rows = 0;
    std::vector<Block> blocks;
};

}
