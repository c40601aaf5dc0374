// What the host keeps for a child. The colours themselves stay on the device (CompletedImages).
#pragma once
#include <optional>
#include <string>
#include <vector>

namespace engine {
class JsonMembers;
}

namespace painting {

struct Progress {
    static constexpr int VERSION = 2;

    void Describe(engine::JsonMembers& members);
    // After loading: a record without a list is a new one.
    void Mend();
    // Only for a record that was kept on the device: some pictures were redrawn for version 2.
    void Migrate();

    bool IsCompleted(const std::string& name) const;
    void Complete(const std::string& name);

    std::optional<std::vector<std::string>> CompletedLevels; // there after Mend
    std::optional<std::string> LastPlayedLevel;
    bool AnyLevelCompleted = false;
    int Version = 0;
};

}
