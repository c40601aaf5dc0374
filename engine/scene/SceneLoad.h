// Changing scenes. Loads finish in the order in which they were asked for, one a frame, before anything else in that frame.
#pragma once
#include "engine/scene/Scope.h"
#include <deque>

namespace engine {

struct LoadOptions {
    bool onTop = false; // otherwise the others are destroyed first: in a game's scope its own, in the app's scope all
    bool held = false;  // waits for Activate, and so do the loads behind it
    Ref<Scope> scope;   // if not the asker's own
};

// co_await gives the scene; none if the file is missing or the asker was destroyed first.
class SceneLoad {
public:
    SceneLoad() = default;
    // The file is read, and only Activate is missing.
    bool Prepared() const { return request && request->prepared; }
    bool Done() const { return !request || request->scene.Done(); }
    void Activate() const;

    operator Task<Ref<Object>>() const;
    using Awaiter = Task<Ref<Object>>::Awaiter;
    Awaiter operator co_await() const { return Awaiter(*this); }

private:
    friend class SceneLoads;
    struct Request : Belonging {
        void Silence() override { dropped = true; }
        void End() override { dropped = true; }
        std::string name;
        LoadOptions options;
        bool prepared = false, dropped = false;
        Completion<Ref<Object>> scene;
    };
    std::shared_ptr<Request> request;
};

// `name` is the file's path, or a content key.
SceneLoad LoadScene(Owner& asker, std::string name, LoadOptions options = {});

class SceneLoads {
public:
    // Lets a scene that came as content be loaded by its key. Its folder joins the resources of the scope that loads it.
    void AddContentKey(std::string key, std::filesystem::path folder, std::string path);

    SceneLoad Add(Owner& asker, std::string name, LoadOptions options);
    // For the engine's frame.
    void Run();

private:
    struct Content {
        std::filesystem::path folder;
        std::string path;
    };
    std::shared_ptr<const JsonFile> FileOf(const SceneLoad::Request& request) const;

    std::map<std::string, Content> keys;
    std::deque<std::shared_ptr<SceneLoad::Request>> waiting;
};

}
