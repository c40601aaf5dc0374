#include "tools/programs/viewer/Subjects.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "kit/testing/TestHost.h"

using namespace engine;

namespace viewer {

namespace {

// Keeps the test host for as long as the engine runs. There is no catalog to go back to, so the way out closes the window.
class Visit : public System {
public:
    using System::System;

    void Start(const kit::Game& game) {
        host.emplace(game);
        host->left.Subscribe(*this, [](const std::string& how) {
            Log("The game is over: " + how);
            Engine::Current().Quit();
        });
        host->Start();
    }

private:
    std::optional<kit::TestHost> host;
};

Opener Hosted(const kit::Game& game) {
    return [game](Engine& engine) { engine.Get<Visit>().Start(game); };
}

Opener SceneFile(const std::filesystem::path& file, void (*addComponents)(Components&)) {
    return [=](Engine& engine) {
        addComponents(engine.components);
        engine.OpenScope(file.parent_path()).AddScene(file.stem().string());
    };
}

}

Subjects SubjectsOf(const std::string& folder, const std::vector<kit::Game>& games) {
    Subjects subjects{.addComponents = games.front().addComponents};
    for (const kit::Game& game : games) subjects.named.emplace(game.id, Hosted(game));
    subjects.named.emplace(folder, Hosted(games.front()));
    return subjects;
}

Result<Opener> Subjects::Find(const std::string& name) const {
    if (name.ends_with(".json") && std::filesystem::exists(name))
        return SceneFile(std::filesystem::absolute(name), addComponents);
    std::vector<std::string> known;
    for (const auto& [one, opener] : named) {
        if (EqualsIgnoringCase(one, name)) return opener;
        known.push_back(one);
    }
    return Failure{"Nothing is called '" + name + "'. There are: " + Join(known, ", ") +
                   "; or give the name of a folder in games/, or the path of a scene's .json file."};
}

}
