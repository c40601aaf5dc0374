/*
 * Measures two ways in which content reaches the app: asking again for an address that is already
 * in the store, and unpacking a game's archive. The first runs against a local server, whose
 * request count shows whether the cache answered. The second is compared with a plain libzip loop
 * that writes and syncs the same files.
 */
#include "app/content/ContentStore.h"
#include "app/content/ZipHelper.h"
#include "app/content/testing/TestArchive.h"
#include "app/network/BaseNetworkingService.h"
#include "devserver/DevServer.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "engine/scene/Engine.h"
#include "engine/storage/Files.h"
#include "tools/programs/bench/Bench.h"
#include <fstream>

using namespace engine;
using namespace app;
namespace fs = std::filesystem;

namespace bench {

namespace {

void CachedAddress(Bench& bench) {
    const Engine engine;
    const TemporaryFolder folder;
    devserver::DevServer server;
    server.Serve("/games/picture.png", "pixels");
    BaseNetworkingService network(server.Url());
    ContentStore store(folder.Path());
    store.InjectDependencies(network.ConnectionStatusManager());
    const auto ask = [&] { store.requests.RequireWebDependencyCacheBlocking(server.Url("/games/picture.png"), 1, false); };
    // The first request fills the cache outside the measured time. The server then forgets it, so
    // the count below covers repeated requests alone.
    ask();
    server.ForgetRequests();
    bench.Time("a cached address", 0.1, ask);
    bench.Count("a cached address: requests to the server", 0, server.Count());
}

// Like a web game: many small scripts and pictures, and a few large files.
std::vector<TestEntry> GameFiles() {
    std::vector<TestEntry> entries;
    for (int index = 0; index < 100; ++index) {
        // Indices 0, 25, 50 and 75 become files of 1 MB and the other 96 files of 20 kB, together
        // 5.92 MB.
        std::string content(index % 25 == 0 ? 1'000'000 : 20'000, ' ');
        for (char& letter : content) letter = char(RandomInteger('a', 'z'));
        entries.push_back({Format("folder{0}/file{1}", index / 10, index), std::move(content)});
    }
    return entries;
}

void UnpackBare(const fs::path& file, const fs::path& folder) {
    zip_t* archive = zip_open(file.c_str(), ZIP_RDONLY, nullptr);
    std::vector<fs::path> written;
    for (int index = 0; index < zip_get_num_entries(archive, 0); ++index) {
        const fs::path target = folder / zip_get_name(archive, index, 0);
        fs::create_directories(target.parent_path());
        std::ofstream out(target);
        zip_file_t* entry = zip_fopen_index(archive, index, 0);
        char piece[65536];
        for (zip_int64_t count; (count = zip_fread(entry, piece, sizeof piece)) > 0;) out.write(piece, count);
        zip_fclose(entry);
        written.push_back(target);
    }
    zip_discard(archive);
    // Each stream was closed at the end of its turn of the loop, so its buffered bytes have left
    // the process before the files are synced.
    if (const auto synced = SyncFiles(written); !synced) throw std::runtime_error(synced.Why());
}

void Unpacking(Bench& bench) {
    const TemporaryFolder folder;
    const fs::path archive = folder / "game.zip";
    PackTestArchive(archive, GameFiles());
    // Both sides count with the same number, so each unpacking gets a folder of its own: ours
    // takes 1, 3, 5 and the bare loop 2, 4, 6. Neither finds files of an earlier turn.
    int turn = 0;
    const auto ours = [&] {
        if (const auto unpacked = ZipHelper::UnzipUpdateArchive(archive, folder / ToText(++turn)); !unpacked)
            throw std::runtime_error(unpacked.Why());
    };
    bench.Compare("unpacking 100 files, 6 MB", 1.3, ours, [&] { UnpackBare(archive, folder / ToText(++turn)); }, 15);
}

}

void ContentCases(Bench& bench) {
    CachedAddress(bench);
    Unpacking(bench);
}

}
