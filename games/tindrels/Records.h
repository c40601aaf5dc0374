// The list of stages, and how far a child has come in it.
#pragma once
#include "kit/GameProgress.h"

namespace tindrels {

// A broken device on the map.
struct MapObjectConfig {
    void Describe(engine::JsonMembers& members) {
        members("id", Id);
        members("map_slot", MapSlot);
        members("zone", Zone);
        members("level", Level);
    }

    std::string Id, Zone;
    int MapSlot = 0, Level = 0;
};

struct StageConfig {
    void Describe(engine::JsonMembers& members) {
        members("type", Type);
        members("id", Id);
        members("cycle", Cycle);
        members("objects", Objects);
    }

    std::string Type, Id; // "cutscene" or "map"
    int Cycle = 0;
    std::vector<MapObjectConfig> Objects;
};

struct GameConfig {
    void Describe(engine::JsonMembers& members) { members("stages", Stages); }

    std::vector<StageConfig> Stages;
};

struct PlayerProgressData {
    void Describe(engine::JsonMembers& members);

    bool Played(const MapObjectConfig& device) const;
    // To the next stage, or after the last one to a new playthrough; says whether it was the last.
    bool Advance(const GameConfig& config);
    void ResetForNewGamePlus();

    bool FirstSession = true;
    int GameCompletions = 0, CurrentStage = 0;
    std::vector<std::string> PlayedLevels;
    bool MapTutorialCompleted = false, GameplayTutorialCompleted = false;
    // Only handed on.
    int LastCompletedLevel = 0;
    std::optional<std::string> SuccessLevel;
    bool OnboardingTutorialPlayed = false;
};

using PlayerProgress = kit::GameProgress<PlayerProgressData>;

}
