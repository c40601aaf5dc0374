// What the host keeps for a child, and what the map makes of it.
#pragma once
#include <optional>
#include <string>
#include <vector>

namespace engine {
class JsonMembers;
}

namespace mosaic {

struct SlotState {
    enum Kind { None, Locked, Opened, Completed };
    bool operator==(const SlotState&) const = default;

    Kind kind = None;
    int stars = 0;
};

struct UserProgress {
    struct LevelProgress {
        void Describe(engine::JsonMembers& members);

        std::string Name;
        int Stars = 0; // the best so far
    };

    void Describe(engine::JsonMembers& members);
    void Complete(const std::string& name, int stars);
    // One for each of the map's figures. The first that is not completed is the open one.
    std::vector<SlotState> SlotStates(const std::vector<std::string>& figures) const;
    // Where the map opens: at the open slot, else at the one played last, else at the first.
    int CurrentSlot(const std::vector<std::string>& figures) const;

    std::vector<LevelProgress> CompletedLevels;
    std::optional<std::string> LastPlayedLevelName;
    bool IntroTutorCompleted = false;
};

}
