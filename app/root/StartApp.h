// Starts the app in an engine. It then runs with that engine's frames, and ends with it.
#pragma once
#include "app/records/Language.h"
#include "kit/Game.h"
#include <filesystem>
#include <functional>
#include <memory>
#include <vector>

namespace engine {
class Engine;
}

namespace app {

class AppManager;
class IAccountManagerModule;

struct StartOptions {
    std::vector<kit::Game> games; // the built-in and the in-app ones; the app knows no others
    Language language = Language::Eng;
    std::filesystem::path shortcutsFolder; // if not given, one in the data folder
    std::string pageKey;                   // for the local web server; if not given, it is drawn by chance
    std::function<std::unique_ptr<IAccountManagerModule>()> makeAccountModule; // in place of the one that the settings choose
    std::vector<std::string> features;                                         // of the catalog: on, whatever the back end says
};

// Start-up begins with the next frame. The data folder must be chosen by now.
AppManager& StartApp(engine::Engine& engine, StartOptions options);

}
