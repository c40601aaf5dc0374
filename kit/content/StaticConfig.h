// What the static configurations of the in-app games have in common.
#pragma once
#include "common/ages/AgeCategory.h"
#include "engine/storage/JsonRecord.h"

namespace kit {

// A configuration that has stages.
struct IStaticConfig {
    virtual ~IStaticConfig() = default;
    virtual int GetLastStage() const = 0;
};

// The level at which a child of that age starts.
struct AgeCategoryStartLevel {
    common::AgeCategoryV2_0 AgeCategory{};
    int LevelIndex = 0;
    void Describe(engine::JsonMembers& members);
};

// A letter or syllable, by the id under which its phrase is listed.
struct GlyphInfo {
    int Id = 0;
    std::string GlyphText;
    void Describe(engine::JsonMembers& members);
};

// The limits of one session.
struct MinigameSessionConfig {
    int TimeMin = 0, TimeMax = 0, Scale = 0, LevelCount = 0;
    void Describe(engine::JsonMembers& members);
};

}
