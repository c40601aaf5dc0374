// The bubbles of the part that is being built: deals them out over a grid of cells, and dresses them.
#pragma once
#include "games/shared/words/ReadingBubble.h"

namespace shared {

class ReadingBubbleController : public engine::Component {
public:
    // Of a bubble that is not held by a tutorial.
    engine::Event<ReadingBubble&> BubbleClicked;

    void Settings(engine::SettingList& list) override;

    // The middles of as many cells as fit this area of the world, the first on its lower left corner.
    // While they are fewer than wanted, and `leftmost` allows, columns are added on the left.
    std::vector<engine::Vector> GenerateCells(engine::Box area, int wanted = 0, float leftmost = 0) const;
    // Where cells run out, bubbles share them. A shape gets a pattern only if the child knows it.
    void SpawnBubbles(const ReadingLevel::Part& part, Complication complication, std::vector<engine::Vector> cells,
                      const std::vector<int>& knownShapeIds);
    // It is none of the live ones from now on.
    engine::Task<> Pin(ReadingBubble& bubble, engine::Vector pinPoint);
    void ReleaseBubbles();

    // The wanted ones first.
    const std::vector<engine::Ref<ReadingBubble>>& GetBubbles() const { return bubbles; }
    engine::Ref<ReadingBubble> FindMatch(const ReadingBubbleInfo& wanted) const;

private:
    ReadingBubble& Spawn(const ReadingBubbleInfo& info, engine::Vector cell);

    engine::Template<ReadingBubble> bubble;
    float bubbleRadius = 1;          // at a scale of 1
    std::vector<float> bubbleScales; // by size
    std::vector<engine::Sprite> patterns;
    std::vector<BubbleFont> fonts;
    float cellSize = 2.8f;
    engine::Vector gridOffset; // of all cells, to keep them clear of hero and bridge
    float jitter = 0.25f;      // how far a bubble strays from its cell's middle, as a share of the cell
    float driftSpeed = 0;      // units a second
    float showGap = 0.08f;     // seconds from one's appearing to the next

    std::vector<engine::Ref<ReadingBubble>> bubbles;
};

}
