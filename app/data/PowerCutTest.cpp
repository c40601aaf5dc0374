// Power is cut again and again while a family plays. The worst that a disk may then have kept is what was synced, and no more.
#include "app/data/DatabaseHandle.h"
#include "app/data/testing/TestDataFolder.h"
#include "engine/base/Strings.h"
#include <mutex>
#include <random>
#include <sys/syscall.h>
#include <thread>
#include <unistd.h>

using namespace app;
using namespace engine;

namespace {

using Disk = std::map<std::string, std::string>; // a text for each file

std::mutex lock;
Disk synced;

Disk WhatWasSynced() {
    const std::lock_guard held(lock);
    return synced;
}

}

// In place of the system's, for all that this program syncs.
extern "C" int fdatasync(int file) {
    const std::lock_guard held(lock);
    const std::filesystem::path opened = "/proc/self/fd/" + ToText(file);
    const std::string name = std::filesystem::read_symlink(opened).filename();
    std::string content;
    std::size_t size = 0;
    do { // a log that is being emptied reads short, but no disk keeps half of that
        size = is_regular_file(opened) ? file_size(opened) : 0; // or it is a folder
        content.resize(size);
        content.resize(std::max<ssize_t>(pread(file, content.data(), size, 0), 0));
    } while (content.size() < size);
    synced[name] = std::move(content);
    return int(syscall(SYS_fdatasync, file));
}

TEST(PowerCut, TakesNothingThatWasSynced) {
    std::mt19937 chance(1);
    std::vector<std::pair<int, Disk>> cuts; // after how many saves
    {
        const TestDataFolder folder;
        for (int save = 1; save <= 200; ++save) {
            RealmDatabase::SaveWebGlGameData(ToText(chance() % 40), std::string(chance() % 3000, 'x'), save);
            if (chance() % 4 == 0) std::this_thread::sleep_for(std::chrono::microseconds(chance() % 5000));
            if (chance() % 10 == 0 && DatabaseHandle::Sync()) cuts.push_back({save, WhatWasSynced()});
        }
    }
    for (const auto& [saves, disk] : cuts) {
        const TestDataFolder folder;
        for (const char* name : {"records.db", "records.db-wal"}) ASSERT_TRUE(WriteFile(PrivateFolder() / name, disk.at(name)));
        DatabaseHandle::MendDamagedFile();
        EXPECT_FALSE(DatabaseHandle::WasDamaged());
        EXPECT_GE(DatabaseHandle()->First("SELECT max(timeStampSeconds) FROM WebGlGamePersistedData")->Integer(0), saves);
    }
}
