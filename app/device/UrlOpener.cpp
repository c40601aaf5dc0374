/*
 * Checks an address, then hands its parsed form to the opener that was set. OpenOnDesktop fits
 * that role and starts xdg-open without waiting for it. Unopened is raised when the opener fails
 * at once, or later from a waiting thread.
 */
#include "app/device/UrlOpener.h"
#include "engine/flow/Threads.h"
#include "engine/network/Url.h"
#include <cstring>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace engine;
using namespace std::chrono_literals;

namespace app::UrlOpener {

namespace {
// While this is empty, Open fails and raises Unopened.
Opener current;
}

Result<> Open(const std::string& url) {
    const Result<Url> address = Url::ParseAny(url);
    if (!address) return Failure{address.Why()};
    const bool web = address->IsWeb() && !address->host.empty();
    // A refused address returns here without raising Unopened.
    if (!web && address->scheme != "mailto") return Failure{"only web and mail addresses are opened"};
    const Result<> opened = current ? current(address->ToString()) : Failure{"there is nothing to open addresses with"};
    if (!opened) Unopened.Raise(address->ToString());
    return opened;
}

void SetOpener(Opener opener) {
    current = std::move(opener);
}

Result<> OpenOnDesktop(const std::string& url) {
    // A second tap, or a page that asks on and on.
    static std::chrono::steady_clock::time_point last;
    const auto now = std::chrono::steady_clock::now();
    // Dropped requests renew the time too: of taps at 0, 1, 2 and 3 seconds only the first opens
    // anything. They still count as success.
    if (now - std::exchange(last, now) < 2s) return {};
    const char* const arguments[] = {"xdg-open", url.c_str(), nullptr};
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_addclosefrom_np(&files, 3); // a browser outlives the app, and must not keep its ports
    pid_t opener = 0;
    const int error = posix_spawnp(&opener, arguments[0], &files, nullptr, const_cast<char* const*>(arguments), environ);
    posix_spawn_file_actions_destroy(&files);
    if (error) return Failure{std::string("xdg-open: ") + std::strerror(error)};
    std::thread([opener, url] {
        const auto start = std::chrono::steady_clock::now();
        int status = 0;
        // Also collects the ended child, which would otherwise stay a zombie.
        waitpid(opener, &status, 0);
        // One that ends later was a browser, which is the parent's to close.
        const bool atOnce = std::chrono::steady_clock::now() - start < 15s;
        if (status && atOnce) Post([url] { Unopened.Raise(url); });
    }).detach();
    return {};
}

}
