#include "tools/programs/viewer/Subjects.h"
#include "engine/Log.h"
#include "engine/Strings.h"
#include "games/memory/Memory.h"
#include "kit/TestHost.h"
#include "tools/programs/gallery/Gallery.h"

using namespace engine;

namespace viewer {

namespace {

// A game's room also goes into USES in CMakeLists.txt.
std::vector<kit::Game> Games() {
    return {CasualGames::Memory::Description()};
}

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

std::map<std::string, Opener> Subjects() {
    std::map<std::string, Opener> all;
    for (const kit::Game& game : Games()) all.emplace(game.id, [game](Engine& engine) { engine.Get<Visit>().Start(game); });
    all.emplace("gallery", [](Engine& engine) { gallery::Open(engine); });
    for (const std::string& exhibit : gallery::Exhibits())
        all.emplace(exhibit, [exhibit](Engine& engine) { gallery::Open(engine, exhibit); });
    return all;
}

Opener SceneFile(const std::filesystem::path& file) {
    return [file](Engine& engine) {
        gallery::AddComponents(engine.components);
        engine.OpenScope(file.parent_path()).AddScene(file.stem().string());
    };
}

}

Result<Opener> FindSubject(const std::string& name) {
    if (name.ends_with(".json") && std::filesystem::exists(name)) return SceneFile(std::filesystem::absolute(name));
    std::vector<std::string> known;
    for (const auto& [one, opener] : Subjects()) {
        if (EqualsIgnoringCase(one, name)) return opener;
        known.push_back(one);
    }
    return Failure{"Nothing is called '" + name + "'. There are: " + Join(known, ", ") +
                   "; or give the path of a scene's .json file."};
}

}
