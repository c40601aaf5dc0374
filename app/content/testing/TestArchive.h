// Packs archives for tests and measurements, with any names at all.
#pragma once
#include <filesystem>
#include <sys/stat.h>
#include <vector>
#include <zip.h>

namespace app {

struct TestEntry {
    std::string name, content;
    bool isLink = false;
};

inline void PackTestArchive(const std::filesystem::path& file, const std::vector<TestEntry>& entries) {
    zip_t* archive = zip_open(file.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    for (const TestEntry& entry : entries) {
        // The final 0 leaves the buffer with the caller, and libzip reads it only in zip_close, so
        // the entries must live until then.
        zip_source_t* content = zip_source_buffer(archive, entry.content.data(), entry.content.size(), 0);
        const zip_int64_t index = zip_file_add(archive, entry.name.c_str(), content, ZIP_FL_ENC_UTF_8);
        // Unix keeps the file mode in the upper 16 bits; the content of a link is its destination.
        if (entry.isLink) zip_file_set_external_attributes(archive, index, 0, ZIP_OPSYS_UNIX, unsigned(S_IFLNK | 0777) << 16);
    }
    if (zip_close(archive) != 0) throw std::runtime_error(zip_strerror(archive));
}

}
