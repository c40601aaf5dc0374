/*
 * Turns the tasks of a level into bubbles, or into a failure that names the task's problem.
 * Generate is the path that regular, repeated and practice levels share: it draws one variant of
 * the level, lets a Draft resolve the tasks in order, and adds wrong bubbles if the complication
 * asks for them. Order matters, since a task may refer to bubbles drawn before it. Wrong glyphs
 * and practice come from the first levelsMet levels, so that field and inOnePart must be set
 * before the call.
 */
#include "games/shared/words/ReadingLevelGenerator.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"
#include <numeric>
#include <span>

using namespace engine;

namespace shared {

namespace {

constexpr int mostDistractions = 2; // in a part
constexpr int longestPractice = 4;  // platforms, if there is a choice

// The entry of this number, counted from 1.
template <class T> const T* Numbered(const std::vector<T>& list, int number) {
    // Zero, the default of the references to other bubbles, gives null, and so does a number that
    // is not drawn yet. With three entries, 3 is the last one and 4 gives null.
    return number >= 1 && number <= std::ssize(list) ? &list[number - 1] : nullptr;
}

bool Lists(const std::vector<int>& ids, int id) {
    return std::ranges::count(ids, id) > 0;
}

// A level, and those in whose place it may come.
std::vector<const std::vector<ReadingLevelPart>*> KindsOf(const ReadingLevelConfig& level) {
    // The pointers lead into the level, which must outlive the result.
    std::vector<const std::vector<ReadingLevelPart>*> kinds{&level.LevelParts};
    for (const auto& other : level.OtherLevelParts) kinds.push_back(&other);
    return kinds;
}

// The bubbles of one level while they are drawn: each task looks back on those before it.
class Draft {
public:
    Draft(const ReadingConfig& config, const std::vector<int>& shapeIds) : config(config), shapeIds(shapeIds) {}

    // Each call uses up a number, also for a shape, whose name is empty. A bubble that later takes
    // over the id of an equal one leaves a gap.
    ReadingBubbleInfo Glyph(const std::string& name, int size) {
        return {.Id = ++lastId,
                .Size = size,
                .GlyphName = name,
                .AudioInfo = {.GlyphAudioClip = name.empty() ? "" : config.GlyphClip(name)}};
    }

    Result<ReadingBubbleInfo> AddWanted(const ReadingPlatformConfig& task) {
        Result<ReadingBubbleInfo> info = Resolve(task);
        // The place in this list, not the Id, is the number that later tasks refer to. In "a a b"
        // the second bubble is object 2, though its Id is 1.
        if (info) wanted.push_back(*info);
        return info;
    }

    std::optional<ReadingBubbleInfo> OtherShape(const std::vector<ReadingLevelPart>& level) {
        // One try with any task of the level, whichever part it belongs to. Generate has already
        // refused parts without platforms, so there is always something to draw from.
        const Result<ReadingBubbleInfo> other = Resolve(Random(Random(level).PlatformInfos));
        const auto same = [&](const ReadingBubbleInfo& one) { return SameShapeAndColor(one, *other); };
        // The failure must be tested first, because the lambda reads the result. The comparison
        // covers the whole level and leaves out size: a wanted shape in another size would not be
        // clearly wrong.
        if (!other || std::ranges::any_of(wanted, same) || std::ranges::any_of(additional, same)) return std::nullopt;
        additional.push_back(*other);
        return *other;
    }

private:
    // Both numbers count from 1, the shade's within its colour. The second shades of two colours
    // therefore share the id 2 and differ only in colorId.
    struct Shade {
        int id = 0, colorId = 0;
        std::string hex;
    };

