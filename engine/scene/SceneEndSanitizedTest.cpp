/*
 * Checks that nothing goes on after a scene, a game's scope or the whole TestScene has ended. Ten
 * Busy components start sounds, tweens, tasks, scene loads and work on threads, much of it tied to
 * another Busy. All of it shares one counter, which must stay at 0.
 */
#include "engine/TestScene.h"
#include "engine/flow/Threads.h"
#include "engine/sound/AudioSource.h"

using namespace engine;

namespace {

Event<> classWide;

// Has something of everything under way, much of it entangled with its neighbour's.
struct Busy : Component {
    void Begin(Busy& neighbour, std::shared_ptr<int> calls) {
        const auto count = [calls] { ++*calls; };
        auto& source = object->Add<AudioSource>();
        source.loop = true;
        source.Play(AudioClip::FromSamples("hum", std::vector(8000, 0.1f), 8000));
        classWide.Subscribe(*this, count);
        CallAfter(*this, 1, count);
        Sequence(*this).Append(neighbour.object->MoveTo({1, 1}, 1)).Call(count).Times(forEver);
        StartRoutine(Wait(neighbour.Wait(Seconds(1), calls), calls));
        Wait(neighbour.object->ScaleTo({}, 1), calls);
        Wait(source.Finished(), calls);
        Wait(never, calls);
        Wait(FirstOf(*this, neighbour.never, Seconds(1)), calls);
        Load(calls);
        Work(calls);
    }
    template <class What> Task<> Wait(What what, std::shared_ptr<int> calls) {
        co_await what;
        ++*calls;
    }
    Task<> Load(std::shared_ptr<int> calls) {
        co_await LoadScene(*this, "FirstScene", {.held = true});
        ++*calls;
    }
    Task<> Work(std::shared_ptr<int> calls) {
        co_await OnWorker([] { return std::string(100, 'x'); });
        co_await Seconds(1);
        ++*calls;
    }
    Completion<> never;
};

}

TEST(SceneEnd, LeavesNothingBehind) {
    const std::function<void(std::optional<TestScene>&)> endings[] = {
        [](auto& game) { game->top->Destroy(); },
        [](auto& game) { game->scope->End(); },
        [](auto& game) { game.reset(); },
    };
    for (const auto& end : endings) {
        const auto calls = std::make_shared<int>(0);
        std::optional<TestScene> game(std::in_place);
        std::vector<Busy*> all;
        for (int i = 0; i < 10; ++i) all.push_back(&game->Make<Busy>());
        // Steps of 3 round 10 tie all of them into a single ring: 0, 3, 6, 9, 2, 5, 8, 1, 4, 7 and
        // back to 0.
        for (int i = 0; i < 10; ++i) all[i]->Begin(*all[(i + 3) % 10], calls);
        // Shorter than the waits of one second, so everything is under way and nothing has counted
        // yet when the end comes.
        game->Play(0.2f);
        end(game);
        classWide.Raise();
        if (game) game->Play(2);
        classWide.UnsubscribeAll();
        EXPECT_EQ(*calls, 0);
        // Handlers, tweens and tasks each hold a copy of the pointer, so one that is left over
        // shows here even if it never runs.
        EXPECT_EQ(calls.use_count(), 1) << "a task or tween was never freed";
    }
}
