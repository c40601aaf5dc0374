// Tells components what their colliders meet.
#pragma once
#include "engine/physics/Collider.h"

namespace engine {

struct Contact {
    // At an end, either may have been destroyed, and reads none.
    Ref<Collider> own, other;
    // Not for triggers. The normal points at the own collider; the velocity is the other's, seen from it, before the blow.
    Vector point, normal, relativeVelocity;

    // The component on the other collider's object, if there is one.
    template <class T> Ref<T> Other() const { return other ? other->object->Find<T>() : Ref<T>(); }
};

// For components on a collider's object, or on its body's. A handler may destroy or switch anything.
// Who has heard a beginning hears its end, also if a collider is switched off or destroyed; a destroyed one begins nothing.
class ContactListener {
public:
    virtual ~ContactListener() = default;
    // After each physics step.
    virtual void CollisionEntered(const Contact&) {}
    virtual void CollisionStayed(const Contact&) {}
    virtual void CollisionExited(const Contact&) {}
    // Once a frame, before input, to both sides; neither needs a body.
    virtual void TriggerEntered(const Contact&) {}
    virtual void TriggerStayed(const Contact&) {}
    virtual void TriggerExited(const Contact&) {}
};

// The pairs that touch, from one pass to the next.
class Contacts {
public:
    using Handler = void (ContactListener::*)(const Contact&);
    Contacts(Handler entered, Handler stayed, Handler exited) : entered(entered), stayed(stayed), exited(exited) {}

    // All that touch now; of a pair that is named twice the first counts. Ends are told before beginnings.
    void Tell(const std::vector<Contact>& touching);

private:
    struct Side {
        Contact contact;
        std::vector<Ref<ContactListener>> told;
    };
    using Key = std::pair<std::uint64_t, std::uint64_t>;
    void TellSide(Side& side) const;

    Handler entered, stayed, exited;
    std::map<Key, std::array<Side, 2>> pairs;
};

}
