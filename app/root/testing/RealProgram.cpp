/*
 * Runs the built program as a child process, with a devserver and a display of its own, and
 * follows it from outside through its log file. The constructor forks and starts it; the queries
 * read the whole log anew at each call, and Until polls a condition built from them. The process
 * id is shared state: EndsWell sets it to 0 once the child is reaped, so the destructor does not
 * signal an id that may belong to another process by then.
 */
#include "app/root/testing/RealProgram.h"
#include "engine/base/Strings.h"
#include "engine/device/TestXvfb.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include <csignal>
#include <fcntl.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace engine;
using namespace std::chrono_literals;

namespace app {

static std::filesystem::path LogFile() {
    return DataFolder() / "program.log";
}

RealProgram::RealProgram(const std::string& link) {
    const auto programs = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    const std::string program = programs / "gravik", devserver = programs / "devserver", data = DataFolder(), log = LogFile();
    const std::string display = "DISPLAY=" + TestXvfb();
    process = fork();
    if (process != 0) return;
    // The kernel kills the child when its parent dies, so a crashed test leaves no program
    // running. The setting survives execl.
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    dup2(open(log.c_str(), O_WRONLY | O_CREAT | O_APPEND, 0600), STDERR_FILENO);
    // With an empty link the first nullptr already ends the argument list.
    execl("/usr/bin/env", "env", "SDL_VIDEODRIVER=x11", display.c_str(), program.c_str(), "--data", data.c_str(), "--devserver",
          devserver.c_str(), "--log", "Client", link.empty() ? nullptr : link.c_str(), nullptr);
    // Reached only if execl failed. _exit skips the exit handlers and buffers copied from the
    // parent.
    _exit(127);
}

RealProgram::~RealProgram() {
    if (process > 0 && kill(process, SIGKILL) == 0) waitpid(process, nullptr, 0);
}

std::string RealProgram::Log() {
    return ReadFile(LogFile()).Or("");
}

int RealProgram::Count(const std::string& piece) {
    // One piece more than there are separators: two occurrences split the log into three.
    return int(Split(Log(), piece).size()) - 1;
}

bool RealProgram::IsIn(const std::string& state) {
    // Takes the word after the last marker and matches any part of it, so a piece of a state's
    // name is enough.
    const std::string last = Split(Log(), "= mvu.Model+").back();
    return Split(last, " ").front().find(state) != std::string::npos;
}

bool RealProgram::Until(const std::function<bool()>& condition) {
    for (const auto end = std::chrono::steady_clock::now() + 180s; !condition(); std::this_thread::sleep_for(50ms))
        if (std::chrono::steady_clock::now() > end) return false;
    return true;
}

void RealProgram::Terminate() const {
    kill(process, SIGTERM);
}

bool RealProgram::EndsWell() {
    int status = -1;
    // With WNOHANG waitpid gives 0 while the child still runs, so Until keeps asking. A status of
    // 0 means a normal exit with code 0, not an end by a signal.
    if (!Until([&] { return waitpid(process, &status, WNOHANG) == process; })) return false;
    process = 0;
    return status == 0;
}

}
