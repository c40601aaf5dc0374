/*
 * Runs a subject either live in a window or on a virtual clock that takes pictures. Open strips
 * the launch options, picks the mode, finds the subject and hands its opener to PlayInWindow or
 * TakePictures. Errors travel up as a Result to Run, which prints them and turns them into the
 * exit code.
 */
#include "tools/programs/viewer/Viewer.h"
#include "engine/EngineComponents.h"
#include "engine/base/Log.h"
#include "engine/storage/Folders.h"
#include "engine/window/Window.h"
#include "tools/programs/viewer/Shoot.h"
#include <cstdio>

using namespace engine;

namespace viewer {

namespace {

constexpr const char* usage = "./play [NAME] [OPTION]...\n"
                              "tools/picture NAME FILE.png [OPTION]...\n"
                              "The head of tools/picture lists the options.";

Result<> PlayInWindow(const Opener& open) {
    SetDataFolder(UserDataFolder());
    Engine engine({.live = true});
    AddEngineComponents(engine.components);
    const auto window = Window::Open(engine, "Gravik", "common/resources/figures/gravik-head.svg");
    if (!window) return Failure{window.Why()};
    // Comes after the window, so that without one no game is started.
    open(engine);
    (*window)->forDevelopers = true;
    (*window)->Run();
    return {};
}

Result<> TakePictures(const Opener& open, const std::vector<std::string>& words) {
    const auto shoot = Shoot::Parse(words);
    if (!shoot) return Failure{shoot.Why() + "\n" + usage};
    // Static, because the handler captures nothing, and atomic, as workers may log too.
    static std::atomic<int> faults = 0;
    SetLogHandler([](LogLevel level, std::string_view text) {
        faults += level == LogLevel::Fault;
        std::fprintf(stderr, "%s: %.*s\n", NameOf(level).c_str(), int(text.size()), text.data());
    });
    Rehearsal game({.screenSize = shoot->size});
    open(game);
    if (auto played = shoot->Play(game); !played) return played;
    // The pictures are already written by now, but a fault, such as a tap that found no object,
    // still fails the run.
    if (faults > 0) return Failure{"There were faults; see above."};
    return {};
}

Result<> Open(const Subjects& subjects, std::vector<std::string> words) {
    // Must come first: the words are counted below without the launch options, so "play NAME
    // --language ru" is down to two.
    const auto launch = Launch::Take(words);
    if (!launch) return Failure{launch.Why()};
    const bool plays = words.size() == 2 && words[0] == "play";
    const bool pictures = words.size() >= 2 && words[0] == "picture";
    if (!plays && !pictures) return Failure{usage};
    const auto open = subjects.Find(words[1], *launch);
    if (!open) return Failure{open.Why()};
    // Opening and playing may throw; that too ends as a message and exit code 1.
    try {
        return plays ? PlayInWindow(*open) : TakePictures(*open, {words.begin() + 2, words.end()});
    } catch (...) {
        return Failure{Describe(std::current_exception())};
    }
}

}

int Run(const Subjects& subjects, const std::vector<std::string>& words) {
    const Result<> result = Open(subjects, words);
    if (!result) std::fprintf(stderr, "%s\n", result.Why().c_str());
    return result ? 0 : 1;
}

}
