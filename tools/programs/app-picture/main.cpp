// tools/picture app FILE.png …: the whole app without a window, with a devserver of its own in this process.
#include "app/links/SingleInstance.h"
#include "app/root/testing/TestApp.h"
#include "games/all/AllGames.h"
#include "program/Options.h"
#include "program/Terminal.h"
#include "tools/programs/viewer/Shoot.h"
#include <iostream>

using namespace engine;

namespace {

// The stored configuration names the server's port, so a data folder keeps the one that it had.
void StartHosts(std::optional<app::LocalHosts>& hosts) {
    const std::filesystem::path folder = DataFolder() / "devserver";
    try {
        // A port file that is absent or holds no number reads as 0.
        hosts.emplace(ParseInt(ReadFile(folder / "port").Or("")).value_or(0));
    } catch (const std::exception&) {
        // Reached when the hosts cannot be made with the stored port, for instance because it is
        // taken. The port actually in use is then written back for the next run.
        hosts.emplace();
    }
    (void)WriteFile(folder / "port", ToText(hosts->server.Port()));
    hosts->backEnd.KeepIn(folder);
}

Result<> TakePictures(const std::vector<std::string>& words) {
    Result<program::Options> options = program::Options::Parse(words);
    if (!options) return Failure{options.Why()};
    // Both flags are taken out of the leftover words first, because Shoot parses all that remain.
    const bool offline = std::erase(options->others, "--offline"), onboarded = std::erase(options->others, "--onboarded");
    const auto shoot = viewer::Shoot::Parse(options->others);
    if (!shoot) return Failure{shoot.Why()};

    if (!options->data.empty()) SetDataFolder(options->data);
    const app::SingleInstance instance(PrivateFolder());
    if (!instance.IsFirst()) return Failure{"An app works in that folder already."};
    const program::Terminal terminal(options->logTags);
    std::optional<app::LocalHosts> hosts;
    StartHosts(hosts);
    // The server is started even for this and then stopped, so its port is settled and stored, yet
    // nothing answers there.
    if (offline) hosts->server.Stop();
    if (onboarded) app::TestApp::SkipOnboarding();

    Rehearsal game({.screenSize = shoot->size});
    const app::StartOptions start{.games = games::All(), .language = options->language, .features = options->features};
    options->HandLinkTo(app::StartApp(game, start).services->deepLinks);
    // The result is held back until the app has quit, so that faults during quitting count too.
    // Any fault outweighs pictures that were taken well, and main then returns 1.
    const Result<> played = shoot->Play(game);
    game.Quit();
    return terminal.Faults() > 0 ? Failure{"There were faults; see above."} : played;
}

}

int main(int count, char** words) {
    const Result<> taken = TakePictures({words + 1, words + count});
    if (!taken) std::cerr << taken.Why() << "\n";
    return taken ? 0 : 1;
}
