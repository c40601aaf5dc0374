// For tests: a fresh data folder, and with it an empty database and empty preferences, for as long as this lives.
#pragma once
#include "app/data/RealmDatabase.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

namespace app {

class TestDataFolder : public engine::TemporaryFolder {
public:
    TestDataFolder() { engine::SetDataFolder(Path()); }
    ~TestDataFolder() {
        RealmDatabase::Dispose();
        engine::SetDataFolder(before);
    }

private:
    std::filesystem::path before = engine::DataFolder();
};

}
