// Which pictures a child has completed, and which one is open. `names` are always the database's, in its order.
#pragma once
#include <optional>
#include <string>
#include <vector>

namespace engine {
class JsonMembers;
}

namespace dots {

enum class LevelState { Completed, Opened };

struct Level {
    void Describe(engine::JsonMembers& members);

    std::string Name;
    LevelState State = LevelState::Completed;
};

struct UserProgress {
    using Names = std::vector<std::string>;

    void Describe(engine::JsonMembers& members);
    bool Is(const std::string& name, LevelState state) const;
    // None once all are completed.
    std::optional<std::string> Opened() const;

    // Forgets pictures that are gone, and opens the next one if none is open.
    void Actualize(const Names& names);
    // Only the open picture counts; it opens the next. Says whether anything changed.
    bool Complete(const std::string& name, const Names& names);

    std::vector<Level> Levels;
    bool TutorialVoicePlayed = false, IntroFingerPlayed = false;

private:
    void OpenNext(const Names& names);
};

}
