/*
 * Runs the app in a window, from the command line to the exit code. Run sets the data folder
 * before anything else, then finds out whether it is the first instance; a later one hands its
 * link over and ends. The first builds terminal, server, engine, window and app in turn, and while
 * its window runs it takes in the links of later starts. Failures travel back as Results, and main
 * prints them.
 */
#include "app/device/UrlOpener.h"
#include "app/links/SingleInstance.h"
#include "app/root/AppManager.h"
#include "engine/EngineComponents.h"
#include "engine/storage/Folders.h"
#include "engine/window/Window.h"
#include "games/all/AllGames.h"
#include "program/LocalServer.h"
#include "program/Options.h"
#include "program/Reminders.h"
#include "program/Terminal.h"
#include "program/WebPages.h"
#include <iostream>

using namespace engine;
using namespace program;

namespace {

Result<> HandOver(const app::SingleInstance& instance, const Options& options) {
    std::cerr << "The app runs already.\n";
    // Goes out even with an empty link, since the arrival of a message alone tells the first
    // instance that the app was started again.
    return instance.HandOver(Json(Json::Members{{"link", options.link}, {"extra", options.extra}}).Compact());
}

// Whether the app was started again.
bool TakeLinks(app::SingleInstance& instance, app::DeepLinkManager& links) {
    const std::vector<std::string> messages = instance.TakeMessages();
    for (const std::string& message : messages) {
        // A message that does not parse is read as an empty value; it still counts as a start.
        const Json handed = Json::Parse(message).Or({});
        Options{.link = handed["link"].AsText(), .extra = handed["extra"].AsText()}.HandLinkTo(links);
    }
    return !messages.empty();
}

// Has no end of its own and refers to root and server, so both must outlive it. Without the pause
// of one PING_RATE the same failed probe would satisfy the wait at once, and StartIfGone would be
// called over and over.
Task<> KeepOnline(app::AppManager& root, LocalServer* server) {
    const app::ConnectionStatusManager& connection = root.services->networking.ConnectionStatusManager();
    while (true) {
        co_await Until([&connection] { return connection.LatestProbeFailed(); });
        server->StartIfGone();
        co_await RealSeconds(connection.PING_RATE); // until it has looked again
    }
}

Result<> Run(Options options) {
    SetDataFolder(options.data.empty() ? UserDataFolder() : options.data);
    // No notification means nothing to remind of, and the program ends quietly before it looks for
    // another instance or opens a window.
    if (options.remind && (options.notification = Remind()).empty()) return {};
    app::SingleInstance instance(PrivateFolder());
    if (!instance.IsFirst()) return HandOver(instance, options);

    const Terminal terminal(options.logTags);
    LocalServer server(options.devserver, DataFolder() / "devserver");
    app::UrlOpener::SetOpener(app::UrlOpener::OpenOnDesktop);
    ShowPagesWithWebKit();
    Engine engine({.live = true});
    AddEngineComponents(engine.components);
    const auto window = Window::Open(engine, "Gravik", "common/resources/figures/gravik-head.svg");
    if (!window) return Failure{window.Why()};

    app::AppManager& root = app::StartApp(engine, {.games = games::All(),
                                                   .language = options.language,
                                                   .shortcutsFolder = UserDataFolder().parent_path() / "applications",
                                                   .pageKey = options.pageKey,
                                                   .features = options.features});
    KeepOnline(root, &server);
    options.HandLinkTo(root.services->deepLinks);
    app::NotificationCenter& notifications = root.services->notifications;
    // Set when a notification is opened, and cleared by the callback given to the window's Run, so
    // a click is reported once. If links arrive in the same call, the flag stays for the next one.
    bool reminderClicked = false;
    notifications.Due.Subscribe(root, [&](const app::Notification& due) {
        if (!engine.Focused()) app::ShowOnDesktop(notifications, due); // nobody calls a child who plays
    });
    const bool remindsLater = options.data.empty(); // of a family's games, and not of a developer's try
    if (remindsLater) TakeFromSession();
    const Subscription clicks = notifications.Opened.Subscribe([&] { reminderClicked = true; });
    if (!options.notification.empty()) notifications.LastIntentData = ToJsonText(app::PushPayload{options.notification});
    (*window)->Run([&] { return TakeLinks(instance, root.services->deepLinks) || std::exchange(reminderClicked, false); });
    if (remindsLater) HandToSession(notifications, options.devserver);
    return {};
}

}

// Gives 0 after a run, a successful hand-over or the help; 2 for a command line that does not
// parse or has words left over; 1 for a failed run or an exception.
int main(int count, char** words) try {
    const Result<Options> options = Options::Parse({words + 1, words + count});
    // Comes before the check for leftover words, so help is shown even beside a mistyped option.
    if (options && options->help) return std::cout << Options::usage, 0;
    if (!options || !options->others.empty()) {
        std::cerr << (options ? "'" + options->others.front() + "' is no option, or lacks its value" : options.Why()) << "\n"
                  << Options::usage;
        return 2;
    }
    const Result<> ran = Run(*options);
    if (!ran) std::cerr << ran.Why() << "\n";
    return ran ? 0 : 1;
} catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
}
