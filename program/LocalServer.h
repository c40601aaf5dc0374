// Runs devserver beside the app for as long as this lives: if the settings' hosts are on this machine, and none answers there.
#pragma once
#include "engine/network/Url.h"
#include <filesystem>
#include <sys/types.h>

namespace program {

class LocalServer {
public:
    // The server keeps its users and its log in that folder.
    LocalServer(const std::filesystem::path& devserver, const std::filesystem::path& folder);
    LocalServer(const LocalServer&) = delete;
    ~LocalServer();

    // For an app that finds itself offline: it may have used that of another user, which has ended with their app.
    void StartIfGone();

private:
    void Start();
    void WaitUntilItAnswers();

    const std::filesystem::path devserver, folder;
    const std::optional<engine::Url> host; // if it is on this machine
    pid_t process = 0;
};

}