    Result<ReadingBubbleInfo> Resolve(const ReadingPlatformConfig& task) {
        const std::optional<int> size = task.sizeConfig ? GenerateSize(*task.sizeConfig) : std::nullopt;
        // Size is required, even for a glyph: a task without a sizeConfig ends here, as does size
        // 5 when the largest is 4.
        if (!size || *size < 1 || *size > largestBubbleSize) return Failure{"no size fits"};
        ReadingBubbleInfo info = Glyph(task.GlyphName, *size);
        // A glyph wins over a shape: with a GlyphName, the shape and colour rules are not looked
        // at.
        if (task.shapeConfig && task.GlyphName.empty()) {
            info.ShapeId = GenerateShape(*task.shapeConfig);
            // This catches both the 0 that stands for no fitting shape and a fixed id that the
            // game cannot show.
            if (!Lists(shapeIds, info.ShapeId)) return Failure{"no shape fits"};
            // No colour rules is not an error and gives a shade with ids of 0. Rules that no shade
            // meets give nullopt, and the task fails.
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
        // Matches compares shapes by Id, so without this two bubbles that look the same would not
        // match. For "a a b" the ids become 1, 1, 3.
        if (equal != wanted.end()) info.Id = equal->Id;
        return info;
    }

    // The first that fits, not a random one.
    std::optional<int> GenerateSize(const ReadingSizeConfig& task) const {
        if (task.Size > 0) return task.Size;
        if (const auto* equal = Numbered(wanted, task.EqualSizeObjectId)) return equal->Size;
        // Runs only if no fixed size and no drawn bubble has settled it. With Sizes 1, 2, 3 and a
        // first bubble of size 1 that must be avoided, the result is 2.
        for (const int size : task.SizeIds.empty() ? config.Sizes : task.SizeIds)
            if (!AnyHas(task.NotEqualSizeObjectIds, &ReadingBubbleInfo::Size, size)) return size;
        return std::nullopt;
    }

    int GenerateShape(const ReadingShapeConfig& task) const {
        if (task.ShapeId > 0) return task.ShapeId;
        if (const auto* equal = Numbered(wanted, task.EqualShapeObjectId)) return equal->ShapeId;
        // A copy, since the shapes to avoid are erased from it. If none remains, 0 tells the
        // caller so.
        std::vector<int> ids = task.ShapeIds.empty() ? shapeIds : task.ShapeIds;
        std::erase_if(ids, [&](int id) { return AnyHas(task.NotEqualShapeObjectIds, &ReadingBubbleInfo::ShapeId, id); });
        return ids.empty() ? 0 : Random(ids);
    }

    // First a colour, then one of its shades.
    std::optional<Shade> GenerateShade(const ReadingColorConfig& task) const {
        // Shades stay grouped so that a colour with many shades is no likelier than one with a
        // single shade.
        std::vector<std::vector<Shade>> colors;
        for (int colorId = 1; const ReadingColorData& color : config.readingColorDatas) {
            std::vector<Shade> shades;
            for (int id = 1; const std::string& hex : color.ColorHexs) {
                const Shade shade{id++, colorId, hex};
                // A fixed shade goes before all the other rules, so Allows is not asked about it.
                if (!task.ColorHex.empty() && hex == task.ColorHex) return shade;
                if (Allows(task, shade)) shades.push_back(shade);
            }
            if (!shades.empty()) colors.push_back(std::move(shades));
            // Colours without a fitting shade are counted as well, so that the number remains the
            // place in the palette.
            ++colorId;
        }
        if (!task.ColorHex.empty()) return Shade{};
        return colors.empty() ? std::nullopt : std::optional(Random(Random(colors)));
    }

    bool Allows(const ReadingColorConfig& task, const Shade& shade) const {
        // FullRandom lifts only the list; the links to other bubbles still hold. Unlike for size
        // and shape, a link to a bubble that is not drawn yet rules out every shade. Suppose
        // bubble 1 has shade 2 of colour 1, and the task wants an equal shade but an unequal
        // colour: what fits is shade 2 of the other colours.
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
            // Numbers without a bubble are passed over, so a demand to differ from one forbids
            // nothing.
            const ReadingBubbleInfo* earlier = Numbered(wanted, number);
            return earlier && earlier->*field == value;
        });
    }

    static bool SameShapeAndColor(const ReadingBubbleInfo& a, const ReadingBubbleInfo& b) {
        return a.ShapeId == b.ShapeId && a.Color == b.Color;
    }

    const ReadingConfig& config;
    const std::vector<int>& shapeIds;
    std::vector<ReadingBubbleInfo> wanted, additional;
    int lastId = 0;
};

std::span<const ReadingLevelConfig> LevelsBehind(const ReadingConfig& config, int levelsMet) {
    // Clamped, so a count beyond the list means all levels and a negative one none.
    return std::span(config.Levels).first(std::clamp(levelsMet, 0, int(config.Levels.size())));
}

// All that the child has read in these levels, part by part.
template <class Visit> void ForEachPart(std::span<const ReadingLevelConfig> levels, const Visit& visit) {
    for (const ReadingLevelConfig& level : levels) {
        for (const auto* parts : KindsOf(level))
            for (const ReadingLevelPart& part : *parts) visit(part);
        // An additional level counts as read along with the level that it belongs to, and the
        // recursion covers its own variants too.
        if (level.AdditionalLevel) ForEachPart({level.AdditionalLevel.get(), 1}, visit);
    }
}

// Wrong bubbles are old friends: glyphs of the same length that the child has met, those that look like a wanted one first.
class Distractions {
public:
    Distractions(const ReadingConfig& config, int levelsMet, const UnfitWords& unfit) : config(config), unfit(unfit) {
        ForEachPart(LevelsBehind(config, levelsMet), [this](const ReadingLevelPart& part) {
            // A set, so a glyph met in many levels is no likelier to be drawn. Shapes leave an
            // empty name here, whose length keeps it from standing beside a glyph.
            for (const ReadingPlatformConfig& task : part.PlatformInfos) met.insert(task.GlyphName);
        });
    }

