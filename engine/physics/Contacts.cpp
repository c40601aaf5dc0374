/*
 * Compares the pairs that touch now with those kept from the pass before, and tells listeners of
 * entries, stays and ends. Tell files each pair under the serials of its two colliders, tells the
 * ends, then hands both sides of what still runs to TellSide. The list `told` of a side outlives
 * the pass and decides who hears `stayed` instead of `entered`.
 */
#include "engine/physics/Contacts.h"
#include "engine/base/Log.h"
#include "engine/physics/Body.h"

namespace engine {

static Contact Reversed(const Contact& contact) {
    return {contact.other, contact.own, contact.point, -contact.normal, -contact.relativeVelocity};
}

static void Call(ContactListener& listener, Contacts::Handler handler, const Contact& contact) {
    try {
        (listener.*handler)(contact);
    } catch (...) {
        LogFailure(std::current_exception(), NameOf(typeid(listener)));
    }
}

static std::vector<Ref<ContactListener>> ListenersOf(const Collider& collider) {
    auto listeners = collider.object->FindAll<ContactListener>();
    // The body's object is searched only if it is another one, or its listeners would be listed
    // twice and hear two calls a pass.
    if (const Body* body = collider.GetBody(); body && body->object != collider.object)
        std::ranges::copy(body->object->FindAll<ContactListener>(), std::back_inserter(listeners));
    return listeners;
}

void Contacts::Tell(const std::vector<Contact>& touching) {
    decltype(pairs) now;
    for (const Contact& found : touching) {
        // The lower serial comes first, so 7 with 3 and 3 with 7 share the key {3, 7}.
        const Contact contact = found.own->serial < found.other->serial ? found : Reversed(found);
        const Key key{contact.own->serial, contact.other->serial};
        if (now.contains(key)) continue;
        auto& sides = now[key];
        // What is taken out here goes on; whatever stays behind in `pairs` has ended.
        if (auto before = pairs.extract(key)) sides = std::move(before.mapped());
        sides[0].contact = contact;
        sides[1].contact = Reversed(contact);
    }
    for (const auto& [key, sides] : std::exchange(pairs, std::move(now)))
        for (const Side& side : sides)
            for (const Ref<ContactListener>& listener : side.told)
                if (listener) Call(*listener, exited, side.contact);

    const auto running = [](const Ref<Collider>& collider) { return collider && collider->Running(); };
    for (auto& [key, sides] : pairs) {
        if (!running(sides[0].contact.own) || !running(sides[0].contact.other)) continue;
        for (Side& side : sides) TellSide(side);
    }
}

void Contacts::TellSide(Side& side) const {
    if (!side.contact.own) return;
    for (const Ref<ContactListener>& listener : ListenersOf(*side.contact.own)) {
        // A handler called in the last round may have destroyed either collider.
        if (!side.contact.own || !side.contact.other) return;
        if (!listener || !dynamic_cast<Component&>(*listener).Running()) continue;
        const bool known = std::ranges::count(side.told, listener) > 0;
        if (!known) side.told.push_back(listener);
        Call(*listener, known ? stayed : entered, side.contact);
    }
}

}
