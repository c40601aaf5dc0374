/*
 * Keeps one tree of scenes under a root object, and beside it a shelf of templates, each read once
 * per file and then shared. Open has to run before a scene is added, because it makes the root
 * that AddEmptyScene adds to. A scene is read into a fresh top object and then woken, while a
 * template is read the same way and left asleep. End destroys the tree, but the shelf and the
 * systems stay until Close.
 */
#include "engine/scene/Scope.h"
#include "engine/base/Guarded.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneReader.h"

namespace engine {

Scope::Scope(Resources searched) : resources(std::move(searched)), shelf(new Object(ownClock)) {
    clock = &ownClock;
}

void Scope::Open(Object& allScenes) {
    root = &allScenes.Add("Scope");
    root->clock = clock;
    kept = &AddEmptyScene("Kept");
}

Scope::~Scope() = default;

// The scope outlives its objects for a moment. What farewells and waiters still add is born dead, under a stand-in.
void Scope::DestroyObjects() {
    root->Destroy();
    root = kept = &shelf->Add("Ended");
    root->Doom();
}

void Scope::Close() {
    Guarded("the end of a scope", [this] { ending.Raise(); });
    EndAll();
    StopAllTweens();
    shelf.reset();
    while (!systems.empty()) { // newest first: it may stand on older ones
        // Off the list before it dies at the end of this round, so that Find cannot meet a
        // half-destroyed system.
        const auto leaving = std::move(systems.back());
        systems.pop_back();
    }
}

Ref<Object> Scope::AddScene(std::string_view path) {
    if (const auto file = resources.Load<JsonFile>(path)) return AddScene(*file);
    Log(LogLevel::Fault, "no scene '" + std::string(path) + "'");
    return {};
}

Ref<Object> Scope::AddScene(const JsonFile& file) {
    Object& top = AddEmptyScene(std::filesystem::path(file.name).filename());
    try {
        SceneReader(*this).Read(file, top);
    } catch (...) {
        LogFailure(std::current_exception(), file.name);
        top.Destroy();
    }
    top.Wake();
    return top;
}

Object& Scope::AddEmptyScene(std::string name) {
    Object& top = root->Add(std::move(name));
    top.isTop = true;
    return top;
}

std::vector<Object*> Scope::Scenes() const {
    if (Ended()) return {};
    auto scenes = root->Children();
    // The kept scene hangs under the root like the others, but is not one that was loaded.
    std::erase(scenes, kept);
    return scenes;
}

Object* Scope::FindTemplate(std::string_view path) {
    const auto file = resources.Load<JsonFile>(path);
    if (!file) return nullptr;
    if (const auto known = templates.find(file); known != templates.end()) return known->second.Get();
    Object& top = shelf->Add(std::filesystem::path(file->name).filename());
    top.isTop = true;
    templates[file] = top; // before it is read: it may name itself
    SceneReader(*this).Read(*file, top);
    return &top;
}

void Scope::StopAllTweens() {
    // Goes over a copy, so that a tween which changes the list by finishing does not upset the
    // loop.
    for (const auto& tween : std::vector(ownClock.tweens)) tween->Finish(false);
}

void Scope::End() {
    if (!Alive()) return;
    Retire();
    SilenceAll();
    DestroyObjects();
}

}
