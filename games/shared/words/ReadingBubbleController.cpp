/*
 * Turns a part's wanted and additional glyphs into bubbles spread over shuffled cells, and passes
 * on the clicks of those that are free to be tapped. `bubbles` holds the live ones in the order of
 * the part, and a bubble leaves it as soon as its end begins, not when its object is gone.
 * Searches and releases therefore do not meet one that is flying or bursting.
 */
#include "games/shared/words/ReadingBubbleController.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared {

static constexpr float leastStray = 0.06f; // so that none stands quite still

void ReadingBubbleController::Settings(SettingList& list) {
    list("bubble", bubble)("bubbleRadius", bubbleRadius)("bubbleScales", bubbleScales)("patterns", patterns)("fonts", fonts);
    list("cellSize", cellSize)("gridOffset", gridOffset)("jitter", jitter)("driftSpeed", driftSpeed)("showGap", showGap);
}

std::vector<Vector> ReadingBubbleController::GenerateCells(Box area, int wanted, float leftmost) const {
    const int rows = std::max(int(area.Size().y / cellSize), 1);
    int columns = std::max(int(area.Size().x / cellSize), 1);
    // Each step moves the left edge by one cell, so the cells already counted keep their places.
    for (; columns * rows < wanted && area.min.x - cellSize >= leftmost; ++columns) area.min.x -= cellSize;

    std::vector<Vector> cells;
    for (int column = 0; column < columns; ++column)
        for (int row = 0; row < rows; ++row) cells.push_back(area.min + Vector{float(column), float(row)} * cellSize);
    return cells;
}

void ReadingBubbleController::SpawnBubbles(const ReadingLevel::Part& part, Complication complication, std::vector<Vector> cells,
                                           const std::vector<int>& knownShapeIds) {
    ReleaseBubbles();
    Shuffle(cells);
    for (const auto* infos : {&part.wanted, &part.additional})
        for (const ReadingBubbleInfo& info : *infos) {
            // A second round of the cells lies between those of the first.
            const bool between = bubbles.size() / cells.size() % 2 == 1;
            // There must be at least one cell. With three, bubbles 0 to 2 take them as they are, 3
            // to 5 the same ones shifted by half a cell up and right, and 6 starts again
            // unshifted.
            ReadingBubble& made = Spawn(info, cells[bubbles.size() % cells.size()] + Vector::Both(between ? cellSize / 2 : 0));
            // An unknown shape is left plain under either complication; glyphs are always dressed.
            if (info.GlyphName.empty() && std::ranges::count(knownShapeIds, info.ShapeId) == 0) continue;
            if (complication == Complication::DifferentFont) made.SetFont(Random(fonts));
            if (complication == Complication::Patterns) made.SetPattern(Random(patterns));
        }

    // A copy is shuffled, because `bubbles` itself must keep the wanted ones first.
    std::vector<Ref<ReadingBubble>> inTurn = bubbles;
    Shuffle(inTurn); // or their order would give the answer away
    for (int turn = 0; const Ref<ReadingBubble>& one : inTurn) one->ShowBubble(showGap * float(turn++));
}

ReadingBubble& ReadingBubbleController::Spawn(const ReadingBubbleInfo& info, Vector cell) {
    ReadingBubble& made = object->Add(bubble);
    // By the defaults, jitter allows 0.7 of stray. At a scale of 1 the bubble leaves 1.4 - 1 =
    // 0.4, which wins; at 1.4 nothing is left, and the least stray applies.
    const float scale = bubbleScales.at(info.Size - 1);
    // A large one strays less, or it would cover its neighbour's letters.
    const float stray = std::min(jitter * cellSize, std::max(cellSize / 2 - bubbleRadius * scale, leastStray));
    made.Init(info, scale, {cell + gridOffset, stray, driftSpeed});
    made.clicked.Subscribe(*this, [this, &made] {
        if (!made.Locked() && !made.IsTutorialLock) BubbleClicked.Raise(made);
    });
    bubbles.push_back(made);
    return made;
}

Task<> ReadingBubbleController::Pin(ReadingBubble& pinned, Vector pinPoint) {
    // Removed before it flies, or ReleaseBubbles could burst it on the way to its slot.
    std::erase_if(bubbles, [&](const auto& one) { return one.Get() == &pinned; });
    return pinned.PinBubble(pinPoint);
}

void ReadingBubbleController::ReleaseBubbles() {
    // The list is empty from here on, though the bubbles themselves still take a moment to burst.
    for (const Ref<ReadingBubble>& one : std::exchange(bubbles, {})) one->HideBubble();
}

Ref<ReadingBubble> ReadingBubbleController::FindMatch(const ReadingBubbleInfo& wanted) const {
    const auto match = std::ranges::find_if(bubbles, [&](const auto& one) { return one->BubbleInfo().Matches(wanted); });
    return match == bubbles.end() ? nullptr : *match;
}

}
