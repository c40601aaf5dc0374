// A level's bubbles: where they start, which lies on top, and what a drop does.
#pragma once
#include "games/balance/level/Bubble.h"
#include "games/balance/level/Platform.h"

namespace balance {

class BubblesController : public engine::Component {
public:
    using Bubbles = std::vector<engine::Ref<Bubble>>;

    void Settings(engine::SettingList& list) override;
    void Update() override;

    // One for each slot, and pinned in it.
    void Spawn(const std::vector<engine::Ref<Platform>>& ofLevel);
    // Both take them out of their slots without events.
    void ForceSetBubblesToRandomPositions();
    void ScatterAllBubbles();
    void SetBubbleUppermost(Bubble& bubble) { Restack(bubble, true); }

    // From the lowest to the topmost.
    const Bubbles& All() const { return bubbles; }

private:
    void Add(const ObjectInfo& content, Slot& slot);
    void Drop(Bubble& bubble, engine::Vector at);
    engine::Ref<Slot> SlotAt(engine::Vector at) const;
    void Restack(Bubble& bubble, bool onTop);
    engine::Box Bounds() const;
    std::vector<engine::Vector> SpawnPoints() const;
    std::vector<engine::Vector> AnyLayout() const;

    engine::Template<Bubble> bubbleTemplate;
    engine::Vector padding;               // to the screen's edges
    engine::Vector mostSize{11.8f, 8.6f}; // of the field, so that no screen spreads them too far
    float spawnGridStep = 1.6f, scatteringTime = 0.8f;
    int lowestOrder = 0;

    Bubbles bubbles;
    std::vector<engine::Ref<Platform>> platforms;
    std::vector<engine::Ref<Slot>> slots;
};

}
