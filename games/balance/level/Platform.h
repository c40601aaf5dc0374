// One of a level's three floating platforms. It stands as high as its weight says, and level with the cliffs at 0.
#pragma once
#include "games/balance/level/Sign.h"
#include "games/balance/level/Slot.h"

namespace balance {

class Platform : public engine::Component {
public:
    // It has come to rest level with the cliffs.
    engine::Event<> balanced;

    void Settings(engine::SettingList& list) override;
    // One that is given no objects takes no part, and is balanced.
    void Init(const PlatformInfo& wanted, const LevelInfo& level);

    // After its slots have changed: the sign follows at once, the platform in its own time.
    void Weigh();
    void WeighAtOnce();
    int Weight() const { return info.Weight(Pinned()); }
    bool IsMoving() const { return move.Running(); }
    // All that it covers on its way from where it starts to where it belongs, in the world.
    engine::Box Reach() const;

    // What is pinned on it, but for one slot.
    Objects Pinned(const Slot* except = nullptr) const;
    // Whether that would be right in the slot, beside what the others hold.
    bool Wants(const ObjectInfo& content, const Slot& slot) const { return info.Wants(content, Pinned(&slot)); }
    bool IsFilledCorrect() const { return info.Missing(Pinned()).empty(); }
    // What its sign stands for.
    ObjectInfo Asked() const;

    void Celebrate();
    void MoveBridgeDown();
    void MoveBridgeUp();
    void ForceBridgeUp() { bridge->rotation = raisedAngle; }
    void SetHighlighted(bool on);

    PlatformInfo info;
    std::vector<engine::Ref<Slot>> slots; // in the order of its objects
    engine::Ref<Sign> sign;

private:
    float HeightFor(int weight) const;
    void UpdateSign();
    void Arrive();

    engine::Template<Slot> slotTemplate;
    engine::Ref<engine::Object> slotRow, bridge;
    engine::Ref<engine::SpriteRenderer> body;
    engine::Box extent; // with its sign
    float slotPitch = 1, raisedAngle = -90;
    float maxPositionY = 3, minPositionY = -3, offsetFromScreenTop = 2, offsetFromScreenBottom = 2;
    float stepDecreaseFactor = 0.7f; // each unit of weight moves it by this share of the one before
    float moveSpeed = 2, minMoveTime = 0.5f;
    engine::Color highlightColor;

    bool attributesInSign = false;
    int maxDotsInSign = -1;
    engine::Tween move;
};

}
