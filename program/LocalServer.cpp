/*
 * Starts devserver as a child process when the settings name a host on this machine and nothing
 * answers there, and ends it with the object. The field process ties the methods together: it is 0
 * while there is no child to signal or wait for. The constructor waits about ten seconds at most
 * for an answer, while StartIfGone does not wait.
 */
#include "program/LocalServer.h"
#include "common/settings/AdminData.h"
#include "engine/base/Log.h"
#include "engine/network/Http.h"
#include <csignal>
#include <fcntl.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace engine;
using namespace std::chrono_literals;

namespace program {

namespace {

std::optional<Url> HostOnThisMachine() {
    const common::ConnectionsData& hosts = common::AdminData::Instance().connectionsData;
    for (const std::string& host : {hosts.ApiHost, hosts.ClusterHost})
        if (const auto url = Url::Parse(host); url && url->IsLoopback() && url->port) return *url;
    return std::nullopt;
}

bool Answers(const std::string& host) {
    return SendHttp({.url = host + "/connection", .timeout = 2}).Arrived();
}

// fork gives -1 on failure, which becomes 0, the value for no child.
pid_t Launch(const char* const* arguments, const std::filesystem::path& log) {
    const pid_t process = fork();
    if (process != 0) return std::max(process, 0);
    prctl(PR_SET_PDEATHSIG, SIGTERM); // also an app that is killed leaves no server behind
    const int output = open(log.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    // The copy made by dup2 lacks close-on-exec, so the log stays open in the server.
    dup2(output, STDOUT_FILENO);
    execv(arguments[0], const_cast<char* const*>(arguments));
    // _exit, since exit would run the app's own exit handlers in the forked child.
    _exit(1);
}

}

LocalServer::LocalServer(const std::filesystem::path& devserver, const std::filesystem::path& folder)
    : devserver(devserver), folder(folder), host(HostOnThisMachine()) {
    if (devserver.empty() || !host || Answers(host->Origin())) return;
    Start();
    WaitUntilItAnswers();
}

LocalServer::~LocalServer() {
    // kill with 0 would signal the whole process group, the app included.
    if (!process) return;
    kill(process, SIGTERM);
    waitpid(process, nullptr, 0);
}

void LocalServer::StartIfGone() {
    const bool runs = process && waitpid(process, nullptr, WNOHANG) == 0;
    if (!devserver.empty() && host && !runs) Start();
}

// Where another server has the port, this one ends at once.
void LocalServer::Start() {
    std::filesystem::create_directories(folder);
    const std::string port = std::to_string(*host->port);
    const char* const arguments[] = {devserver.c_str(), "--port", port.c_str(), "--data", folder.c_str(), nullptr};
    process = Launch(arguments, folder / "requests.log");
}

void LocalServer::WaitUntilItAnswers() {
    for (const auto end = std::chrono::steady_clock::now() + 10s; process && std::chrono::steady_clock::now() < end;) {
        if (Answers(host->Origin())) return;
        // The ended child is reaped here, so its number must be forgotten; this also ends the loop
        // early.
        if (waitpid(process, nullptr, WNOHANG) == process) process = 0;
        std::this_thread::sleep_for(5ms);
    }
    Log(LogLevel::Fault, "devserver does not answer at " + host->Origin() + "; the app starts offline.");
}

}
