#include "games/shared/words/ReadingLevelGenerator.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"
#include <numeric>

using namespace engine;

namespace shared {

namespace {

// The entry of this number, counted from 1.
template <class T> const T* Numbered(const std::vector<T>& list, int number) {
    return number >= 1 && number <= std::ssize(list) ? &list[number - 1] : nullptr;
}

bool Lists(const std::vector<int>& ids, int id) {
    return std::ranges::count(ids, id) > 0;
}

// The bubbles of one level while they are drawn: each task looks back on those before it.
class Draft {
public:
    Draft(const ReadingConfig& config, const std::vector<int>& shapeIds) : config(config), shapeIds(shapeIds) {}

    Result<ReadingBubbleInfo> AddWanted(const ReadingPlatformConfig& task) {
        Result<ReadingBubbleInfo> info = Resolve(task);
        if (info) wanted.push_back(*info);
        return info;
    }

    std::optional<ReadingBubbleInfo> AddBeside(const ReadingBubbleInfo& info, const ReadingLevelConfig& level) {
        const BubbleContent content = info.ContentType();
        const auto added = content == BubbleContent::Letter     ? OtherLetter(info)
                           : content == BubbleContent::Syllable ? OtherSyllable(info)
                                                                : OtherShape(level);
        if (added) additional.push_back(*added);
        return added;
    }

private:
    struct Shade {
        int id = 0, colorId = 0;
        std::string hex;
    };

    Result<ReadingBubbleInfo> Resolve(const ReadingPlatformConfig& task) {
        const std::optional<int> size = task.sizeConfig ? GenerateSize(*task.sizeConfig) : std::nullopt;
        if (!size || *size < 1 || *size > largestBubbleSize) return Failure{"no size fits"};
        ReadingBubbleInfo info = Glyph(task.GlyphName, task.GlyphId, *size);
        if (task.shapeConfig && task.GlyphName.empty()) {
            info.ShapeId = GenerateShape(*task.shapeConfig);
            if (!Lists(shapeIds, info.ShapeId)) return Failure{"no shape fits"};
            const std::optional<Shade> shade = task.colorConfig ? GenerateShade(*task.colorConfig) : Shade{};
            if (!shade) return Failure{"no colour fits"};
            info.Color = ParseColor(shade->hex).value_or(Color{});
            info.ColorId = shade->colorId;
            info.ColorShadeId = shade->id;
            info.AudioInfo = {config.ClipOf(BubbleType::Color, info.ColorId), config.ClipOf(BubbleType::Shape, info.ShapeId)};
        }
        const auto equal = std::ranges::find_if(wanted, [&](const ReadingBubbleInfo& other) {
            return info.ShapeId ? SameShapeAndColor(info, other) && info.Size == other.Size : info.Matches(other);
        });
        if (equal != wanted.end()) info.Id = equal->Id;
        return info;
    }

    ReadingBubbleInfo Glyph(const std::string& name, int glyphId, int size) {
        return {.Id = ++lastId,
                .Size = size,
                .GlyphName = name,
                .GlyphId = glyphId,
                .AudioInfo = {.GlyphAudioClip = name.empty() ? "" : config.GlyphClip(name)}};
    }

    // The first that fits, not a random one.
    std::optional<int> GenerateSize(const ReadingSizeConfig& task) const {
        if (task.Size > 0) return task.Size;
        if (const auto* equal = Numbered(wanted, task.EqualSizeObjectId)) return equal->Size;
        for (const int size : task.SizeIds.empty() ? config.Sizes : task.SizeIds)
            if (!AnyHas(task.NotEqualSizeObjectIds, &ReadingBubbleInfo::Size, size)) return size;
        return std::nullopt;
    }

    int GenerateShape(const ReadingShapeConfig& task) const {
        if (task.ShapeId > 0) return task.ShapeId;
        if (const auto* equal = Numbered(wanted, task.EqualShapeObjectId)) return equal->ShapeId;
        std::vector<int> ids = task.ShapeIds.empty() ? shapeIds : task.ShapeIds;
        std::erase_if(ids, [&](int id) { return AnyHas(task.NotEqualShapeObjectIds, &ReadingBubbleInfo::ShapeId, id); });
        return ids.empty() ? 0 : Random(ids);
    }

