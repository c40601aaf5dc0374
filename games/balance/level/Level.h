// One screen of the cave with its platforms and bubbles. Each level is a new copy of the template "Level".
#pragma once
#include "games/balance/level/BubblesController.h"
#include "games/shared/lessons/InputEventSystem.h"

namespace balance {

class Level : public engine::Component {
public:
    struct Move {
        engine::Ref<Bubble> bubble;
        engine::Ref<Slot> slot;
        bool operator==(const Move&) const = default;
    };

    engine::Event<Bubble&> BubbleStartDragging;
    engine::Event<Bubble&, Slot&> BubblePinned;
    engine::Event<> BubbleUnpinned, PlatformBalanced, AllPlatformsBalanced;
    engine::Event<> PlayerNoActionsTooLong, PlayerNoInputTooLong; // no pin; no finger

    void Settings(engine::SettingList& list) override;
    void Update() override;

    // Lays it out, and locks input.
    void Prepare(const LevelInfo& drawn);
    // Until the bridges are down. Answers whether it took too many pins.
    engine::Task<bool> Play();
    // Ends the play early.
    void Stop();

    bool IsPlaying() const { return playing; }
    // Switching it on starts both times anew.
    void SetInactivityCheck(bool on);
    bool IsAllPlatformsOnZero() const;
    // A bubble that this slot's platform lacks: a free one, or else one that sits wrongly. None if it lacks nothing.
    engine::Ref<Bubble> SuitableBubbleFor(const Slot& slot) const;
    // For the first empty slot, or if all are filled, for the first that is filled wrongly.
    std::optional<Move> SuitableMove() const;
    engine::Ref<Slot> FirstEmptySlot() const;
    engine::Ref<Bubble> AnyUnpinnedBubble() const;

    LevelInfo info;
    float patience = 1; // a factor for the time without input
    std::vector<engine::Ref<Platform>> platforms;
    engine::Ref<BubblesController> bubbles;
    engine::Ref<engine::Object> keySpawnPoint;

private:
    void PreparePlatforms();
    void Listen(Bubble& bubble);
    void Disassemble();

    engine::Template<> balancedFx, solvedFx;
    float disassembleLevelDelay = 1.5f, bridgesDownAsyncDelay = 0.3f, levelCompletedDelay = 0.6f;
    float playerNoActionsEventTime = 20, playerNoInputEventTime = 9;
    float addingTime = 20; // in place of the last, where there is something to count

    shared::InputEventSystem::Held lock;
    bool playing = false, checksInactivity = true, screenTouched = false;
    float noActionsTimer = 0, noInputTimer = 0;
    int slotPinCount = 0, heldCount = 0;
};

}
