// Whatever is started belongs to an owner and ends with it: tasks, routines, tweens, subscriptions, scene loads.
#pragma once

namespace engine {

class Clock;
class Scope;

// A member of a ring, which leaves it when it is freed. A list is a ring with one Link as its head.
struct Link {
    Link() = default;
    Link(const Link&) = delete;
    ~Link() { Unlink(); }

    bool Linked() const { return after != this; }
    void Unlink() {
        before->after = after;
        after->before = before;
        before = after = this;
    }
    void Append(Link& link) {
        link.Unlink();
        link.before = before;
        link.after = this;
        before->after = &link;
        before = &link;
    }
    void AppendAllOf(Link& list) {
        if (!list.Linked()) return;
        before->after = list.after;
        list.after->before = before;
        before = list.before;
        before->after = this;
        list.before = list.after = &list;
    }

    Link* before = this;
    Link* after = this;
};

class Belonging : public Link {
public:
    enum class Kind : char { Task, Routine, Tween, Other };

    explicit Belonging(Kind kind = Kind::Other) : kind(kind) {}
    virtual ~Belonging() = default;
    // The owner is destroyed: do nothing from now on. Calls nobody.
    virtual void Silence() {}
    // Let go of everything; those who wait go on.
    virtual void End() = 0;

    const Kind kind;
};

// Objects, components and scopes are owners; so is any service that derives from this, and it lives by the app's clock.
// A service whose tasks wait for its own members calls EndAll first in its destructor.
class Owner {
public:
    Owner() = default;
    ~Owner() { EndAll(); }

    Scope& GetScope() const;
    Clock& GetClock() const { return clock ? *clock : BorrowedClock(); }
    // The scaled seconds of this frame.
    float FrameTime() const;

    // Ends the tasks that wait here; a task that calls this goes on.
    void EndWaitingTasks();
    void StopRoutines() { EndEach(Belonging::Kind::Routine); }
    void StopTweens() { EndEach(Belonging::Kind::Tween); }

    void Keep(Belonging& one);
    bool Ended() const { return ended; }
    void EndAll();

protected:
    void SilenceAll();
    Clock* clock = nullptr;
    const Owner* lender = nullptr; // of the clock, to one that has none

private:
    Clock& BorrowedClock() const;
    void EndEach(Belonging::Kind kind);

    Link belongings;
    bool ended = false;
};

// An owner for a plain class or one phase of a game: lives by another owner's clock, and ends with it at the latest.
class Companion : public Owner {
public:
    explicit Companion(Owner& of);

private:
    struct Bond : Belonging {
        explicit Bond(Companion& companion) : companion(companion) {}
        void Silence() override { companion.SilenceAll(); }
        void End() override;
        Companion& companion;
    } bond{*this};
};

}
