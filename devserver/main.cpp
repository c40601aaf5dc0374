/*
 * Runs the development server from the command line. The words become Options, a pretend back end
 * is prepared from them, and a server answers for the hosts until SIGINT or SIGTERM arrives. The
 * main thread then only waits, while requests are printed as they come in. Words that cannot be
 * used end the program with 2 and the usage, an exception with 1.
 */
#include "devserver/Hosts.h"
#include "engine/base/Strings.h"
#include "engine/storage/Files.h"
#include <csignal>
#include <iostream>

using namespace devserver;

namespace {

constexpr const char* usage = R"(tools/devserver [FOLDER] [--port PORT] [--data FOLDER] [--misbehave PATH HOW]... [back end]
  Without a FOLDER it serves the app's content hosts. With --data its users and their progress are kept there.
  PATH  /a/b.png, or '/a/*' for all that begin so
  HOW   late:SECONDS, never, cut, stall, drip, endless, empty, wrong, login, status:CODE, times:COUNT; several with commas
The back end: --unsupported VERSION refuses that version; --experiments FILE and --catalog FILE are its answers
While it runs: /devserver/misbehave?path=PATH&how=HOW, /devserver/behave?path=PATH, /devserver/count?path=PATH
)";

struct Options {
    std::filesystem::path folder, data;
    std::vector<std::string> unsupportedVersions;
    std::optional<std::string> experiments, catalog;
    int port = 8470; // where the packaged admin settings look for the hosts
    // Keyed by path, so a later --misbehave for the same path replaces the earlier one.
    std::map<std::string, Trouble> troubles;
};

// An option takes its values by moving `at` forward, after asking whether enough words are left.
// One that lacks its value falls through to the last branches and is refused there, unless a
// folder has that name.
engine::Result<Options> ReadOptions(const std::vector<std::string>& words) {
    Options options;
    for (std::size_t at = 0; at < words.size(); ++at) {
        const std::string& word = words[at];
        if (word == "--port" && at + 1 < words.size()) {
            options.port = engine::ParseInt(words[++at]).value_or(-1);
        } else if (word == "--misbehave" && at + 2 < words.size()) {
            const std::string& path = words[++at];
            const auto trouble = Trouble::Parse(words[++at]);
            if (!trouble) return engine::Failure{trouble.Why()};
            options.troubles[path] = *trouble;
        } else if (word == "--unsupported" && at + 1 < words.size()) {
            options.unsupportedVersions.push_back(words[++at]);
        } else if (word == "--data" && at + 1 < words.size()) {
            options.data = words[++at];
        } else if ((word == "--experiments" || word == "--catalog") && at + 1 < words.size()) {
            // Read at once, so a file that cannot be read ends the program before any server
            // starts.
            const auto text = engine::ReadFile(words[++at]);
            if (!text) return engine::Failure{text.Why()};
            (word == "--catalog" ? options.catalog : options.experiments) = *text;
        } else if (std::filesystem::is_directory(word)) options.folder = word;
        else return engine::Failure{"'" + word + "' is neither an option nor a folder"};
    }
    return options;
}

// Sets only what was given; for the rest the back end keeps its own defaults.
void Prepare(PretendBackEnd& backEnd, const Options& options) {
    if (!options.data.empty()) backEnd.KeepIn(options.data);
    for (const std::string& version : options.unsupportedVersions) backEnd.SetVersionSupported(version, false);
    if (options.experiments) backEnd.SetExperiments(*options.experiments);
    if (options.catalog) backEnd.SetCatalog(*options.catalog);
}

void ServeUntilInterrupted(const Options& options) {
    // Blocked before the first thread starts, so that only sigwait sees them.
    sigset_t endings;
    sigemptyset(&endings);
    sigaddset(&endings, SIGINT);
    sigaddset(&endings, SIGTERM);
    // New threads inherit this mask. In a thread without it, a SIGINT would end the process by its
    // default action.
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);

    // Declared before the server that uses it, and so destroyed after it.
    PretendBackEnd backEnd;
    Prepare(backEnd, options);
    DevServer server(options.folder.empty() ? HostsFolder() : options.folder, options.port);
    ServeAllHosts(server, backEnd);
    for (const auto& [path, trouble] : options.troubles) server.Misbehave(path, trouble);
    const auto printing = server.requestArrived.Subscribe([](const Request& request) {
        // Only of the back end's own requests: other services take tokens in their bodies.
        const bool showBody = request.path.starts_with("/v1/users/") && !request.body.empty();
        // Joined into one string first, so that a line is written in one piece, and flushed so
        // that it shows at once in a pipe too.
        std::cout << request.method + " " + request.url.path + (showBody ? " " + request.body : "") + "\n" << std::flush;
    });
    std::cout << "Listening at " << server.Url() << std::endl;
    int ending = 0;
    // Returning from here lets the server and the back end be destroyed in the normal way.
    sigwait(&endings, &ending);
}

}

int main(int count, char** words) try {
    // Leaves out words[0], the program's name.
    const auto options = ReadOptions({words + 1, words + count});
    if (!options) {
        std::cerr << options.Why() << "\n" << usage;
        return 2;
    }
    ServeUntilInterrupted(*options);
} catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
}
