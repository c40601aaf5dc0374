/*
 * Reads whole files, and writes them through a temporary neighbour that is renamed over the target
 * once it is complete. WriteFile takes one PartialFile through its life: the constructor opens the
 * neighbour, Write fills it, Commit syncs and renames, and the destructor closes it and unlinks
 * what was not renamed. The first failure stays in the object's state and turns the later steps
 * into no-ops that return it.
 */
#include "engine/storage/Files.h"
#include <cerrno>
#include <cstdlib>
#include <fcntl.h>
#include <system_error>
#include <unistd.h>

namespace engine {

namespace {

constexpr std::string_view partialPrefix = ".partial-";

struct OpenFile {
    const int number;
    ~OpenFile() {
        if (number >= 0) close(number);
    }
};

Failure LastError(const std::filesystem::path& file) {
    // Copied first, because building the text below may change errno.
    const int error = errno;
    return {file.string() + ": " + std::generic_category().message(error)};
}

}

Result<std::string> ReadFile(const std::filesystem::path& file) {
    const OpenFile opened{open(file.c_str(), O_RDONLY | O_CLOEXEC)};
    if (opened.number < 0) return LastError(file);
    std::string content;
    char piece[65536];
    // Zero means the end of the file and ends the loop; -1 counts as true, so failures reach the
    // errno check, and an interrupted read is tried again.
    while (const ssize_t count = read(opened.number, piece, sizeof piece)) {
        if (count > 0) content.append(piece, count);
        else if (errno != EINTR) return LastError(file);
    }
    return content;
}

Result<> WriteFile(const std::filesystem::path& file, std::string_view content) {
    PartialFile partial(file);
    const auto written = partial.Write(content);
    return written ? partial.Commit() : written;
}

PartialFile::PartialFile(std::filesystem::path file) : target(std::move(file)) {
    std::error_code reportedByTheNextStep;
    std::filesystem::create_directories(target.parent_path(), reportedByTheNextStep);
    // In the target's own folder, since a rename cannot cross file systems. mkostemp replaces the
    // six X in place, so partial then holds the real name.
    partial = target.parent_path() / std::string(partialPrefix).append("XXXXXX");
    number = mkostemp(partial.data(), O_CLOEXEC);
    if (number < 0) state = LastError(target);
}

PartialFile::~PartialFile() {
    // Nothing was opened, so there is nothing to close or unlink, although partial already holds a
    // name.
    if (number < 0) return;
    close(number);
    if (!partial.empty()) unlink(partial.c_str());
}

Result<> PartialFile::Write(std::string_view piece) {
    while (state && !piece.empty()) {
        const ssize_t count = write(number, piece.data(), piece.size());
        // The system may take fewer bytes than offered; the rest goes in the next round.
        if (count >= 0) piece.remove_prefix(count);
        else if (errno != EINTR) state = LastError(target);
    }
    return state;
}

Result<> PartialFile::Commit(bool sync) {
    if (!state) return state;
    // The sync comes before the rename, or a power cut could leave the new name on missing data.
    // Clearing partial tells the destructor that the file has moved, so Commit succeeds once per
    // object.
    if ((sync && fdatasync(number) != 0) || rename(partial.c_str(), target.c_str()) != 0) state = LastError(target);
    else partial.clear();
    return state;
}

// All are on their way before the first is waited for. Syncing the whole disk would wait for other programs' data too.
Result<> SyncFiles(const std::vector<std::filesystem::path>& files) {
    // The first round starts the writing (offset and length 0 mean the whole file), the second
    // waits for it.
    for (const bool waits : {false, true})
        for (const std::filesystem::path& file : files) {
            const int number = open(file.c_str(), O_RDONLY | O_CLOEXEC);
            if (number < 0) return LastError(file);
            Result<> synced;
            if (!waits) sync_file_range(number, 0, 0, SYNC_FILE_RANGE_WRITE);
            else if (fdatasync(number) != 0) synced = LastError(file);
            close(number);
            if (!synced) return synced;
        }
    return {};
}

bool IsPartialFile(const std::filesystem::path& file) {
    return file.filename().string().starts_with(partialPrefix);
}

std::optional<std::filesystem::path> FileBelow(const std::filesystem::path& folder, std::string_view path) {
    // System calls would end the path at the zero byte and so open another file than the one
    // checked.
    if (path.find('\0') != path.npos) return std::nullopt;
    // Normalizing leaves ".." in front if the path climbs out: "/a/../b" becomes "b", while
    // "a/../../b" becomes "../b" and is refused. This works on the text alone and does not look at
    // the disk.
    const auto relative = std::filesystem::path(path).relative_path().lexically_normal();
    if (!relative.empty() && *relative.begin() == "..") return std::nullopt;
    return folder / relative;
}

TemporaryFolder::TemporaryFolder() {
    std::string name = std::filesystem::temp_directory_path() / "gravik-XXXXXX";
    if (!mkdtemp(name.data())) throw std::system_error(errno, std::generic_category(), name);
    path = name;
}

TemporaryFolder::~TemporaryFolder() {
    // The overload with an error code reports a failed removal instead of throwing out of a
    // destructor.
    std::error_code ignored;
    std::filesystem::remove_all(path, ignored);
}

}
