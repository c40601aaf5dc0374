/*
 * Passes scheduled reminders to systemd's user timers and, when such a timer starts the program
 * again, shows what is due. HandToSession makes one unit with a time for each reminder, whose
 * command ends in --remind. TakeFromSession stops those timers by the prefix of the unit's name,
 * so the two names must agree. Remind runs an engine of its own until a reminder is clicked or no
 * bubble is left open.
 */
#include "program/Reminders.h"
#include "app/reminders/NotificationManager.h"
#include "engine/base/Log.h"
#include "engine/flow/Threads.h"
#include "engine/scene/Engine.h"
#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace engine;
using namespace std::chrono_literals;

namespace program {

namespace {

// Whether it ended well. What it says is for nobody.
bool Run(std::vector<std::string> words) {
    // These point into words, which is why it is taken by value and must not change until the
    // spawn.
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    for (const int output : {STDOUT_FILENO, STDERR_FILENO})
        posix_spawn_file_actions_addopen(&files, output, "/dev/null", O_WRONLY, 0);
    pid_t process = 0;
    // First the spawn's error, then the child's wait status; both are 0 on success.
    int status = posix_spawnp(&process, arguments[0], &files, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&files);
    if (status == 0) waitpid(process, &status, 0);
    return status == 0;
}

}

void HandToSession(const app::NotificationCenter& reminders, const std::string& devserver) {
    // Without a time, systemd-run would start the command at once.
    if (reminders.Scheduled().empty()) return;
    const std::string unit = "gravik-reminders-" + std::to_string(getpid());
    std::vector<std::string> words{"systemd-run", "--user", "--collect", "--unit", unit};
    for (const char* name : {"DISPLAY", "WAYLAND_DISPLAY", "XAUTHORITY", "XDG_DATA_HOME", "LANG"})
        if (std::getenv(name)) words.insert(words.end(), {"--setenv", name});
    for (const app::Notification& one : reminders.Scheduled())
        words.insert(words.end(), {"--on-calendar", one.FireTime.ToLocal().ToString()});
    words.insert(words.end(), {std::filesystem::read_symlink("/proc/self/exe"), "--devserver", devserver, "--remind"});
    if (!Run(words)) LogWarning("The desktop's session has no timers, so it reminds nobody of the app.");
}

void TakeFromSession() {
    // There is no shell here, so systemctl itself matches the pattern.
    StartOnWorker([] { Run({"systemctl", "--user", "stop", "gravik-reminders-*.timer"}); });
}

std::string Remind() {
    Engine engine;
    app::NotificationCenter reminders;
    std::vector<Task<>> bubbles;
    std::string clicked;
    reminders.Due.Subscribe(reminders, [&](const app::Notification& due) { bubbles.push_back(ShowOnDesktop(reminders, due)); });
    reminders.Opened.Subscribe(reminders, [&] {
        clicked = FromJsonText<app::PushPayload>(*reminders.LastIntentData).Or({}).NotificationKey;
    });
    const auto open = [&] { return !std::ranges::all_of(bubbles, &Task<>::Done); };
    // At least five seconds, so that due reminders have time to arrive, then for as long as a
    // bubble is open; a click ends it sooner.
    for (const auto start = std::chrono::steady_clock::now(); std::chrono::steady_clock::now() < start + 5s || open();) {
        if (!clicked.empty()) break;
        engine.Frame(0.1f);
        std::this_thread::sleep_for(100ms);
    }
    return clicked;
}

}
