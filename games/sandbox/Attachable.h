// Places that hold one thing each: seats, hooks, the inside of a box. A thing that is let go near a free one settles in it.
#pragma once
#include "games/sandbox/Draggable.h"
#include "games/sandbox/SortOrder.h"

namespace sandbox {

// What a kitten does there.
NAMED_ENUM(CatReactionType, DefaultSit, Attraction, SitContainer, Stand, WC, Hang, Sleep);

class Attachable : public engine::Component {
public:
    engine::Event<Draggable&> onAttached, onDetached;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void LateUpdate() override { Carry(); }

    bool Allows(DraggableObjectType type) const { return std::ranges::count(ignoreTypes, type) == 0; }
    bool Reaches(const Draggable& thing) const;
    engine::Vector PlaceFor(const Draggable& thing) const;
    // Nothing if it is busy.
    void Attach(Draggable& thing);
    // Sets free what it holds, with a push.
    void Release(engine::Vector impulse = {0, 2});

    engine::Ref<Draggable> attached;
    SortOrder attachedSort = SortOrder::AttractionAttachment;
    bool disableAttachedCollider = false; // fingers pass through what it holds
    CatReactionType catReactionType{};
    std::vector<CatMouthReactionType> mouthReactions;
    int forceFlip = 0; // a kitten looks left at 1, and right at -1

private:
    void Carry() const;
    void OnPress(const engine::Touch& touch);

    float reach = 0.8f; // beyond the thing's radius; below 0 it holds only what the game puts there
    float lift = 1;     // in the thing's radii: 1 stands on it, 0 is centred on it, -1 hangs from it
    float addedRotation = 0;
    float detachZone = 0; // a press so near sets free what fingers cannot reach
    std::vector<DraggableObjectType> ignoreTypes;
};

// A draggable with a back and a front, between which lies what its point holds.
class Container : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

    void Sort(int backOrder, int attachmentOrder, int frontOrder);

private:
    engine::Ref<engine::Drawable> back, front;
    engine::Ref<Attachable> point;
    bool emptiedByTap = false;
};

}
