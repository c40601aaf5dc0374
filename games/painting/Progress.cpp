/*
 * Keeps a child's record usable: Describe maps it to JSON, and after loading Mend must run before
 * the other methods, which dereference the list unchecked.
 */
#include "games/painting/Progress.h"
#include "common/log/Logger.h"
#include "engine/base/Strings.h"
#include "engine/storage/JsonRecord.h"
#include <algorithm>

namespace painting {

void Progress::Describe(engine::JsonMembers& members) {
    members("CompletedLevels", CompletedLevels);
    members("LastPlayedLevel", LastPlayedLevel);
    members("AnyLevelCompleted", AnyLevelCompleted);
    members("Version", Version);
}

void Progress::Mend() {
    if (CompletedLevels) return;
    CompletedLevels.emplace();
    // A new record gets the current version, so Migrate leaves it alone.
    Version = VERSION;
}

void Progress::Migrate() {
    if (Version == VERSION) return;
    common::Logger::Log("Vellicor", engine::Format("Migrate progress from {0} to {1}", Version, VERSION));
    // Also covers a record without a version, which reads as 0.
    if (Version <= 1)
        for (const char* redrawn : {"Koala", "Penguin", "Elephant"}) std::erase(*CompletedLevels, redrawn);
    Version = VERSION;
}

bool Progress::IsCompleted(const std::string& name) const {
    return std::ranges::count(*CompletedLevels, name) > 0;
}

void Progress::Complete(const std::string& name) {
    AnyLevelCompleted = true;
    // A picture finished twice is listed once.
    if (!IsCompleted(name)) CompletedLevels->push_back(name);
}

}
