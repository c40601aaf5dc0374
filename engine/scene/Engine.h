// The whole running engine: its scopes, and the order of a frame. There is one at a time.
#pragma once
#include "engine/scene/Components.h"
#include "engine/scene/SceneLoad.h"
#include "engine/scene/Scope.h"
#include <span>

namespace engine {

struct EngineOptions {
    // Searched after a scope's own folder.
    std::vector<std::filesystem::path> folders{"common/resources"};
    Vector screenSize{1280, 720};
    // With a person in front of it: the sound card is used, and chance is not the same in every run.
    bool live = false;
};

class Engine {
public:
    explicit Engine(EngineOptions options = {});
    ~Engine();
    static Engine& Current() {
        if (!current) [[unlikely]]
            FollowedNothing(typeid(Engine));
        return *current;
    }
    static bool Exists() { return current; }

    Components components;
    SceneLoads loads;
    const EngineOptions options;
    // In pixels. Points on the screen count from its lower left.
    Vector screenSize;
    Event<bool> focusChanged, pauseChanged;

    // The scope that lasts as long as the engine.
    Scope& App() const { return *scopes.front(); }
    // For a game, whose own folder is searched first. It lasts until its End.
    Scope& OpenScope(const std::filesystem::path& folder);
    // The same with several folders, in the order in which they are searched.
    Scope& OpenScope(std::span<const std::string> folders);
    std::vector<Scope*> Scopes() const;
    // A System of which there is only one.
    template <class T> T& Get() const { return App().Get<T>(); }
    Object& Root() const { return *root; }

    int FrameRate() const { return Scopes().back()->frameRate; }
    bool MultiTouch() const { return Scopes().back()->multiTouch; }

    // Scene loads, physics steps with their contacts, overlaps, input, Update, waits and tweens, late updates, drawing.
    void Frame(float realSeconds);
    void SetFocus(bool focused);
    void SetPaused(bool paused);
    bool Focused() const { return focused; }
    bool Paused() const { return paused; }
    void Quit();
    bool Quitting() const { return quitting; }

    // Counts up whenever objects or components come, go, move in the tree or are switched: lists made of them are then old.
    std::uint64_t TreeVersion() const { return treeVersion; }
    void TreeChanged() { ++treeVersion; }

private:
    friend Component;
    friend Object;
    friend SceneLoads;
    void Enlist(Component& component);
    void StartNewComponents();
    void StepPhysics(Scope& scope);
    static void CallEach(const std::vector<Component*>& list, void (Component::*callback)());
    void TellComponents(const std::function<void(Component&)>& tell) const;
    template <class Call> void ForEachScope(Call call);
    void TellSystems(void (System::*turn)());
    void DestroyScenes(const Scope& loading);
    void Sweep();
    void SweepObjects();

    inline static Engine* current = nullptr;
    std::vector<std::unique_ptr<Scope>> scopes;
    std::unique_ptr<Object> root;
    std::vector<Ref<Component>> starting;
    std::vector<Component*> updating, lateUpdating, doomedComponents;
    std::vector<Object*> doomedObjects;
    std::uint64_t treeVersion = 1;
    bool focused = true, paused = false, quitting = false;
};

}
