/*
 * Tests the small runtime helpers in a TestScene, whose frames and clock move only when a test
 * calls Frame or Play. Most tests gather what happened in one string, so its letters show both
 * which actions ran and in what order, and a missing letter means one that was stopped, skipped or
 * never started.
 */
#include "common/runtime/ApplicationMemoryUsageManager.h"
#include "common/runtime/QuorvaneTrigger.h"
#include "common/runtime/Routines.h"
#include "common/runtime/UndestroyableObject.h"
#include "engine/TestScene.h"

using namespace common;
using namespace engine;

namespace {

struct Registrant : Component, IRestartable {
    std::function<void()> onRestart;
    void Restart() override { onRestart(); }
};

struct Speaker : Component {
    std::string said;

    // Waits in a nested task, so stopping the outer routine must also stop the inner one, or the
    // word would still be said.
    Task<> SayLater(std::string word) { co_await Step(word); }
    Task<> Step(std::string word) {
        co_await Seconds(1);
        said += word;
    }
    RoutineStarter Saying(std::string word) {
        return [this, word] { return SayLater(word); };
    }
};

}

TEST(RestartContainer, RestartsTheLivingInOrderUntilOneFails) {
    TestScene scene;
    std::string order;
    std::vector<Registrant*> all;
    for (const char name : {'a', 'b', 'c', 'd', 'e'}) {
        all.push_back(&scene.Make<Registrant>());
        all.back()->onRestart = [&order, name] { order += name; };
        RestartContainer::Register(all.back());
    }
    RestartContainer::Register(all[0]);
    RestartContainer::UnRegister(all[1]);
    // Here c destroys d in the middle of the walk. With b taken out and the second registration of
    // a ignored, only a and e write: "ae".
    all[2]->onRestart = [&] { all[3]->object->Destroy(); };
    RestartContainer::RestartAll();
    EXPECT_EQ(order, "ae");

    // The frame's end frees d. In the next walk a writes, c throws and e is not reached, which
    // makes "aea".
    scene.Frame();
    all[2]->onRestart = [] { throw std::runtime_error("stuck"); };
    EXPECT_THROW(RestartContainer::RestartAll(), std::runtime_error);
    EXPECT_EQ(order, "aea");
}

TEST(CoroutineObject, TheFirstHostsRoutinesUntilTheRestart) {
    TestScene scene;
    Speaker& speaker = scene.Make<Speaker>();
    CoroutineObject::StartCustomCoroutine(speaker.Saying("no host"));
    EXPECT_EQ(scene.Logged("Trying to start coroutine"), 1);

    scene.Make<CoroutineObject>();
    // A second host that comes and goes must leave the shared one in place.
    scene.Make<CoroutineObject>().Destroy();
    CoroutineObject::StartCustomCoroutine(speaker.Saying("restarted"));
    RestartContainer::RestartAll();
    CoroutineObject::StopCustomCoroutine(CoroutineObject::StartCustomCoroutine(speaker.Saying("stopped")));
    CoroutineObject::StartCustomCoroutine(speaker.Saying("heard"));
    // Two seconds are enough for the wait of one second in each routine that is still running.
    scene.Play(2);
    EXPECT_EQ(speaker.said, "heard");
}

TEST(CoroutineContainer, ReplacesByNameAndStopsByAPieceOfIt) {
    TestScene scene;
    Speaker& speaker = scene.Make<Speaker>();
    CoroutineContainer container;
    container.StartCoroutine(speaker, "Hint_1", speaker.Saying("a"));
    container.StartCoroutine(speaker, "Hint_45", speaker.Saying("b"));
    container.StartCoroutine(speaker, "Hint_4", speaker.Saying("c"));
    // Replaces "c" by the exact name and leaves Hint_45 alone. The piece "Hint" then fits all
    // three names but stops just the first, "a", so "b" and "d" are said.
    container.StartCoroutine(speaker, "Hint_4", speaker.Saying("d"));
    container.StopCoroutine("Hint");
    scene.Play(2);
    container.StartCoroutine(speaker, "Hint_1", speaker.Saying("e"));
    container.Dispose();
    scene.Play(2);
    EXPECT_EQ(speaker.said, "bd");
}

TEST(UndestroyableObject, OnlyTheFirstStaysAndOutlastsItsScene) {
    TestScene scene;
    const Ref first = scene.Make<UndestroyableObject>(), second = scene.Make<UndestroyableObject>();
    // The second is already gone right after it was made.
    EXPECT_FALSE(second);
    scene.top->Destroy();
    EXPECT_TRUE(first);
    EXPECT_EQ(UndestroyableObject::Instance, first);
}

TEST(QuorvaneTrigger, FallsSilentWithItsObjectUnlessDisposed) {
    TestScene scene;
    std::string raised;
    QuorvaneTrigger bound, disposed;
    bound.Subscribe([&] { raised += "b"; }).AddTo(*scene.top).RaiseTrigger();
    disposed.Subscribe([&] { raised += "d"; }).AddTo(*scene.top).Dispose();
    scene.top->Destroy();
    // Destroyed, but the frame has not ended, so the detector has not told yet: the trigger itself
    // has to see that its object is gone.
    bound.RaiseTrigger();
    scene.Frame();
    bound.RaiseTrigger();
    // Dispose cut the tie to the object and kept the action, so this one still adds its "d".
    disposed.RaiseTrigger();
    EXPECT_EQ(raised, "bd");
}

TEST(ApplicationMemoryUsageManager, PassesEachChangeOnOnce) {
    TestScene scene;
    std::string heard;
    const auto subscription =
        ApplicationMemoryUsageManager::OnMemoryUsageChanged().Subscribe([&](MemoryUsage level) { heard += NameOf(level); });
    ApplicationMemoryUsageManager::Subscribe();
    // A second subscription must not double what is heard.
    ApplicationMemoryUsageManager::Subscribe();
    // The repeated High is no change and is heard once; Low comes after Unsubscribe and is not
    // heard.
    for (const MemoryUsage level : {MemoryUsage::High, MemoryUsage::High, MemoryUsage::Critical})
        scene.Get<MemoryPressure>().Report(level);
    ApplicationMemoryUsageManager::Unsubscribe();
    scene.Get<MemoryPressure>().Report(MemoryUsage::Low);
    EXPECT_EQ(heard, "HighCritical");
}
