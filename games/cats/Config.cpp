/*
 * Maps the configuration types to JSON, each Describe naming the members of one type, and loads
 * what a visit needs. LoadConfig finds the variant in the record, reads the main file of the
 * language and then the levels of the variant, and puts the second into the first. Whatever fails
 * first ends the loading with its reason, so a caller gets a whole configuration or none.
 */
#include "games/cats/Config.h"
#include "engine/base/Strings.h"
#include "engine/scene/Resources.h"
#include "games/shared/visit/Params.h"
#include "kit/InitializeDto.h"

using namespace engine;

namespace cats {

void MonsterWeightConfig::Describe(JsonMembers& members) {
    members("WeightMin", WeightMin);
    members("WeightMax", WeightMax);
}

void CatsColorConfig::Describe(JsonMembers& members) {
    members("Id", Id);
    members("Hex", Hex);
}

void AnimatedAudioClip::Describe(JsonMembers& members) {
    members("Id", Id);
    members("IdCat", IdCat);
    members("Transcription", Transcription);
    members("Type", Type);
    members("BubbleFactorId", BubbleFactorId);
}

void CatsBubbleConfig::Describe(JsonMembers& members) {
    // Without a kind, value_or gives back the type asked for, so every member is described. With
    // the kind Shapes, only the two shape members join those that all types share.
    const auto has = [this](LevelType type) { return kind.value_or(type) == type; };
    members("NotEqualObjectIds", NotEqualObjectIds);
    members("ColorId", ColorId);
    if (has(LevelType::Shapes)) {
        members("ShapeIdMin", ShapeIdMin);
        members("ShapeIdMax", ShapeIdMax);
    }
    if (has(LevelType::Numbers)) {
        members("Type", Type);
        members("NumberMin", NumberMin);
        members("NumberMax", NumberMax);
    }
    if (has(LevelType::Glyphs)) members("GlyphId", GlyphId);
}

// A value that cannot be read is passed on as it failed; one that can be read must still lie
// between Color and Glyphs.
static Result<LevelType> ReadLevelType(const Json& json) {
    const Result<LevelType> type = FromJson<LevelType>(json);
    if (type && (*type < LevelType::Color || *type > LevelType::Glyphs)) return Failure{"no such type of level"};
    return type;
}

void CatsMinigameLevelConfig::Describe(JsonMembers& members) {
    members("LevelType", levelType, ReadLevelType, [](LevelType type) { return NameOf(type); }).Required();
    members("Stage", stage);
    members("LevelIndex", levelIndex);
    members("CatCount", catCount);
    // Reaches only bubbles that are there already, so it matters when a level is written. In a new
    // level being read the list is still empty, and its bubbles then accept the members of all
    // types.
    for (CatsBubbleConfig& bubble : Bubbles) bubble.kind = levelType;
    members("Bubbles", Bubbles);
}

// Name is not in the file: LoadConfig sets it from the record.
void MinigameData::Describe(JsonMembers& members) {
    members("MinimumRandomLevel", MinLevel);
    members("SkipLevels", SkipLevel);
    members("Levels", levels);
}

void CatsMinigamesConfig::Describe(JsonMembers& members) {
    members("MonsterWeightConfig", monsterWeightConfig);
    members("ColorDatas", colorDatas);
    members("AnimatedAudioClips", AnimatedAudioClips);
    members("GlyphInfos", glyphInfos);
    members("ErrorHandlingLevelMistakeCountMax", errorHandlingLevelMistakeCountMax);
    members("AgeCategoryStartLevels", ageCategoryStartLevels);
    members("SameShape", sameShape);
}

// The base leaves out minigameData. Here the levels stand in the same JSON object as the rest, not
// in a file of their own.
void CatsConfig::Describe(JsonMembers& members) {
    CatsMinigamesConfig::Describe(members);
    members("Levels", minigameData.levels);
}

int CatsConfig::GetLastStage() const {
    // The answer when there are no levels. Otherwise the highest stage counts, wherever in the
    // list it stands.
    int last = 0;
    for (const CatsMinigameLevelConfig& level : minigameData.levels) last = std::max(last, level.stage);
    return last;
}

static std::optional<MinigameName> GetMinigameName(const kit::InitializeDto& record) {
    // The names of the enum are in lower case, so "Numbers" in the record is found as well.
    const std::string type = ToLower(shared::ParamText(record, "type"));
    for (const MinigameName name : {MinigameName::shapes, MinigameName::numbers, MinigameName::letters})
        if (type == NameOf(name)) return name;
    return std::nullopt;
}

template <class T> static Result<T> ReadFile(const Resources& resources, const std::string& name) {
    Result<T> read = FromJsonText<T>(resources.Text("CatsMinigames/" + name).value_or(""));
    // Two files are read for one visit; the name in front tells which of them failed.
    if (!read) return Failure{name + ": " + read.Why()};
    return read;
}

Result<CatsMinigamesConfig> LoadConfig(const Resources& resources, const kit::InitializeDto& record,
                                       const std::string& language) {
    const std::optional<MinigameName> name = GetMinigameName(record);
    if (!name) return Failure{"Invalid WebGameName value"};
    auto config = ReadFile<CatsMinigamesConfig>(resources, "main_config_" + language);
    if (!config) return config;
    // Only the letters differ by language: "letters" with "rus" gives letters_config_rus, while
    // "shapes" gives shapes_config in either language.
    const std::string file = NameOf(*name) + "_config" + (name == MinigameName::letters ? "_" + language : "");
    const auto data = ReadFile<MinigameData>(resources, file);
    if (!data) return Failure{data.Why()};
    // MinLevel is later the lower bound of a random choice among the levels, so it must be a valid
    // index. This also refuses an empty list, since even 0 is not below its size of 0.
    if (data->MinLevel < 0 || data->MinLevel >= std::ssize(data->levels)) return Failure{file + ": no level to go on with"};
    config->minigameData = *data;
    // After the copy, which would overwrite it with the default.
    config->minigameData.Name = *name;
    return config;
}

}