    // First a colour, then one of its shades.
    std::optional<Shade> GenerateShade(const ReadingColorConfig& task) const {
        std::vector<std::vector<Shade>> colors;
        for (int colorId = 1; const ReadingColorData& color : config.readingColorDatas) {
            std::vector<Shade> shades;
            for (int id = 1; const std::string& hex : color.ColorHexs) {
                const Shade shade{id++, colorId, hex};
                if (!task.ColorHex.empty() && hex == task.ColorHex) return shade;
                if (Allows(task, shade)) shades.push_back(shade);
            }
            if (!shades.empty()) colors.push_back(std::move(shades));
            ++colorId;
        }
        if (!task.ColorHex.empty()) return Shade{};
        return colors.empty() ? std::nullopt : std::optional(Random(Random(colors)));
    }

    bool Allows(const ReadingColorConfig& task, const Shade& shade) const {
        const auto allows = [&](int ReadingBubbleInfo::* field, int id, const auto& listed, int equal, const auto& unequal) {
            return (task.FullRandom || listed.empty() || Lists(listed, id)) && (equal <= 0 || AnyHas({equal}, field, id)) &&
                   !AnyHas(unequal, field, id);
        };
        return allows(&ReadingBubbleInfo::ColorId, shade.colorId, task.ColorIds, task.EqualColorObjectId,
                      task.NotEqualColorObjectIds) &&
               allows(&ReadingBubbleInfo::ColorShadeId, shade.id, task.ColorShadeIds, task.EqualColorShadeObjectId,
                      task.NotEqualColorShadeObjectIds);
    }

    bool AnyHas(const std::vector<int>& objectIds, int ReadingBubbleInfo::* field, int value) const {
        return std::ranges::any_of(objectIds, [&](int number) {
            const ReadingBubbleInfo* earlier = Numbered(wanted, number);
            return earlier && earlier->*field == value;
        });
    }

    // One that the letter is practised against.
    std::optional<ReadingBubbleInfo> OtherLetter(const ReadingBubbleInfo& info) {
        const ReadingLetterMistake* group = Numbered(config.LetterMistakeList, info.GlyphId);
        if (!group || group->MistakeLevels.empty()) return std::nullopt;
        std::vector<const ReadingPlatformConfig*> others;
        for (const ReadingLevelPart& part : Random(group->MistakeLevels).LevelParts)
            for (const ReadingPlatformConfig& task : part.PlatformInfos)
                if (task.GlyphName != info.GlyphName) others.push_back(&task);
        if (others.empty()) return std::nullopt;
        const ReadingPlatformConfig& other = *Random(others);
        if (Has([&](const ReadingBubbleInfo& one) { return one.GlyphName == other.GlyphName; })) return std::nullopt;
        return Glyph(other.GlyphName, other.GlyphId, info.Size);
    }

    // The first group is the easy one, and gets none.
    std::optional<ReadingBubbleInfo> OtherSyllable(const ReadingBubbleInfo& info) {
        const ReadingSyllableMistake* group = Numbered(config.SyllableMistakeList, info.GlyphId);
        if (!group || info.GlyphId < 2) return std::nullopt;
        std::vector<std::string> others = group->Syllables;
        std::erase_if(others, [&](const std::string& other) { return Contains(other, info.GlyphName); });
        if (others.empty()) return std::nullopt;
        return Glyph(Random(others), info.GlyphId, info.Size);
    }

    std::optional<ReadingBubbleInfo> OtherShape(const ReadingLevelConfig& level) {
        const Result<ReadingBubbleInfo> other = Resolve(Random(Random(level.LevelParts).PlatformInfos));
        if (!other || Has([&](const ReadingBubbleInfo& one) { return SameShapeAndColor(one, *other); })) return std::nullopt;
        return *other;
    }

    static bool SameShapeAndColor(const ReadingBubbleInfo& a, const ReadingBubbleInfo& b) {
        return a.ShapeId == b.ShapeId && a.Color == b.Color;
    }

    bool Has(const std::function<bool(const ReadingBubbleInfo&)>& fits) const {
        return std::ranges::any_of(wanted, fits) || std::ranges::any_of(additional, fits);
    }

