/*
 * Binds the fields of three small configuration records to JSON members of the same names, which
 * the stored configurations must use exactly as they are spelled here.
 */
#include "kit/content/StaticConfig.h"

using namespace engine;

namespace kit {

void AgeCategoryStartLevel::Describe(JsonMembers& members) {
    members("AgeCategory", AgeCategory);
    members("LevelIndex", LevelIndex);
}

void GlyphInfo::Describe(JsonMembers& members) {
    members("Id", Id);
    members("GlyphText", GlyphText);
}

void MinigameSessionConfig::Describe(JsonMembers& members) {
    members("TimeMin", TimeMin);
    members("TimeMax", TimeMax);
    members("Scale", Scale);
    members("LevelCount", LevelCount);
}

}
