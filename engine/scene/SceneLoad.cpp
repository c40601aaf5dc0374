/*
 * Keeps the queue of scene loads and works it off from the engine's frame. LoadScene puts a
 * request at the back and hands out a SceneLoad that shares it. Run takes the front one: it reads
 * the file, stops there while the request is held, destroys the old scenes unless the new one
 * comes on top, and completes the request.
 */
#include "engine/scene/SceneLoad.h"
#include "engine/base/Log.h"
#include "engine/scene/Engine.h"

namespace engine {

void SceneLoad::Activate() const {
    if (request) request->options.held = false;
}

SceneLoad::operator Task<Ref<Object>>() const {
    return request ? request->scene : Ready(Ref<Object>());
}

SceneLoad LoadScene(Owner& asker, std::string name, LoadOptions options) {
    return Engine::Current().loads.Add(asker, std::move(name), options);
}

void SceneLoads::AddContentKey(std::string key, std::filesystem::path folder, std::string path) {
    keys[std::move(key)] = {std::move(folder), std::move(path)};
}

SceneLoad SceneLoads::Add(Owner& asker, std::string name, LoadOptions options) {
    SceneLoad load;
    load.request = waiting.emplace_back(std::make_shared<SceneLoad::Request>());
    load.request->name = std::move(name);
    load.request->options = options;
    // Asks whether a scope was given, not whether it still lives: an ended one must give no scene,
    // not fall back to the asker's.
    if (!options.scope.WasSet()) load.request->options.scope = asker.GetScope();
    asker.Keep(*load.request);
    return load;
}

std::shared_ptr<const JsonFile> SceneLoads::FileOf(const SceneLoad::Request& request) const {
    Resources& resources = request.options.scope->resources;
    const auto content = keys.find(request.name);
    if (content != keys.end()) resources.SearchFirst(content->second.folder);
    auto file = resources.Load<JsonFile>(content == keys.end() ? request.name : content->second.path);
    if (!file) Log(LogLevel::Fault, "no scene '" + request.name + "'");
    return file;
}

void SceneLoads::Run() {
    while (!waiting.empty()) {
        const auto request = waiting.front();
        const Ref<Scope> scope = request->options.scope;
        const auto file = request->dropped || !scope ? nullptr : FileOf(*request);
        request->prepared = bool(file);
        if (file && request->options.held) return;
        waiting.pop_front();
        if (file && !request->options.onTop) Engine::Current().DestroyScenes(*scope);
        // The scope is tested again, because destroying scenes runs callbacks that may have ended
        // it.
        request->scene.Complete(file && scope ? scope->AddScene(*file) : nullptr);
        // Dropped and missing ones take up no frame; the loop goes on to the next.
        if (file) return;
    }
}

}
