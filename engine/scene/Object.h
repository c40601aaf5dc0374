// The tree of objects and their components. Destroying takes effect at once for references, and at the frame's end for memory.
#pragma once
#include "engine/flow/Clock.h"
#include "engine/flow/Event.h"
#include "engine/flow/Ref.h"
#include "engine/flow/Tween.h"
#include "engine/scene/Layers.h"
#include <string>
#include <string_view>

namespace engine {

class Component;
class Engine;
class Json;
class Object;
class SettingList;

struct ComponentType {
    const std::type_info& info;
    std::unique_ptr<Component> (*make)(); // none for one that only code can make
    bool updates, lateUpdates, steps;     // frames cost nothing for those that take none
};

enum class Search { Active, All };

[[noreturn]] void FoundNothing(const Ref<const Object>& from, const std::type_info& type, const std::string& path);

// What a search gives: a Ref that, when it is followed in vain, says what was looked for and where.
template <class T> class Found : public Ref<T> {
public:
    Found(T* target, const Object& from, std::string_view path = {}) : Ref<T>(target) {
        if (target) return;
        this->from = from;
        this->path = path;
    }
    T& operator*() const { return *operator->(); }
    T* operator->() const {
        if (!this->WasSet()) [[unlikely]]
            FoundNothing(from, typeid(T), path);
        return Ref<T>::operator->();
    }

private:
    Ref<const Object> from;
    std::string path;
};

// Behaviour of an object. `this` stays valid to the end of any call, even if the component is destroyed in it.
class Component : public Mortal, public Owner {
public:
    // Names the fields that files set and copies take over, and the operations that files may call.
    virtual void Settings(SettingList&) {}
    // Once, when its object is first active; all settings of the file or copy are filled in by then.
    virtual void Created() {}
    virtual void Enabled() {}
    // Before its first frame.
    virtual void Started() {}
    virtual void PhysicsStep() {}
    virtual void Update() {}
    virtual void LateUpdate() {}
    virtual void Disabled() {}
    // At the end of the frame. Its own children already read none.
    virtual void Destroyed() {}
    virtual void FocusChanged(bool /*focused*/) {}
    virtual void PauseChanged(bool /*paused*/) {}
    virtual void Quitting() {}

    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool on);
    // Alive, enabled, and on an active object.
    bool Running() const { return running && !Ended(); }
    // Takes this component off its object.
    void Destroy();

    // Unlike a plain task, a routine stops when the object goes inactive: `StartRoutine(Blink())`.
    Task<> StartRoutine(Task<> task);

    // In all loaded scenes.
    template <class T> Ref<T> FindInScene(Search search = Search::Active) const;
    template <class T> std::vector<Ref<T>> FindAllInScene(Search search = Search::Active) const;
    const ComponentType& Type() const { return *type; }

    Object* object = nullptr;

private:
    friend Engine;
    friend Object;
    friend class SceneReader;
    void Call(void (Component::*callback)());
    void Create();
    void FollowState();

    const ComponentType* type = nullptr;
    bool enabled = true, running = false, created = false, started = false;
};

template <class T> const ComponentType& ComponentTypeOf() {
    using Inherited = void (Component::*)();
    constexpr bool updates = !requires {
        { &T::Update } -> std::same_as<Inherited>;
    };
    constexpr bool lateUpdates = !requires {
        { &T::LateUpdate } -> std::same_as<Inherited>;
    };
    constexpr bool steps = !requires {
        { &T::PhysicsStep } -> std::same_as<Inherited>;
    };
    constexpr auto maker = [] {
        std::unique_ptr<Component> (*make)() = nullptr;
        if constexpr (std::is_default_constructible_v<T>) make = [] { return std::unique_ptr<Component>(new T); };
        return make;
    };
    static constexpr ComponentType type{typeid(T), maker(), updates, lateUpdates, steps};
    return type;
}

// What copies are made of: a template file, or a live object. T is the Object, or the component that the copy is wanted for.
template <class T = Object> struct Template {
    explicit operator bool() const { return bool(original); }
    Ref<T> original;
};

class Object : public Mortal, public Owner {
public:
    ~Object() override;

    // Seen from the parent. The greater z is farther away.
    Vector position, scale{1, 1};
    float rotation = 0, z = 0, zScale = 1;
    // In the world, as of the last drawing. Games ask World, which is always exact.
    Placement placed;
    Layer layer;
    std::string name, tag;

    Placement Local() const;
    // The same, if the direction of its rotation is known already.
    Placement Local(Vector turn) const {
        return {turn.x * scale.x, turn.y * scale.x, -turn.y * scale.y, turn.x * scale.y, position.x, position.y, z, zScale};
    }
    Placement World() const;
    Vector WorldPosition() const;
    float WorldRotation() const;
    Vector WorldScale() const;
    // Under a parent of scale 0 no position is the right one, and the object stays where it is.
    void SetWorldPosition(Vector at);
    void SetWorldRotation(float degrees);
    Vector ToWorld(Vector local) const { return World()(local); }
    Vector ToLocal(Vector world) const { return World().Inside(world); }

    bool ActiveSelf() const { return activeSelf; }
    // Itself and all above it.
    bool Active() const { return activeInTree && !Ended(); }
    void SetActive(bool active);
    void Destroy();
    void DestroyChildren();
    // Takes it out of its scene; it then lasts as long as its scope.
    void KeepAcrossScenes();

