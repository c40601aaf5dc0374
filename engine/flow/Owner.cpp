#include "engine/flow/Owner.h"
#include "engine/flow/AppClock.h"
#include "engine/flow/Clock.h"
#include "engine/flow/Ref.h"
#include "engine/flow/Threads.h"

namespace engine {

namespace {

// Stands in an owner's list while others end, and so hears if that destroys the owner.
struct Ending : Belonging {
    void Silence() override {
        for (Link* at = list.after; at != &list; at = at->after) static_cast<Belonging*>(at)->Silence();
    }
    void End() override {}
    Link list; // taken from the owner, and not yet ended
};

Belonging& TakeFirst(Link& list) {
    auto& first = *static_cast<Belonging*>(list.after);
    first.Unlink();
    return first;
}

}

Scope& Owner::GetScope() const {
    return GetClock().scope;
}

Clock& Owner::BorrowedClock() const {
    if (lender) return lender->GetClock();
    if (!appClock) FollowedNothing(typeid(Clock));
    return *appClock;
}

float Owner::FrameTime() const {
    return GetClock().frameTime;
}

void Owner::Keep(Belonging& one) {
    CheckMainThread();
    belongings.Append(one);
    if (ended) one.Silence();
}

void Owner::SilenceAll() {
    if (std::exchange(ended, true)) return;
    for (Link* at = belongings.after; at != &belongings; at = at->after) static_cast<Belonging*>(at)->Silence();
}

void Owner::EndAll() {
    SilenceAll();
    while (belongings.Linked()) {
        Belonging& one = TakeFirst(belongings);
        Ending ending;
        belongings.Append(ending);
        one.End();
        if (!ending.Linked()) return; // a waiter has ended the rest, and may have deleted this owner
    }
}

void Owner::EndEach(Belonging::Kind kind) {
    Ending ending; // what is started while these end stays
    for (Link *at = belongings.after, *next; at != &belongings; at = next) {
        next = at->after;
        auto* one = static_cast<Belonging*>(at);
        if (one->kind != kind) continue;
        if (kind == Belonging::Kind::Task && static_cast<Coroutine*>(one)->running) continue;
        // All fall silent before the first ends, or one would wake the next. Tweens still give their kill notice.
        if (kind != Belonging::Kind::Tween) one->Silence();
        ending.list.Append(*one);
    }
    belongings.Append(ending);
    while (ending.list.Linked()) TakeFirst(ending.list).End();
}

void Owner::EndWaitingTasks() {
    EndEach(Belonging::Kind::Task);
}

Companion::Companion(Owner& of) {
    lender = &of; // asked later: a component has no clock yet while its members are made
    of.Keep(bond);
}

void Companion::Bond::End() {
    companion.lender = nullptr; // it may outlive the game whose clock it had
    companion.EndAll();
}

}
