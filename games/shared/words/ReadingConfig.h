// The levels of both word games, as their JSON has them. A level lists tasks, which the generator turns into bubbles.
// An "object id" is the number, from 1, of an earlier bubble of the same level.
#pragma once
#include "kit/content/StaticConfig.h"

namespace shared {

struct ReadingColorConfig {
    bool FullRandom = false; // the two lists of ids do not count
    std::string ColorHex;    // a fixed shade of the palette
    std::vector<int> ColorShadeIds, ColorIds;
    int EqualColorShadeObjectId = 0, EqualColorObjectId = 0;
    std::vector<int> NotEqualColorShadeObjectIds, NotEqualColorObjectIds;
    void Describe(engine::JsonMembers& members);
};

struct ReadingShapeConfig {
    int ShapeId = 0;
    std::vector<int> ShapeIds;
    int EqualShapeObjectId = 0;
    std::vector<int> NotEqualShapeObjectIds;
    void Describe(engine::JsonMembers& members);
};

struct ReadingSizeConfig {
    int Size = 0;
    std::vector<int> SizeIds;
    int EqualSizeObjectId = 0;
    std::vector<int> NotEqualSizeObjectIds;
    void Describe(engine::JsonMembers& members);
};

struct ReadingPlatformConfig {
    std::optional<ReadingColorConfig> colorConfig;
    std::optional<ReadingShapeConfig> shapeConfig;
    std::optional<ReadingSizeConfig> sizeConfig;
    std::string GlyphName; // a letter or a syllable
    void Describe(engine::JsonMembers& members);
};

struct ReadingLevelPart {
    std::vector<ReadingPlatformConfig> PlatformInfos;
    void Describe(engine::JsonMembers& members);
};

struct ReadingLevelConfig {
    int Stage = 0, LevelIndex = 0;
    std::vector<ReadingLevelPart> LevelParts;
    std::vector<std::vector<ReadingLevelPart>> OtherLevelParts; // levels of the same kind: each time one is drawn
    bool DontUseComplications = false;
    std::shared_ptr<ReadingLevelConfig> AdditionalLevel;
    std::vector<std::string> NewLetters;
    void Describe(engine::JsonMembers& members);
};

struct ReadingColorData {
    std::vector<std::string> ColorHexs; // the shades of one colour
    void Describe(engine::JsonMembers& members);
};

struct ReadingComplicationStageProbability {
    int StageId = 0;
    std::vector<float> SubTypeProbabilities; // weights of the complications, from the first after None
    void Describe(engine::JsonMembers& members);
};

NAMED_ENUM(BubbleType, Color, Shape, Numbers, Glyphs, Words);

struct ReadingAudioClip {
    std::string Id, Type, BubbleFactorId; // the phrase, a BubbleType, and the id of what it names
    void Describe(engine::JsonMembers& members);
};

struct WordInfo {
    int Id = 0;
    std::string WordText;
    void Describe(engine::JsonMembers& members);
};

struct ReadingConfig : kit::IStaticConfig {
    int GetLastStage() const override;
    // From 1; 0 if that age has none.
    int GetLevelIndexByAgeCategory(common::AgeCategoryV2_0 age) const;
    bool HasLevel(int index) const { return index >= 0 && index < std::ssize(Levels); }

    // Ids of phrases; empty where there is none.
    std::string ClipOf(BubbleType type, int id) const;
    std::string GlyphClip(const std::string& text) const;
    std::string WordClip(const std::string& text) const;
    // Of a part that was built: many a glyph is also a word.
    std::string PhraseClip(const std::string& text) const;

    std::vector<ReadingColorData> readingColorDatas;
    std::vector<ReadingLevelConfig> Levels;
    std::vector<int> Sizes;
    int LevelRepeatIndex = 0;
    std::vector<ReadingComplicationStageProbability> ComplicationStageProbabilities;
    std::vector<std::string> AlikeLetters; // each a letter, and those that it is mistaken for
    int ErrorHandlingLevelMistakeCountMax = 0, AdditionalLevelMistakeCountMax = 0;
    std::vector<kit::AgeCategoryStartLevel> AgeCategoryStartLevels;
    std::vector<ReadingAudioClip> ReadingAudioClips;
    std::vector<kit::GlyphInfo> GlyphInfos;
    std::vector<WordInfo> WordInfos;
    void Describe(engine::JsonMembers& members);
};

}
