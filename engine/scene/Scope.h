// The app, or one running game: its scenes, clock, resources and switches. When it ends, all that it began or switched ends too.
#pragma once
#include "engine/scene/Object.h"
#include "engine/scene/Resources.h"

namespace engine {

// A part of the engine that takes turns in the frame. It is made on first use (see Scope::Get) and ends with its scope.
class System : public Companion {
public:
    using Companion::Companion;
    virtual ~System() = default;

    virtual void PhysicsStep(float /*seconds*/) {}
    virtual void FindOverlaps() {}
    virtual void DeliverInput() {}
    // After the late updates.
    virtual void Draw() {}
    virtual void FrameEnded() {}
};

class Scope : public Mortal, public Owner {
public:
    ~Scope() override;

    // While several scopes are open, the newest one decides these two.
    int frameRate = 60;
    bool multiTouch = true;
    Resources resources;
    // For putting back whatever else the game switched. Subscribe with an owner that outlives the scope, or a Subscription.
    Event<> ending;

    // Loads a scene at once, on top of those that are there. None, and a fault in the log, if it cannot be built.
    Ref<Object> AddScene(std::string_view path);
    Ref<Object> AddScene(const JsonFile& file);
    Object& AddEmptyScene(std::string name);
    // In the order of loading. A scene is unloaded by destroying it.
    std::vector<Object*> Scenes() const;
    // The parent of what survives scene loads.
    Object& Kept() const { return *kept; }

    // Empty if there is no such file, or no T at its top.
    template <class T = Object> Template<T> LoadTemplate(std::string_view path) {
        Object* top = FindTemplate(path);
        if constexpr (std::same_as<T, Object>) return {top};
        else return {top ? top->Find<T>().Get() : nullptr};
    }

    // This scope's T, which is a System made by T(Scope&).
    template <class T> T& Get() {
        if (T* found = Find<T>()) return *found;
        auto made = std::make_unique<T>(*this);
        return static_cast<T&>(*systems.emplace_back(std::move(made)));
    }
    template <class T> T* Find() const {
        for (const auto& one : systems)
            if (const System& system = *one; typeid(system) == typeid(T)) return static_cast<T*>(one.get());
        return nullptr;
    }

    void StopAllTweens();
    void End();

private:
    friend Engine;
    explicit Scope(Resources resources);
    void Open(Object& allScenes);
    void DestroyObjects();
    void Close();
    Object* FindTemplate(std::string_view path);

    Clock ownClock{*this};
    Object *root = nullptr, *kept = nullptr;
    std::unique_ptr<Object> shelf; // of the templates: outside the tree, so that they never wake
    std::map<std::shared_ptr<const JsonFile>, Ref<Object>> templates;
    std::vector<std::unique_ptr<System>> systems;
    std::vector<Component*> stepping;
};

}
