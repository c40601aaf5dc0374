/*
 * Resolves a name to an Opener, a function that fills an engine later, once its caller has made
 * one. Find tries an existing scene file first, then the named things, then the games. A game's
 * own name runs it in a test host, which Visit keeps alive inside the engine, while "GAME:Scene"
 * loads just that scene.
 */
#include "tools/programs/viewer/Subjects.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/device/Display.h"
#include "engine/drawing/Camera.h"
#include "kit/testing/TestHost.h"

using namespace engine;

namespace viewer {

namespace {

// Keeps the test host for as long as the engine runs. There is no catalog to go back to, so the way out closes the window.
class Visit : public System {
public:
    using System::System;

    // The record, the progress and the way out are all set before the host starts, so that the
    // game finds them from its beginning.
    void Start(const kit::Game& game, const Launch& launch) {
        host.emplace(game);
        launch.LayOver(host->record);
        if (launch.progress) host->SetProgress(*launch.progress);
        host->left.Subscribe(*this, [](const std::string& how) {
            Log("The game is over: " + how);
            Engine::Current().Quit();
        });
        host->Start();
    }

private:
    std::optional<kit::TestHost> host;
};

Opener Hosted(const kit::Game& game, const Launch& launch) {
    // Captures copies, so the opener does not depend on the caller's game and launch staying
    // alive.
    return [=](Engine& engine) {
        Display& display = engine.Get<Display>();
        display.Request(ScreenOrientation::LandscapeLeft); // as the app does before a game
        display.autoRotation.portrait = false;
        engine.Get<Visit>().Start(game, launch);
    };
}

Opener SceneOf(const kit::Game& game, const std::string& scene) {
    return [=](Engine& engine) {
        kit::AddKitComponents(engine.components);
        game.addComponents(engine.components);
        Scope& scope = engine.OpenScope(game.folders);
        scope.AddScene(scene);
        // Asked after the scene is added, so that a camera of its own wins; a template may have
        // none.
        if (!Camera::Main()) scope.AddEmptyScene("Camera").Add<Camera>().background = Color::Hex(0xA9E1FA);
    };
}

Opener SceneFile(const std::filesystem::path& file, void (*addComponents)(Components&)) {
    return [=](Engine& engine) {
        addComponents(engine.components);
        // For "x/Title.json", the folder x is opened and the scene "Title" added from it.
        engine.OpenScope(file.parent_path()).AddScene(file.stem().string());
    };
}

}

Subjects SubjectsOf(const std::string& folder, const std::vector<kit::Game>& games) {
    // There must be at least one game; its components also serve scene files opened by path.
    Subjects subjects{.addComponents = games.front().addComponents};
    for (const kit::Game& game : games) subjects.games.emplace(game.id, game);
    // If a game already has the folder's name as its id, emplace leaves that entry as it is.
    subjects.games.emplace(folder, games.front());
    return subjects;
}

Result<Opener> Subjects::Find(const std::string& name, const Launch& launch) const {
    // A .json name that is not on disk goes on to the lookups below.
    if (name.ends_with(".json") && std::filesystem::exists(name))
        return SceneFile(std::filesystem::absolute(name), addComponents);
    std::vector<std::string> known;
    for (const auto& [one, opener] : named) {
        if (EqualsIgnoringCase(one, name)) return opener;
        known.push_back(one);
    }
    for (const auto& [one, game] : games) {
        if (EqualsIgnoringCase(one, name)) return Hosted(game, launch);
        // For a game "chess", "Chess:Board" matches up to the colon and "Board" is left. Case is
        // ignored in the game's name only; the scene's name is passed on as typed.
        if (EqualsIgnoringCase(one + ":", name.substr(0, one.size() + 1))) return SceneOf(game, name.substr(one.size() + 1));
        known.push_back(one);
    }
    return Failure{"Nothing is called '" + name + "'. There are: " + Join(known, ", ") +
                   "; or give the name of a folder in games/, or the path of a scene's .json file."};
}

}
