// The tables of the local database, and how a file of an older version is brought up to them.
#pragma once
#include "engine/storage/Sqlite.h"

namespace app::DatabaseSchema {

inline constexpr int Version = 8;

std::vector<std::string> TableNames();

// A step that could not fill in new fields; they keep their start values, and the file opens all the same.
struct FailedStep {
    std::string name;
    std::exception_ptr error;
};

// Sets a new file up, upgrades an older one, and throws for one that a newer app wrote.
std::vector<FailedStep> Upgrade(engine::Sqlite& database);

}
