// Runs devserver beside the app for as long as this lives: if the settings' hosts are on this machine, and none answers there.
#pragma once
#include <filesystem>
#include <sys/types.h>

namespace program {

class LocalServer {
public:
    // Before the first thread. The server keeps its users and its log in that folder.
    LocalServer(const std::filesystem::path& devserver, const std::filesystem::path& folder);
    LocalServer(const LocalServer&) = delete;
    ~LocalServer();

private:
    void WaitUntilItAnswers(const std::string& host);

    pid_t process = 0;
};

}