    std::optional<std::string> Beside(const ReadingBubbleInfo& info, const ReadingLevel::Part& part) const {
        std::vector<std::string> shown;
        for (const auto* bubbles : {&part.wanted, &part.additional})
            for (const ReadingBubbleInfo& one : *bubbles) shown.push_back(one.GlyphName);
        std::vector<std::string> others;
        for (const std::string& glyph : met)
            if (CharacterCount(glyph) == CharacterCount(info.GlyphName) && std::ranges::count(shown, glyph) == 0)
                others.push_back(glyph);
        Shuffle(others);
        // The shuffle before it makes the order random within each group, and the partition then
        // brings the lookalikes to the front. Others come up only if no lookalike passes the check
        // below.
        std::ranges::stable_partition(others, [&](const std::string& other) { return Alike(info.GlyphName, other); });
        for (const std::string& other : others) {
            shown.push_back(other);
            // The candidate is tested together with all bubbles of the part, as an unfit word may
            // need several of them. One that fails is taken off again before the next is tried.
            if (!unfit.AmongBubbles(shown)) return other;
            shown.pop_back();
        }
        return std::nullopt;
    }

private:
    // Syllables are, if they share a letter.
    bool Alike(const std::string& glyph, const std::string& other) const {
        const std::u32string letters = DecodeUtf8(glyph), others = DecodeUtf8(other);
        // One common letter is enough, so "ma" and "mu" are alike. For single letters the first of
        // a group is the one mistaken: "ktx" makes t like k, but not k like t.
        if (letters.size() > 1) return letters.find_first_of(others) != letters.npos;
        return std::ranges::any_of(config.AlikeLetters, [&](const std::string& group) {
            const std::u32string alike = DecodeUtf8(group);
            return alike.starts_with(letters) && alike.find(others) != alike.npos;
        });
    }

    const ReadingConfig& config;
    const UnfitWords& unfit;
    std::set<std::string> met;
};

}

ReadingLevelGenerator::ReadingLevelGenerator(ReadingConfig config, std::vector<int> shapeIds, UnfitWords unfit)
    : config(std::move(config)), shapeIds(std::move(shapeIds)), unfit(std::move(unfit)) {}

Complication ReadingLevelGenerator::ChooseComplicationType(int levelIndex) const {
    if (!config.HasLevel(levelIndex) || config.Levels[levelIndex].DontUseComplications) return Complication::None;
    const auto& stages = config.ComplicationStageProbabilities;
    const auto stage = std::ranges::find(stages, config.Levels[levelIndex].Stage, &ReadingComplicationStageProbability::StageId);
    if (stage == stages.end()) return Complication::None;

    std::vector<float> weights = stage->SubTypeProbabilities;
    // Missing weights become 0 and surplus ones are dropped, so the number found below is always a
    // valid complication.
    weights.resize(int(Complication::PlatformSoundButtons));
    // A point on the line of all weights, from which each weight is then taken in turn. For
    // weights 0, 1, 0, 3 and a draw of 0.5, left is 2: the second weight brings it down to 1, and
    // the fourth takes it. A weight of 0 can never be chosen, because the comparison is strict.
    float left = std::accumulate(weights.begin(), weights.end(), 0.f) * Random(0, 1);
    for (int type = 1; const float weight : weights) {
        if (left < weight) return Complication(type);
        left -= weight;
        ++type;
    }
    return Complication::None;
}

