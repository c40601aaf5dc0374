/*
 * Binds the fields of the level configuration to their JSON keys, and looks up stages, starting
 * levels and spoken phrases in the loaded lists. The Describe methods nest: the outermost names
 * the lists, and their entries go on down to the rules for colour, shape and size. The phrase
 * lookups build on each other: a text is first turned into the id of a word or a glyph, and ClipOf
 * turns that id into a phrase. The lookups by value scan in list order, so the first of several
 * equal entries counts.
 */
#include "games/shared/words/ReadingConfig.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace shared {

namespace {

// An empty one is not written.
void DescribeIds(JsonMembers& members, std::string_view name, std::vector<int>& ids) {
    const auto read = [](const Json& json) { return FromJson<std::vector<int>>(json); };
    // Null stands for an empty list here, and IgnoreNull then drops the key even when the writer's
    // options do not ask for it. A default size config is thus written as
    // {"Size":0,"EqualSizeObjectId":0}, without its two lists.
    const auto write = [](const std::vector<int>& all) { return all.empty() ? Json() : ToJson(all); };
    members(name, ids, read, write).IgnoreNull();
}

}

void ReadingColorConfig::Describe(JsonMembers& members) {
    members("FullRandom", FullRandom);
    members("ColorHex", ColorHex).Default("");
    DescribeIds(members, "ColorShadeIds", ColorShadeIds);
    DescribeIds(members, "ColorIds", ColorIds);
    members("EqualColorShadeObjectId", EqualColorShadeObjectId);
    members("EqualColorObjectId", EqualColorObjectId);
    DescribeIds(members, "NotEqualColorShadeObjectIds", NotEqualColorShadeObjectIds);
    DescribeIds(members, "NotEqualColorObjectIds", NotEqualColorObjectIds);
}

void ReadingShapeConfig::Describe(JsonMembers& members) {
    members("ShapeId", ShapeId);
    DescribeIds(members, "ShapeIds", ShapeIds);
    members("EqualShapeObjectId", EqualShapeObjectId);
    DescribeIds(members, "NotEqualShapeObjectIds", NotEqualShapeObjectIds);
}

void ReadingSizeConfig::Describe(JsonMembers& members) {
    members("Size", Size);
    DescribeIds(members, "SizeIds", SizeIds);
    members("EqualSizeObjectId", EqualSizeObjectId);
    DescribeIds(members, "NotEqualSizeObjectIds", NotEqualSizeObjectIds);
}

void ReadingPlatformConfig::Describe(JsonMembers& members) {
    members("colorConfig", colorConfig);
    members("shapeConfig", shapeConfig);
    // A missing config and an empty one differ. The generator refuses a task without a sizeConfig,
    // while {} lets it take the first of the configured Sizes.
    members("sizeConfig", sizeConfig);
    members("GlyphName", GlyphName).Default("");
}

void ReadingLevelPart::Describe(JsonMembers& members) {
    members("PlatformInfos", PlatformInfos);
}

void ReadingLevelConfig::Describe(JsonMembers& members) {
    members("Stage", Stage);
    members("LevelIndex", LevelIndex);
    members("LevelParts", LevelParts);
    members("OtherLevelParts", OtherLevelParts);
    members("DontUseComplications", DontUseComplications);
    members("AdditionalLevel", AdditionalLevel);
    members("NewLetters", NewLetters);
}

void ReadingColorData::Describe(JsonMembers& members) {
    members("ColorHexs", ColorHexs);
}

void ReadingComplicationStageProbability::Describe(JsonMembers& members) {
    members("StageId", StageId);
    members("SubTypeProbabilities", SubTypeProbabilities);
}

void ReadingAudioClip::Describe(JsonMembers& members) {
    members("Id", Id);
    members("Type", Type);
    members("BubbleFactorId", BubbleFactorId);
}

void WordInfo::Describe(JsonMembers& members) {
    members("Id", Id);
    members("WordText", WordText);
}

void ReadingConfig::Describe(JsonMembers& members) {
    members("readingColorDatas", readingColorDatas);
    members("Levels", Levels);
    members("Sizes", Sizes);
    members("LevelRepeatIndex", LevelRepeatIndex);
    members("ComplicationStageProbabilities", ComplicationStageProbabilities);
    members("AlikeLetters", AlikeLetters);
    members("ErrorHandlingLevelMistakeCountMax", ErrorHandlingLevelMistakeCountMax);
    members("AdditionalLevelMistakeCountMax", AdditionalLevelMistakeCountMax);
    members("AgeCategoryStartLevels", AgeCategoryStartLevels);
    members("ReadingAudioClips", ReadingAudioClips);
    members("GlyphInfos", GlyphInfos);
    members("WordInfos", WordInfos);
}

int ReadingConfig::GetLastStage() const {
    // The highest stage, not that of the last entry: stages 1, 3, 2 give 3. The check for an empty
    // list must come first, since max_element would then return the end, which has no Stage to
    // read.
    return Levels.empty() ? 0 : std::ranges::max_element(Levels, {}, &ReadingLevelConfig::Stage)->Stage;
}

int ReadingConfig::GetLevelIndexByAgeCategory(common::AgeCategoryV2_0 age) const {
    const auto start = std::ranges::find(AgeCategoryStartLevels, age, &kit::AgeCategoryStartLevel::AgeCategory);
    return start == AgeCategoryStartLevels.end() ? 0 : start->LevelIndex;
}

// The id is compared as text because the clips store it so: 7 matches "7" but not "07". Words and
// glyphs have separate numbers, so the type must match too; id 7 may be both a word and a glyph,
// with different phrases.
std::string ReadingConfig::ClipOf(BubbleType type, int id) const {
    const std::string typeName = NameOf(type), factor = std::to_string(id);
    for (const ReadingAudioClip& clip : ReadingAudioClips)
        if (clip.BubbleFactorId == factor && clip.Type == typeName) return clip.Id;
    return "";
}

std::string ReadingConfig::GlyphClip(const std::string& text) const {
    // Only the configured text is trimmed: an entry " a " is found by "a", but not by " a ". The
    // first glyph that matches decides, even if it has no clip.
    for (const kit::GlyphInfo& glyph : GlyphInfos)
        if (Trim(glyph.GlyphText) == text) return ClipOf(BubbleType::Glyphs, glyph.Id);
    return "";
}

std::string ReadingConfig::WordClip(const std::string& text) const {
    // Unlike for glyphs, the text must equal the entry exactly, spaces included.
    const auto word = std::ranges::find(WordInfos, text, &WordInfo::WordText);
    return word == WordInfos.end() ? "" : ClipOf(BubbleType::Words, word->Id);
}

std::string ReadingConfig::PhraseClip(const std::string& text) const {
    // A word without a clip counts as no word, so the glyph of the same text still gets its
    // chance.
    const std::string word = WordClip(text);
    return word.empty() ? GlyphClip(text) : word;
}

}
