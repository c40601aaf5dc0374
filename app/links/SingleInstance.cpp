#include "app/links/SingleInstance.h"
#include "engine/base/Strings.h"
#include <climits>
#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

using namespace engine;

namespace app {

// One named pipe is both the lock and the letter box. What nobody has read goes when its last holder closes it.
SingleInstance::SingleInstance(const std::filesystem::path& folder) {
    const std::filesystem::path path = folder / "running";
    mkfifo(path.c_str(), 0600);
    pipe = open(path.c_str(), O_RDWR | O_NONBLOCK | O_CLOEXEC);
    if (pipe < 0) throw std::system_error(errno, std::generic_category(), path);
    first = flock(pipe, LOCK_EX | LOCK_NB) == 0;
}

SingleInstance::~SingleInstance() {
    close(pipe);
}

Result<> SingleInstance::HandOver(const std::string& message) const {
    const std::string line = message + "\n";
    if (line.size() > PIPE_BUF)
        return Failure{"That is too long to hand over."}; // up to there, it is written whole or not at all
    if (write(pipe, line.data(), line.size()) < 0) return Failure{"The running app does not listen."};
    return {};
}

std::vector<std::string> SingleInstance::TakeMessages() {
    char piece[PIPE_BUF];
    for (ssize_t size; (size = read(pipe, piece, sizeof piece)) > 0;) unfinished.append(piece, size);
    std::vector<std::string> lines = Split(unfinished, "\n");
    unfinished = lines.back();
    lines.pop_back();
    return lines;
}

}