Result<ReadingLevel> ReadingLevelGenerator::Generate(const ReadingLevelConfig& tasks, Complication complication) const {
    const std::vector<ReadingLevelPart>& parts = *Random(KindsOf(tasks));
    if (parts.empty()) return Failure{"it has no parts"};
    ReadingLevel level{.complication = complication};
    Draft draft(config, shapeIds);
    for (const ReadingLevelPart& part : parts) {
        if (part.PlatformInfos.empty()) return Failure{"a part has no platforms"};
        // With inOnePart only the first pass opens a part, and all later platforms join it.
        if (level.parts.empty() || !inOnePart) level.parts.emplace_back();
        for (const ReadingPlatformConfig& task : part.PlatformInfos) {
            const Result<ReadingBubbleInfo> info = draft.AddWanted(task);
            // One task that cannot be met fails the whole level, as later tasks may refer to its
            // bubble.
            if (!info) return Failure{info.Why()};
            level.parts.back().wanted.push_back(*info);
        }
    }
    if (complication != Complication::AdditionalBubbles) return level;

    const Distractions distractions(config, levelsMet, unfit);
    for (ReadingLevel::Part& part : level.parts)
        for (const ReadingBubbleInfo& info : part.wanted) {
            // Set before the limit is checked and whether or not a wrong bubble is found. In a
            // mixed level the last bubble looked at decides.
            level.additionalContent = info.ContentType();
            // Leaves this part only; the next one has its own limit.
            if (std::ssize(part.additional) == mostDistractions) break;
            if (info.ShapeId) {
                if (const auto shape = draft.OtherShape(parts)) part.additional.push_back(*shape);
            } else if (const auto glyph = distractions.Beside(info, part)) {
                part.additional.push_back(draft.Glyph(*glyph, info.Size));
            }
        }
    return level;
}

std::optional<std::pair<int, ReadingLevel>> ReadingLevelGenerator::GenerateRepeated() const {
    std::vector<int> indices;
    // The start is held within the list: for 5 levels, an index of 9 starts at the last one and a
    // negative index at the first. An empty list ends the loop at once.
    for (int index = std::max(std::min(config.LevelRepeatIndex, int(config.Levels.size()) - 1), 0); config.HasLevel(index);
         ++index)
        indices.push_back(index);
    Shuffle(indices);
    for (const int index : indices)
        if (const auto level = Generate(config.Levels[index])) return std::pair(index, *level);
    return std::nullopt;
}

Result<ReadingLevel> ReadingLevelGenerator::GenerateRegular(int levelIndex) {
    // Remembered even if generating fails. The index must exist, since the methods for new letters
    // use it later without a check.
    lastRegular = levelIndex;
    return Generate(config.Levels.at(levelIndex), ChooseComplicationType(levelIndex));
}

Result<ReadingLevel> ReadingLevelGenerator::GenerateErrorHandlingLevel(const std::string& glyphName) const {
    // A phrase that occurs in several levels is kept once, with the part that came first, so it is
    // no likelier to be chosen.
    std::map<std::string, ReadingLevelPart> found; // by what is read
    ForEachPart(LevelsBehind(config, levelsMet), [&](const ReadingLevelPart& part) {
        std::string phrase;
        for (const ReadingPlatformConfig& task : part.PlatformInfos) phrase += task.GlyphName;
        if (std::ranges::count(part.PlatformInfos, glyphName, &ReadingPlatformConfig::GlyphName) > 0 &&
            !config.PhraseClip(phrase).empty())
            found.emplace(phrase, part);
    });
    // Shapes have an empty name, and there is no practice for them.
    if (glyphName.empty() || found.empty()) return Failure{"there is nothing to practise '" + glyphName + "' with"};

    std::vector<std::string> phrases;
    for (const auto& [phrase, part] : found) phrases.push_back(phrase);
    Shuffle(phrases);
    // Short words are best, and a lone letter comes last.
    std::ranges::stable_sort(phrases, {}, [&](const std::string& phrase) {
        // Words of up to four platforms get 0 and come first; longer words and phrases that are no
        // words get 1. The stable sort keeps the shuffled order among equals, so the choice stays
        // random.
        return config.WordClip(phrase).empty() ? 1 : std::ssize(found[phrase].PlatformInfos) > longestPractice;
    });
    ReadingLevelConfig practice{.LevelParts = {found[phrases[0]]}};
    // A second part is added only if it is a word too. In one part the two would run together into
    // a phrase that has no clip of its own.
    if (!inOnePart && phrases.size() > 1 && !config.WordClip(phrases[1]).empty())
        practice.LevelParts.push_back(found[phrases[1]]);
    return Generate(practice);
}

const std::vector<std::string>& ReadingLevelGenerator::NewLetterList() const {
    // Static, because the method returns a reference that must stay valid.
    static const std::vector<std::string> none;
    return lastRegular ? config.Levels[*lastRegular].NewLetters : none;
}

void ReadingLevelGenerator::ForgetNewLetters() {
    // This empties the generator's own copy of the configuration. A reference obtained from
    // NewLetterList is to the same list and is empty afterwards too.
    if (lastRegular) config.Levels[*lastRegular].NewLetters.clear();
}

}
