/*
 * Times two kinds of motion against plain loops that do comparable work: tweens that are still
 * running, and coroutines that wait for the next frame. On one side a rehearsed game advances by a
 * frame, on the other a bare loop runs, and Bench sets the two beside each other.
 */
#include "engine/Rehearsal.h"
#include "tools/programs/bench/Bench.h"

using namespace engine;

namespace bench {

namespace {

void Tweens(Bench& bench) {
    struct Bare {
        Vector* value;
        Vector from, to;
        float elapsed, seconds;
    };
    Rehearsal game;
    Object& scene = game.App().AddEmptyScene("Tweens");
    std::vector<Bare> bare;
    for (int i = 0; i < 5000; ++i) {
        Object& one = scene.Add("One");
        const Vector to{float(i), 1};
        one.MoveTo(to, 1000);
        // The pointer leads into the scene's own object, so the plain loop writes the same
        // positions as the tweens. At 1/60 a step it needs 60,000 steps to finish, so its work
        // doesn't shrink while it is timed.
        bare.push_back({&one.position, {}, to, 0, 1000});
    }
    const auto plainLoop = [&] {
        for (Bare& one : bare) {
            one.elapsed += 1 / 60.f;
            const float rest = 1 - std::min(one.elapsed / one.seconds, 1.f);
            *one.value = Between(one.from, one.to, 1 - rest * rest);
        }
        Use(bare.data());
    };
    bench.Compare("5,000 running tweens", 4, [&] { game.Frame(); }, plainLoop);
}

Task<> CountFrames(Owner&, int* count) {
    while (co_await NextFrame()) ++*count;
}

void CountCall(int* count) {
    ++*count;
}

void Tasks(Bench& bench) {
    Rehearsal game;
    std::vector<int> counts(10000);
    std::vector<void (*)(int*)> calls(counts.size(), CountCall);
    for (int& count : counts) CountFrames(game.App(), &count);
    const auto plainCalls = [&] {
        Use(calls.data());
        for (std::size_t i = 0; i < calls.size(); ++i) calls[i](&counts[i]);
    };
    bench.Compare("10,000 tasks that wait for the next frame", 10, [&] { game.Frame(); }, plainCalls);
}

}

void MotionCases(Bench& bench) {
    Tweens(bench);
    Tasks(bench);
}

}
