// The top of a playground's scene: what is in it, where it ends, and what all its things ask for.
#pragma once
#include "engine/drawing/Camera.h"
#include "games/sandbox/Draggable.h"
#include "games/sandbox/SortOrder.h"

namespace shared {
class CameraPan;
}

namespace sandbox {

class Attachable;
class CatAttachable;
class Container;

// Anything may be destroyed at any time, so the list forgets the dead before it is read.
template <class T> class Roll {
public:
    void Add(T& member) { members.push_back(member); }
    std::vector<engine::Ref<T>>& All() {
        std::erase_if(members, [](const engine::Ref<T>& member) { return !member; });
        return members;
    }

private:
    std::vector<engine::Ref<T>> members;
};

class GameLoop : public engine::Component {
public:
    static GameLoop& Of(const engine::Component& member) { return *member.object->FindAbove<GameLoop>(); }

    engine::Event<> interacted; // a press on anything that answers

    void Settings(engine::SettingList& list) override;
    void Update() override;

    bool IsOnScreen(const engine::Object& thing) const;
    // An empty id is silence.
    void Play(const std::string& id) const;
    void PlayIfSeen(const engine::Object& thing, const std::string& id) const;
    // All kittens share one voice, and a sound never restarts itself.
    void PlayMeow(const std::string& id);
    void PlayPoof(engine::Vector at) { object->Add(puff, at); }
    void PlaySplash(float x) { object->Add(splash, engine::Vector{x, sea.max.y}); }

    engine::Ref<engine::Camera> camera;
    engine::Box area;                       // things stay inside; its bottom is the floor
    engine::Box sea;                        // from the lowest place of a floating thing up to the surface
    std::map<std::string, SortOrder> bands; // by type of thing
    Spawner sandForms;                      // of all moulds together, for the rod brings ever new ones

    Roll<Draggable> draggables;
    Roll<Attachable> attachables;
    Roll<CatAttachable> catAttachables;
    Roll<Container> containers;
    engine::Ref<Grip> dragged;

private:
    struct ContainerSlot {
        void Settings(engine::SettingList& list);
        int back = 0, attachment = 0, front = 0;
    };

    std::vector<ContainerSlot> containerSlots; // for the lowest container first
    engine::Template<> puff, splash;
    std::string meow;
};

// Keeps the view on the ground, and moves it after whatever is carried towards an edge.
class MapDrag : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;

private:
    void FitLimits();

    engine::Ref<shared::CameraPan> pan;
    engine::Ref<engine::Object> pinnedToTop;
    engine::Template<> sparkles;
};

}
