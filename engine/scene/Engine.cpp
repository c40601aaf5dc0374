/*
 * Runs the program frame by frame over several scopes, each with its own clock and systems. Frame
 * steps physics, finds overlaps, delivers input, updates, draws and sweeps in a fixed order, and
 * starts new components before the rounds of callbacks. Objects on the doomed lists stay in memory
 * until Sweep has told their components and deletes them, so the plain pointers in the update
 * lists hold until then. There is one engine at a time, kept in `current`.
 */
#include "engine/scene/Engine.h"
#include "engine/base/Heap.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/flow/AppClock.h"
#include "engine/flow/Threads.h"
#include <malloc.h>
#include <random>
#include <set>

namespace engine {

// Logs whatever the call throws under the name of the type and carries on, so one failing system
// does not keep the next from its turn.
template <class Call> static void Guarded(const std::type_info& who, Call call) {
    try {
        call();
    } catch (...) {
        LogFailure(std::current_exception(), NameOf(who));
    }
}

Engine::Engine(EngineOptions chosen) : options(std::move(chosen)), screenSize(options.screenSize) {
    if (current) throw std::logic_error("there is an engine already");
    current = this;
    mallopt(M_ARENA_MAX, 2); // or each passing thread keeps the megabytes that it once rasterised into
    KeepLargeBlocks(false);
    // Unless `live` is set the seed is 1, so that runs can repeat.
    SeedRandom(options.live ? std::random_device{}() : 1);
    scopes.emplace_back(new Scope(Resources(options.folders)));
    root.reset(new Object(App().GetClock()));
    root->activeInTree = true;
    App().Open(*root);
    appClock = &App().GetClock();
}

Engine::~Engine() {
    // Games first, then the app's objects, and last the systems that they all use.
    for (Scope* scope : Scopes())
        if (scope != &App()) scope->End();
    Sweep();
    Unowned().EndWaitingTasks();
    App().DestroyObjects();
    Sweep();
    Unowned().EndWaitingTasks();
    EndWorkers();
    App().Close();
    root.reset();
    scopes.clear();
    appClock = nullptr;
    current = nullptr;
}

Scope& Engine::OpenScope(const std::filesystem::path& folder) {
    return OpenScope(std::array{folder.string()});
}

Scope& Engine::OpenScope(std::span<const std::string> folders) {
    Scope& scope = *scopes.emplace_back(new Scope(Resources(options.folders)));
    // Goes from last to first because each folder is put in front of the others: {a, b} is
    // searched as a, b and then the folders of the options.
    for (auto folder = folders.rbegin(); folder != folders.rend(); ++folder) scope.resources.SearchFirst(*folder);
    scope.Open(*root);
    return scope;
}

std::vector<Scope*> Engine::Scopes() const {
    std::vector<Scope*> living;
    for (const auto& scope : scopes)
        if (scope->Alive()) living.push_back(scope.get());
    return living;
}

// These loops go by index: what they call may add to the lists.
template <class Call> void Engine::ForEachScope(Call call) {
    for (std::size_t i = 0; i < scopes.size(); ++i)
        if (scopes[i]->Alive()) call(*scopes[i]);
}

void Engine::TellSystems(void (System::*turn)()) {
    ForEachScope([&](Scope& scope) {
        for (std::size_t i = 0; i < scope.systems.size(); ++i) {
            System& system = *scope.systems[i];
            Guarded(typeid(system), [&] { (system.*turn)(); });
        }
    });
}

void Engine::CallEach(const std::vector<Component*>& list, void (Component::*callback)()) {
    // The count is taken first, so components that join the list during a round wait for the next
    // one.
    for (std::size_t i = 0, count = list.size(); i < count; ++i)
        if (Component& one = *list[i]; one.started && one.Running()) one.Call(callback);
}

void Engine::Enlist(Component& component) {
    if (component.type->updates) updating.push_back(&component);
    if (component.type->lateUpdates) lateUpdating.push_back(&component);
    if (component.type->steps) component.GetScope().stepping.push_back(&component);
}

void Engine::StartNewComponents() {
    // The size is read anew each time, so what a Started adds is started in the same pass. The
    // flag keeps a component that is listed twice from a second call.
    for (std::size_t i = 0; i < starting.size(); ++i) {
        Component* one = starting[i].Get();
        if (one && one->running && !std::exchange(one->started, true)) one->Call(&Component::Started);
    }
    starting.clear();
}

void Engine::StepPhysics(Scope& scope) {
    Clock& clock = scope.GetClock();
    // A frame may take several steps or none, and a callback may end the scope in between.
    while (scope.Alive() && clock.TakePhysicsStep()) {
        CallEach(scope.stepping, &Component::PhysicsStep);
        for (std::size_t i = 0; i < scope.systems.size(); ++i) {
            System& system = *scope.systems[i];
            Guarded(typeid(system), [&] { system.PhysicsStep(clock.physicsStep); });
        }
        Clock::ResumeAll(clock.physicsWaits);
    }
}

void Engine::Frame(float realSeconds) {
    CheckMainThread();
    ForEachScope([&](Scope& scope) { scope.GetClock().BeginFrame(realSeconds); });
    RunPosted();
    loads.Run();
    StartNewComponents();
    ForEachScope([this](Scope& scope) { StepPhysics(scope); });
    TellSystems(&System::FindOverlaps);
    TellSystems(&System::DeliverInput);
    StartNewComponents();
    CallEach(updating, &Component::Update);
    ForEachScope([](Scope& scope) {
        scope.GetClock().RunWaits();
        RunTweens(scope.GetClock());
    });
    StartNewComponents();
    CallEach(lateUpdating, &Component::LateUpdate);
    StartNewComponents();
    TellSystems(&System::Draw);
    ForEachScope([](Scope& scope) { Clock::ResumeAll(scope.GetClock().endOfFrameWaits); });
    Sweep();
    TellSystems(&System::FrameEnded);
}

void Engine::TellComponents(const std::function<void(Component&)>& tell) const {
    for (const Ref<Component>& one : root->FindAllBelow<Component>())
        if (one && one->created) Guarded(one->type->info, [&] { tell(*one); });
}

void Engine::SetFocus(bool now) {
    if (std::exchange(focused, now) == now) return;
    TellComponents([now](Component& one) { one.FocusChanged(now); });
    Guarded(typeid(Engine), [&] { focusChanged.Raise(now); });
}

void Engine::SetPaused(bool now) {
    if (std::exchange(paused, now) == now) return;
    TellComponents([now](Component& one) { one.PauseChanged(now); });
    Guarded(typeid(Engine), [&] { pauseChanged.Raise(now); });
}

void Engine::Quit() {
    if (!std::exchange(quitting, true)) TellComponents([](Component& one) { one.Quitting(); });
}

void Engine::DestroyScenes(const Scope& loading) {
    ForEachScope([&](Scope& scope) {
        // Loading into the app's scope clears the scenes of all living scopes; loading into
        // another clears only its own.
        if (&loading != &App() && &loading != &scope) return;
        for (Object* scene : scope.Scenes()) scene->Destroy();
    });
    Sweep();
}

// A farewell may destroy more, so this goes on until nothing is left.
void Engine::Sweep() {
    while (true) {
        while (!doomedObjects.empty() || !doomedComponents.empty()) SweepObjects();
        const auto ended = std::ranges::find_if(scopes, [](const auto& scope) { return !scope->Alive(); });
        if (ended == scopes.end()) return;
        // Taken out of the list before Close, and the search begins anew afterwards, since closing
        // may doom objects or end more scopes.
        const auto leaving = std::move(*ended);
        scopes.erase(ended);
        leaving->Close();
    }
}

void Engine::SweepObjects() {
    // All are cut from their parents before the first farewell: a child may have doomed its parent.
    std::vector<std::unique_ptr<Component>> leavingComponents;
    // The lists are emptied first, so what a farewell dooms lands in the new ones and waits for
    // the next round of Sweep.
    for (Component* one : std::exchange(doomedComponents, {})) {
        auto& among = one->object->components;
        const auto at = std::ranges::find(among, one, &std::unique_ptr<Component>::get);
        leavingComponents.push_back(std::move(*at));
        among.erase(at);
    }
    std::vector<Object*> objects = std::exchange(doomedObjects, {});
    std::vector<std::unique_ptr<Object>> leaving;
    std::set<Object*> parents;
    for (Object* one : objects) parents.insert(one->parent);
    const std::set<Object*> tops(objects.begin(), objects.end());
    for (Object* parent : parents) {
        // If an object and one of its descendants are both doomed, the descendant is cut loose
        // too, so the walk below meets it only once.
        for (auto& child : parent->children)
            if (tops.contains(child.get())) leaving.push_back(std::move(child));
        std::erase(parent->children, nullptr);
    }

    const auto farewell = [](Component& one) {
        // The flags are cleared before the calls, so nothing is told twice. Disabled comes first,
        // and only for what was running.
        if (std::exchange(one.running, false)) one.Call(&Component::Disabled);
        if (std::exchange(one.created, false)) one.Call(&Component::Destroyed);
        one.EndAll();
    };
    for (const auto& one : leavingComponents) farewell(*one);
    // The list grows by the children while it is walked, so whole trees are covered, parents
    // before their children.
    for (std::size_t i = 0; i < objects.size(); ++i) {
        Object& object = *objects[i];
        for (std::size_t k = 0; k < object.components.size(); ++k) farewell(*object.components[k]);
        object.EndAll();
        for (const auto& child : object.children) objects.push_back(child.get());
    }

    // Must run while the components are still in memory, since it reads their flags.
    const auto gone = [](const Component* one) { return !one->created; };
    std::erase_if(updating, gone);
    std::erase_if(lateUpdating, gone);
    for (const auto& scope : scopes) std::erase_if(scope->stepping, gone);
    TreeChanged();
    // Declared first, this list would otherwise go last, after the objects in `leaving` on which
    // some of its components may have sat.
    leavingComponents.clear();
}

}
