// What is saved of the island, whose turn it is, and what the windows offer.
#pragma once
#include "engine/base/Names.h"
#include <cstdint>
#include <optional>
#include <vector>

namespace engine {
class JsonMembers;
}

namespace island {

// What stands on a point. In names of templates and in the record: "2-1".
struct Style {
    static std::optional<Style> Parse(std::string_view text);
    std::string ToString() const;
    bool operator==(const Style&) const = default;

    int stage = 0, variant = 1; // stage 0 is the ruin
};

// Whole days since the year 1, by the local calendar.
std::int64_t Today();

struct IslandProgressData {
    void Describe(engine::JsonMembers& members);
    // By name only: the scene's points may have been put in another order. The ruin, if nothing readable is saved.
    Style StyleOf(const std::string& point) const;
    bool CanBuild() const { return lastDateDays < Today(); }

    std::optional<std::string> lastDate; // only handed on
    std::int64_t lastDateDays = 0;       // of the last choice
    int choiceCount = 0;
    std::optional<std::vector<std::string>> buildingsNames, buildingsInfo;
};

// The points by their turns: the main sequence once, then the other for ever.
struct BuildOrder {
    // A count beyond both goes back to the first of the second.
    int Wrapped(int choiceCount) const;
    bool IsAfterSequence(int choiceCount) const { return choiceCount >= std::ssize(sequence); }
    const std::string& GetCurrentName(int choiceCount) const;

    std::vector<std::string> sequence, afterSequence;
};

NAMED_ENUM(AfterSequenceType, Random, Variant);

// Stages are counted with the ruin. In the main sequence a window offers the next stage, in its own variant.
Style NextStage(Style now, int maxStages, int variant);
// After it: the other variant, or any other stage.
Style Restyled(Style now, int maxStages, AfterSequenceType type);

}
