// What a visit is played by: the main configuration of its language, and the levels of its variant.
#pragma once
#include "engine/storage/JsonRecord.h"
#include "kit/content/StaticConfig.h"

namespace engine {
class Resources;
}
namespace kit {
struct InitializeDto;
}

namespace cats {

// The numbers are places in the saved progress.
NAMED_ENUM(MinigameName, shapes, numbers, letters);
NAMED_ENUM(LevelType, Color, Shapes, Numbers, Glyphs);
NAMED_ENUM(NumberType, Numbers, Points);

struct MonsterWeightConfig {
    void Describe(engine::JsonMembers& members);
    int WeightMin = 0, WeightMax = 0;
};

struct CatsColorConfig {
    void Describe(engine::JsonMembers& members);
    int Id = 0;
    std::string Hex;
};

// What is said of one colour, shape, number or letter.
struct AnimatedAudioClip {
    void Describe(engine::JsonMembers& members);
    std::string Id, IdCat; // by its bubble, and by a cat that wants it
    std::string Transcription, Type, BubbleFactorId;
};

// Which of these count, the level's type says.
struct CatsBubbleConfig {
    void Describe(engine::JsonMembers& members);
    int ColorId = 0; // below 1: any
    int ShapeIdMin = 0, ShapeIdMax = 0;
    NumberType Type{};
    int NumberMin = 0, NumberMax = 0;
    std::vector<int> NotEqualObjectIds; // earlier bubbles, counted from 1, whose number it must not have
    int GlyphId = 0;
    std::optional<LevelType> kind; // set by its level, so that only the members of that type are written
};

struct CatsMinigameLevelConfig {
    void Describe(engine::JsonMembers& members);
    LevelType levelType{};
    int stage = 0, levelIndex = 0, catCount = 0;
    std::vector<CatsBubbleConfig> Bubbles;
};

struct MinigameData {
    void Describe(engine::JsonMembers& members);
    MinigameName Name{};
    int MinLevel = 0;       // where play goes on after the last level
    bool SkipLevel = false; // for a child who plays well
    std::vector<CatsMinigameLevelConfig> levels;
};

struct CatsMinigamesConfig {
    void Describe(engine::JsonMembers& members);
    MonsterWeightConfig monsterWeightConfig;
    std::vector<CatsColorConfig> colorDatas;
    std::vector<AnimatedAudioClip> AnimatedAudioClips;
    std::vector<kit::GlyphInfo> glyphInfos;
    int errorHandlingLevelMistakeCountMax = 0; // so many refusals in a row are a series of mistakes
    std::vector<kit::AgeCategoryStartLevel> ageCategoryStartLevels;
    std::vector<std::vector<int>> sameShape;
    MinigameData minigameData;
};

// The static configurations "cats" and "cats2", which the back end may send. The game plays by its own.
struct CatsConfig : CatsMinigamesConfig, kit::IStaticConfig {
    void Describe(engine::JsonMembers& members);
    int GetLastStage() const override;
};
using Cats2Config = CatsConfig;

// For the variant that the record's parameter "type" names. The language is "rus" or "eng".
engine::Result<CatsMinigamesConfig> LoadConfig(const engine::Resources& resources, const kit::InitializeDto& record,
                                               const std::string& language);

}
