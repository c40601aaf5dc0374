// A thing that can be carried and thrown: kitten, toy, food, hat, box. It has one holder at a time, and only TakenBy changes
// that.
#pragma once
#include "engine/physics/Body.h"
#include "engine/physics/Contacts.h"
#include "games/sandbox/Grip.h"

namespace sandbox {

class Attachable;

NAMED_ENUM(DraggableObjectType, Cat, Toy, Food, Trash, Other, Container, Hat);
// Told by how the other object's name begins: "floor_water", "floor", "plank", "slide", "trampoline", "kitty".
NAMED_ENUM(CollisionWith, Unknown, Floor, Kitty, Trampoline, Plank, Slides, Water);
NAMED_ENUM(CatMouthReactionType, Disdain, Eat, Food, Laugh, Sad, Smile, Snort, Socialize, Surprized);
// Physics moves only what nobody holds.
NAMED_ENUM(Holder, Nobody, Finger, Point, Kitten, Water);

// In steps, so that the tremble of things at rest does not change who is in front.
inline int RankByHeight(const engine::Object& thing) {
    return int(std::floor(thing.WorldPosition().y * 4));
}

class Draggable : public Grip, public engine::ContactListener, public engine::TouchFilter {
public:
    engine::Event<CollisionWith, const engine::Contact&> onCollisionEnter;
    engine::Event<Attachable&> onAttached, onDetached, onDeniedAttach;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void LateUpdate() override;
    void CollisionEntered(const engine::Contact& contact) override;
    bool CanBeTouched() const override;

    Holder GetHolder() const { return holder; }
    // On the ground, in the air or afloat.
    bool Loose() const { return holder == Holder::Nobody || holder == Holder::Water; }
    // The last holder lets go. For Point, ask Attachable::Attach instead.
    void TakenBy(Holder next);
    // Sets it free, with a push.
    void ApplyForce(engine::Vector impulse = {0, 2});
    void PopIn();
    CatMouthReactionType GetCatMouthReaction() const;

    DraggableObjectType objectType = DraggableObjectType::Toy;
    float radius = 0.5f; // from its middle to its bottom
    bool untouchable = false;
    engine::Ref<engine::Object> look;
    engine::Ref<Attachable> AttachedTo;

private:
    friend Attachable;
    void Grab() override { TakenBy(Holder::Finger); }
    void Follow(engine::Vector goal) override;
    void LetGo() override;
    bool GoToKitten();
    void GoToPoint();
    int Order() const;

    float attachedResize = 1;
    bool notAttachable = false, notFloatingInWater = false;
    std::vector<CatMouthReactionType> mouthReactions; // of a kitten that is given it

    Holder holder = Holder::Nobody;
    engine::Ref<engine::Body> body;
    engine::Ref<engine::Group> group;   // a container has none
    engine::Vector restScale, lastStep; // of the last drag, also an earlier one
};

// Makes things, and keeps five of them loose at most: the oldest goes, unless somebody holds it.
struct Spawner {
    void Settings(engine::SettingList& list);

    // Of any template, or of this one.
    Draggable& Spawn(GameLoop& loop, engine::Vector at, engine::Ref<Attachable> point = {}, std::optional<int> index = {});

    std::vector<engine::Template<Draggable>> templates;
    bool countsEachKind = true; // otherwise all together

private:
    std::map<int, std::vector<engine::Ref<Draggable>>> spawned; // the oldest first
};

}
