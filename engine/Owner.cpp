#include "engine/Owner.h"
#include "engine/Engine.h"
#include "engine/Threads.h"

namespace engine {

Scope& Owner::GetScope() const {
    return GetClock().scope;
}

Clock& Owner::AppClock() {
    return Engine::Current().App().GetClock();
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
    EndList(belongings);
}

void Owner::EndList(Link& list) {
    while (list.Linked()) {
        auto* one = static_cast<Belonging*>(list.after);
        one->Unlink();
        one->End();
    }
}

void Owner::EndEach(Belonging::Kind kind) {
    Link ending; // what is started while these end stays
    for (Link *at = belongings.after, *next; at != &belongings; at = next) {
        next = at->after;
        auto* one = static_cast<Belonging*>(at);
        if (one->kind != kind) continue;
        if (kind == Belonging::Kind::Task && static_cast<Coroutine*>(one)->running) continue;
        // All fall silent before the first ends, or one would wake the next. Tweens still give their kill notice.
        if (kind != Belonging::Kind::Tween) one->Silence();
        ending.Append(*one);
    }
    EndList(ending);
}

void Owner::EndWaitingTasks() {
    EndEach(Belonging::Kind::Task);
}

Companion::Companion(Owner& of) {
    clock = &of.GetClock();
    of.Keep(bond);
}

void Companion::Bond::End() {
    companion.clock = nullptr; // it may outlive the game whose clock this is
    companion.EndAll();
}

}