    const ReadingConfig& config;
    const std::vector<int>& shapeIds;
    std::vector<ReadingBubbleInfo> wanted, additional;
    int lastId = 0;
};

// It ends at a letter that belongs to no group.
void AddDistractions(ReadingLevel& level, Draft& draft, const ReadingLevelConfig& tasks) {
    for (ReadingLevel::Part& part : level.parts)
        for (const ReadingBubbleInfo& info : part.wanted) {
            level.additionalContent = info.ContentType();
            if (level.additionalContent == BubbleContent::Letter && info.GlyphId == 0) return;
            if (const auto added = draft.AddBeside(info, tasks)) part.additional.push_back(*added);
        }
}

ReadingLevelPart SyllablePart(const std::string& syllable, int glyphId) {
    const int size = std::min(int(CharacterCount(syllable)), largestBubbleSize);
    return {{{.sizeConfig = ReadingSizeConfig{.Size = size}, .GlyphName = syllable, .GlyphId = glyphId}}};
}

}

ReadingLevelGenerator::ReadingLevelGenerator(ReadingConfig config, std::vector<int> shapeIds)
    : config(std::move(config)), shapeIds(std::move(shapeIds)) {}

Complication ReadingLevelGenerator::ChooseComplicationType(int levelIndex) const {
    if (!config.HasLevel(levelIndex) || config.Levels[levelIndex].DontUseComplications) return Complication::None;
    const auto& stages = config.ComplicationStageProbabilities;
    const auto stage = std::ranges::find(stages, config.Levels[levelIndex].Stage, &ReadingComplicationStageProbability::StageId);
    if (stage == stages.end()) return Complication::None;

    std::vector<float> weights = stage->SubTypeProbabilities;
    weights.resize(int(Complication::PlatformSoundButtons));
    float left = std::accumulate(weights.begin(), weights.end(), 0.f) * Random(0, 1);
    for (int type = 1; const float weight : weights) {
        if (left < weight) return Complication(type);
        left -= weight;
        ++type;
    }
    return Complication::None;
}

Result<ReadingLevel> ReadingLevelGenerator::Generate(const ReadingLevelConfig& tasks, Complication complication) const {
    if (tasks.LevelParts.empty()) return Failure{"it has no parts"};
    ReadingLevel level{.complication = complication};
    Draft draft(config, shapeIds);
    for (const ReadingLevelPart& part : tasks.LevelParts) {
        if (part.PlatformInfos.empty()) return Failure{"a part has no platforms"};
        if (level.parts.empty() || !inOnePart) level.parts.emplace_back();
        for (const ReadingPlatformConfig& task : part.PlatformInfos) {
            const Result<ReadingBubbleInfo> info = draft.AddWanted(task);
            if (!info) return Failure{info.Why()};
            level.parts.back().wanted.push_back(*info);
        }
    }
    if (complication == Complication::AdditionalBubbles) AddDistractions(level, draft, tasks);
    return level;
}

std::optional<std::pair<int, ReadingLevel>> ReadingLevelGenerator::GenerateRepeated() const {
    std::vector<int> indices;
    for (int index = std::max(std::min(config.LevelRepeatIndex, int(config.Levels.size()) - 1), 0); config.HasLevel(index);
         ++index)
        indices.push_back(index);
    Shuffle(indices);
    for (const int index : indices)
        if (const auto level = Generate(config.Levels[index])) return std::pair(index, *level);
    return std::nullopt;
}

Result<ReadingLevel> ReadingLevelGenerator::GenerateRegular(int levelIndex) {
    lastRegular = levelIndex;
    return Generate(config.Levels.at(levelIndex), ChooseComplicationType(levelIndex));
}

Result<ReadingLevel> ReadingLevelGenerator::GenerateErrorHandlingLevel(const std::string& glyphName, int glyphId) const {
    const Failure noGroup{"there is nothing to practise '" + glyphName + "' with"};
    if (DetermineTextType(glyphName) == BubbleContent::Letter) {
        const ReadingLetterMistake* group = Numbered(config.LetterMistakeList, glyphId);
        if (!group || group->MistakeLevels.empty()) return noGroup;
        return Generate(Random(group->MistakeLevels));
    }
    const ReadingSyllableMistake* group = Numbered(config.SyllableMistakeList, glyphId);
    std::vector<std::string> others = group ? group->Syllables : std::vector<std::string>{};
    std::erase(others, glyphName);
    if (others.empty()) return noGroup;
    ReadingLevelConfig pair{.LevelParts = {SyllablePart(glyphName, glyphId), SyllablePart(Random(others), glyphId)}};
    Shuffle(pair.LevelParts);
    return Generate(pair);
}

const std::vector<std::string>& ReadingLevelGenerator::NewLetterList() const {
    static const std::vector<std::string> none;
    return lastRegular ? config.Levels[*lastRegular].NewLetters : none;
}

void ReadingLevelGenerator::ForgetNewLetters() {
    if (lastRegular) config.Levels[*lastRegular].NewLetters.clear();
}

}
