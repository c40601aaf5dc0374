#include "engine/storage/Files.h"
#include <cerrno>
#include <cstdlib>
#include <fcntl.h>
#include <system_error>
#include <unistd.h>

namespace engine {

namespace {

struct OpenFile {
    const int number;
    ~OpenFile() {
        if (number >= 0) close(number);
    }
};

Failure LastError(const std::filesystem::path& file) {
    const int error = errno;
    return {file.string() + ": " + std::generic_category().message(error)};
}

bool WriteAll(const OpenFile& file, std::string_view content) {
    while (!content.empty()) {
        const ssize_t count = write(file.number, content.data(), content.size());
        if (count >= 0) content.remove_prefix(count);
        else if (errno != EINTR) return false;
    }
    return fdatasync(file.number) == 0;
}

}

Result<std::string> ReadFile(const std::filesystem::path& file) {
    const OpenFile opened{open(file.c_str(), O_RDONLY | O_CLOEXEC)};
    if (opened.number < 0) return LastError(file);
    std::string content;
    char piece[65536];
    while (const ssize_t count = read(opened.number, piece, sizeof piece)) {
        if (count > 0) content.append(piece, count);
        else if (errno != EINTR) return LastError(file);
    }
    return content;
}

Result<> WriteFile(const std::filesystem::path& file, std::string_view content) {
    std::error_code reportedByTheNextStep;
    std::filesystem::create_directories(file.parent_path(), reportedByTheNextStep);
    std::string partial = file.parent_path() / ".partial-XXXXXX";
    const OpenFile opened{mkostemp(partial.data(), O_CLOEXEC)};
    if (opened.number < 0) return LastError(file);
    if (WriteAll(opened, content) && rename(partial.c_str(), file.c_str()) == 0) return {};
    const Failure failure = LastError(file);
    unlink(partial.c_str());
    return failure;
}

TemporaryFolder::TemporaryFolder() {
    std::string name = std::filesystem::temp_directory_path() / "gravik-XXXXXX";
    if (!mkdtemp(name.data())) throw std::system_error(errno, std::generic_category(), name);
    path = name;
}

TemporaryFolder::~TemporaryFolder() {
    std::error_code ignored;
    std::filesystem::remove_all(path, ignored);
}

}