    enum class Keep { World, Local };
    Object* Parent() const { return parent; }
    void SetParent(Object& newParent, Keep keep = Keep::World);
    // The living ones, in a list of its own, so that the tree may change while it is walked.
    std::vector<Object*> Children() const;
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    bool IsBelow(const Object& other) const;
    // "Arm/Hand", ".." or "."; none if there is no such object.
    Found<Object> At(std::string_view path);
    // From the top of its scene or template.
    std::string Path() const;
    // For the log: the file's name, then the path.
    std::string Whereabouts() const;
    Object& Scene();

    // A new, empty child.
    Object& Add(std::string childName, Vector at = {});
    // A new component; `prepare` fills it in before it is created.
    template <class T> T& Add() {
        return Add<T>([](T&) {});
    }
    template <class T, std::invocable<T&> Prepare> T& Add(Prepare prepare) {
        T& made = static_cast<T&>(Adopt(std::make_unique<T>(), ComponentTypeOf<T>()));
        prepare(made);
        WakeOne(made);
        return made;
    }
    // A copy, as a new child. References inside the copy point into the copy; others stay.
    template <class T> T& Add(const Template<T>& of, std::optional<Vector> at = {}) {
        if constexpr (std::same_as<T, Object>) return static_cast<T&>(AddCopy(*of.original, *of.original, at));
        else return static_cast<T&>(AddCopy(*of.original->object, *of.original, at));
    }

    // T is a component or an interface. Find gives none where Get throws; lists are in the order of the tree.
    template <class T> Found<T> Find() const { return {Own<T>(), *this}; }
    template <class T> T& Get() const { return *Find<T>(); }
    template <class T> T& GetOrAdd() { return Find<T>() ? Get<T>() : Add<T>(); }
    template <class T> std::vector<Ref<T>> FindAll() const {
        std::vector<Ref<T>> all;
        for (const auto& one : components)
            if (auto* found = dynamic_cast<T*>(one.get()); found && !one->Ended()) all.push_back(found);
        return all;
    }
    // These three begin with the object itself, whether it is active or not.
    template <class T> Found<T> FindBelow(Search search = Search::Active) const {
        T* found = nullptr;
        Walk(search, [&](Object& one) { return !(found = one.Own<T>()); });
        return {found, *this};
    }
    template <class T> std::vector<Ref<T>> FindAllBelow(Search search = Search::Active) const {
        std::vector<Ref<T>> all;
        Walk(search, [&](Object& one) {
            for (const Ref<T>& found : one.FindAll<T>()) all.push_back(found);
            return true;
        });
        return all;
    }
    template <class T> Found<T> FindAbove() const {
        for (const Object* at = this; at; at = at->parent)
            if (T* found = at->Own<T>()) return {found, *this};
        return {nullptr, *this};
    }
    // Parents first, until `visit` says false.
    void Walk(Search search, const std::function<bool(Object&)>& visit) const;

    // Calls the operation of this name (see SettingList) in each component that has it, and says whether any has.
    bool Call(std::string_view operation);
    bool Call(std::string_view operation, const Json& argument);

    Tween MoveTo(Vector to, float seconds, Ease ease = Ease::OutQuad);
    Tween MoveInWorldTo(Vector to, float seconds, Ease ease = Ease::OutQuad);
    Tween ScaleTo(Vector to, float seconds, Ease ease = Ease::OutQuad);
    Tween TurnTo(float degrees, float seconds, Ease ease = Ease::OutQuad);
    Tween JumpTo(Vector to, float height, float seconds, int jumps = 1);
    // These swing out by the given amount and end where they began.
    Tween PunchPosition(Vector by, float seconds, float swings = 3);
    Tween PunchScale(Vector by, float seconds, float swings = 3);
    Tween PunchRotation(float degrees, float seconds, float swings = 3);
    Tween Shake(Vector strength, float seconds, float shakesPerSecond = 12);

    // For the engine's own loops: these still hold what was destroyed in this frame.
    const std::vector<std::unique_ptr<Object>>& AllChildren() const { return children; }
    const std::vector<std::unique_ptr<Component>>& AllComponents() const { return components; }

private:
    friend Component;
    friend Engine;
    friend Scope;
    friend class SceneReader;
    explicit Object(Clock& clock);
    template <class T> T* Own() const {
        for (const auto& one : components)
            if (auto* found = dynamic_cast<T*>(one.get()); found && !one->Ended()) return found;
        return nullptr;
    }
    Component& Adopt(std::unique_ptr<Component> component, const ComponentType& type);
    Mortal& AddCopy(const Object& original, const Mortal& wanted, std::optional<Vector> at);
    void Wake();
    static void WakeOne(Component& component);
    void Doom();

    bool activeSelf = true, activeInTree = false, isTop = false;
    Object* parent = nullptr;
    std::vector<std::unique_ptr<Object>> children;
    std::vector<std::unique_ptr<Component>> components;
};

// The top of all loaded scenes.
Object& AllScenes();

// One of a setting's items, which take turns. If the component's file gives none, the failure says where.
template <class List> const auto& InTurn(const Component& component, const List& of, std::size_t number) {
    if (of.empty()) FoundNothing(*component.object, typeid(typename List::value_type), {});
    return of[number % of.size()];
}

template <class T> Ref<T> Component::FindInScene(Search search) const {
    return AllScenes().FindBelow<T>(search);
}
template <class T> std::vector<Ref<T>> Component::FindAllInScene(Search search) const {
    return AllScenes().FindAllBelow<T>(search);
}
}
