/*
 * Hands each Mortal a Life cell and the generation that makes its Refs valid. Cells are used again
 * but not freed, so an old Ref can still compare generations.
 */
#include "engine/flow/Ref.h"
#include "engine/base/Names.h"
#include "engine/flow/Threads.h"
#include <deque>
#include <stdexcept>

namespace engine {

namespace {

struct Lives {
    // A deque, as its cells stay in place while it grows.
    std::deque<Life> all;
    std::vector<Life*> free;
};

// Never freed: a static Ref may be read while the program ends.
Lives& TheLives() {
    static auto& lives = *new Lives;
    return lives;
}

}

Mortal::Mortal() {
    CheckMainThread();
    Lives& lives = TheLives();
    if (lives.free.empty()) lives.free.push_back(&lives.all.emplace_back());
    life = lives.free.back();
    lives.free.pop_back();
    generation = life->generation;
}

Mortal::~Mortal() {
    // Before the cell is free again, or old Refs would match its next user.
    Retire();
    TheLives().free.push_back(life);
}

void FollowedNothing(const std::type_info& type) {
    std::string name = NameOf(type);
    // Ref passes the type of a pointer, other callers the type itself.
    if (name.ends_with('*')) name.pop_back();
    throw std::logic_error("no " + name + " here: it was destroyed or never set");
}

}
