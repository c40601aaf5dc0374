/*
 * Unpacks ZIP archives with libzip, from a file or from memory. Unpack first checks the entry
 * count, the declared sizes and the free room, then writes the entries in order, and at last syncs
 * them together. Failures travel upwards as results, with the entry's name added on the way. Work
 * that breaks off midway leaves the entries already written in place.
 */
#include "app/content/ZipHelper.h"
#include "common/files/SystemUtils.h"
#include "common/log/Logger.h"
#include "engine/base/Strings.h"
#include "engine/flow/Threads.h"
#include "engine/storage/Files.h"
#include <zip.h>

using namespace engine;
using namespace common;
namespace fs = std::filesystem;

namespace app::ZipHelper {

namespace {

// Owns one open libzip handle. It can be moved but not copied, and exists only for an archive that
// was opened successfully.
class Archive {
public:
    static Result<Archive> OfFile(const fs::path& file) {
        // The start 0 and the length -1 take in the whole file.
        return Open([&](zip_error_t* error) { return zip_source_file_create(file.c_str(), 0, -1, error); });
    }

    // The bytes must outlast the archive.
    static Result<Archive> OfBytes(std::string_view bytes) {
        if (bytes.empty()) return Failure{"the archive is empty"};
        // The 0 tells libzip not to free the buffer, which still belongs to the caller.
        return Open([&](zip_error_t* error) { return zip_source_buffer_create(bytes.data(), bytes.size(), 0, error); });
    }

    int EntryCount() const { return int(zip_get_num_entries(zip.get(), 0)); }

    std::string Name(int entry) const {
        const char* name = zip_get_name(zip.get(), entry, 0);
        return name ? name : "";
    }

    std::uint64_t DeclaredSize(int entry) const {
        zip_stat_t stat;
        // An entry without a known size counts as 0 bytes, so Read refuses it as soon as it yields
        // any content.
        return zip_stat_index(zip.get(), entry, 0, &stat) == 0 ? stat.size : 0;
    }

    // Hands the content over piece by piece, and never more than was declared; a wrong checksum fails at the end.
    Result<> Read(int entry, std::uint64_t largest, const std::function<Result<>(std::string_view)>& take) const {
        const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen_index(zip.get(), entry, 0), zip_fclose);
        if (!file) return Failure{zip_strerror(zip.get())};
        // Counts down what the entry may still deliver. If 100 bytes are declared and pieces of 60
        // and 50 come, 40 are left after the first, and the second is refused before it is handed
        // over.
        std::uint64_t left = DeclaredSize(entry);
        if (left > largest) return Failure{"it is too large"};
        char piece[65536];
        // zip_fread gives 0 at the end, which closes the loop, and a negative number on an error,
        // which must enter it to be reported.
        while (const zip_int64_t count = zip_fread(file.get(), piece, sizeof piece)) {
            if (count < 0) return Failure{zip_file_strerror(file.get())};
            if (std::uint64_t(count) > left) return Failure{"it is longer than it declares"};
            left -= count;
            if (const auto taken = take({piece, std::size_t(count)}); !taken) return taken;
        }
        if (left > 0) return Failure{"it is shorter than it declares"};
        return {};
    }

private:
    // The archive is only read, so it is discarded rather than closed, and nothing is written
    // back.
    explicit Archive(zip_t* opened) : zip(opened, zip_discard) {}

    static Result<Archive> Open(const std::function<zip_source_t*(zip_error_t*)>& makeSource) {
        zip_error_t error;
        zip_error_init(&error);
        zip_source_t* source = makeSource(&error);
        // Once opened, the archive owns the source. If opening fails the source is still ours and
        // must be freed below; libzip accepts null there.
        if (zip_t* opened = source ? zip_open_from_source(source, ZIP_RDONLY, &error) : nullptr) return Archive(opened);
        const Failure failure{zip_error_strerror(&error)};
        zip_source_free(source);
        zip_error_fini(&error);
        return failure;
    }

