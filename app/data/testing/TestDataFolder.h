// For tests: a fresh data folder, and with it an empty database and empty preferences, for as long as this lives.
#pragma once
#include "app/data/RealmDatabase.h"
#include "engine/flow/Threads.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include <gtest/gtest.h>

namespace engine {

// So that a test can say what a read is to find. A failure equals nothing.
template <class T, class U> bool operator==(const Result<T>& read, const U& expected) {
    return read && *read == expected;
}
template <class T> void PrintTo(const Result<T>& read, std::ostream* out) {
    *out << (read ? testing::PrintToString(*read) : read.Why());
}

}

namespace app {

class TestDataFolder : public engine::TemporaryFolder {
public:
    TestDataFolder() { engine::SetDataFolder(Path()); }
    ~TestDataFolder() {
        engine::EndWorkers(); // they bring what was stored to the disk
        RealmDatabase::Dispose();
        engine::SetDataFolder(before);
    }

private:
    std::filesystem::path before = engine::DataFolder();
};

}