    std::unique_ptr<zip_t, decltype(&zip_discard)> zip;
};

enum class MissingFolders { AreMade, Fail };

Result<> UnpackEntry(const Archive& archive, int entry, const fs::path& folder, MissingFolders missing) {
    const std::string name = archive.Name(entry);
    const auto target = FileBelow(folder, name);
    if (!target || name.starts_with('/')) return Failure{"it would lie outside the target folder"};
    // A name that ends in a slash is a folder, and is made in both modes. With
    // MissingFolders::Fail it must therefore come before the files inside it, unless the folder
    // already exists.
    if (name.ends_with('/')) return SystemUtils::mkdirp(*target / "");
    if (*target == folder / "." || !target->has_filename()) return Failure{"it names no file"};
    if (missing == MissingFolders::Fail && !SystemUtils::DirectoryExist(target->parent_path()))
        return Failure{"its folder does not exist"};

    PartialFile file(*target);
    // Commit is reached only when Read has gone through to the end, so an entry of the wrong
    // length does not replace an existing file.
    const auto copied = archive.Read(entry, largestContent, [&](std::string_view piece) { return file.Write(piece); });
    return copied ? file.Commit(false) : copied; // a sync for each of a game's thousand files would take seconds
}

Result<> CheckRoom(const Archive& archive, fs::path folder) {
    if (archive.EntryCount() > mostEntries) return Failure{"it has too many entries"};
    std::uint64_t sum = 0;
    // Capping each size keeps the sum from wrapping round: 20,000 entries of 512 MiB and a byte
    // make about 10^13, far below 2^64. The extra byte still lets one oversized entry break the
    // limit by itself.
    for (int entry = 0; entry < archive.EntryCount(); ++entry) sum += std::min(archive.DeclaredSize(entry), largestContent + 1);
    if (sum > largestContent) return Failure{"the content is too large"};
    // The target may not exist yet, so its nearest existing parent is asked for room. If the query
    // fails, fs::space reports the largest possible number, and the unknown room does not stop the
    // work.
    std::error_code unknown;
    while (folder.has_relative_path() && !fs::exists(folder, unknown)) folder = folder.parent_path();
    if (sum > fs::space(folder, unknown).available) return Failure{"there is no room for the content"};
    return {};
}

Result<> Unpack(const Result<Archive>& archive, const fs::path& folder, MissingFolders missing) {
    if (!archive) return Failure{archive.Why()};
    if (const auto room = CheckRoom(*archive, folder); !room) return room;
    std::vector<fs::path> written;
    for (int entry = 0; entry < archive->EntryCount(); ++entry) {
        // Asked between entries, so an entry that has been started is finished first.
        if (WorkersShouldStop()) return Failure{"the app is ending"};
        if (const auto unpacked = UnpackEntry(*archive, entry, folder, missing); !unpacked)
            return Failure{"entry '" + archive->Name(entry) + "': " + unpacked.Why()};
        // FileBelow surely has a value here, since UnpackEntry has already refused names without
        // one.
        written.push_back(*FileBelow(folder, archive->Name(entry)));
    }
    // Makes up for the sync that Commit(false) left out for the single files.
    return SyncFiles(written);
}

Result<std::string> ReadFirstNamed(const Result<Archive>& archive, std::string_view fileName) {
    if (!archive) return Failure{archive.Why()};
    for (int entry = 0; entry < archive->EntryCount(); ++entry) {
        // Only the last part of the name counts: "docs/readme.txt" matches "readme", but not
        // "docs".
        if (!Contains(Split(archive->Name(entry), "/").back(), fileName)) continue;
        std::string bytes;
        const auto read = archive->Read(entry, largestText, [&](std::string_view piece) {
            bytes += piece;
            return Result<>();
        });
        // A match that cannot be read ends the search; later matches are not tried.
        if (!read) return Failure{read.Why()};
        return SystemUtils::DecodeText(bytes);
    }
    // No match is a success with an empty text, so GetFileByName logs nothing for it.
    return std::string();
}

}

Result<> UnzipUpdateArchive(const fs::path& fromPath, const fs::path& toPath) {
    // Made up front because the second attempt below does not create missing folders, and files at
    // the top level need this one.
    Result<> unpacked = SystemUtils::mkdirp(toPath / "");
    if (unpacked) unpacked = Unpack(Archive::OfFile(fromPath), toPath, MissingFolders::AreMade);
    if (unpacked) return {};
    Logger::Error(Format("[ZipHelper.UnzipUpdateArchive] error when unpacking archive from path: {0}. error: {1}",
                         fromPath.string(), unpacked.Why()));
    // Starts again from the first entry and replaces what the first attempt wrote. Its outcome
    // alone is returned; the first error is only in the log.
    return StreamCopyArchive(fromPath, toPath);
}

Result<> StreamCopyArchive(const fs::path& fromPath, const fs::path& toPath) {
    return Unpack(Archive::OfFile(fromPath), toPath, MissingFolders::Fail);
}

Result<> StreamCopyArchiveData(std::string_view data, const fs::path& toPath) {
    return Unpack(Archive::OfBytes(data), toPath, MissingFolders::AreMade);
}

Task<Result<>> StreamCopyArchiveAsync(std::string data, fs::path toPath) {
    // The worker owns the bytes through the capture, because the archive merely views them and
    // they must outlast it.
    return OnWorker([data = std::move(data), toPath = std::move(toPath)] { return StreamCopyArchiveData(data, toPath); });
}

std::string GetFileByName(std::string_view zipData, std::string_view fileName) {
    // An empty text is contained in every name, and would otherwise match the first entry.
    if (fileName.empty()) return "";
    const auto text = ReadFirstNamed(Archive::OfBytes(zipData), fileName);
    if (!text) Logger::Error("[ZipHelper.GetFileByName] error when GetFileByName. error: " + text.Why());
    return text.Or("");
}

}
