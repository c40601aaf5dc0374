/*
 * Makes a level's bubbles one record at a time, in the order of the records. Each record is handed
 * the bubbles made before it, so that random shapes and numbers can avoid what is already there.
 * The level type decides how the id, the text and the clip are found, while the colour is worked
 * out the same way for every type.
 */
#include "games/cats/LevelGenerator.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace cats {

namespace {

using Bubbles = std::vector<CatsBubbleInfo>;

// Takes the first entry with this id, or a random one if there is none, so the list must not be
// empty.
template <class T> const T& WithIdOrAny(const std::vector<T>& all, int id) {
    const auto found = std::ranges::find(all, id, &T::Id);
    return found != all.end() ? *found : Random(all);
}

// The key is compared as decimal text: 2 matches "2" but not "02".
AnimatedAudioClip ClipOf(const CatsMinigamesConfig& config, std::string_view type, int key) {
    for (const AnimatedAudioClip& clip : config.AnimatedAudioClips)
        if (clip.Type == type && clip.BubbleFactorId == std::to_string(key)) return clip;
    return {};
}

// Both ends count: from 1 to 3 with 1 and 3 taken, only 2 is left. There is no value if everything
// is taken or if least is above most.
std::optional<int> AnyBut(int least, int most, const std::vector<int>& taken) {
    std::vector<int> free;
    for (int one = least; one <= most; ++one)
        if (!std::ranges::count(taken, one)) free.push_back(one);
    return free.empty() ? std::nullopt : std::optional(Random(free));
}

std::optional<int> GenerateRandomShape(const CatsBubbleConfig& record, const Bubbles& earlier) {
    std::vector<int> shown;
    for (const CatsBubbleInfo& one : earlier) shown.push_back(one.Id);
    return AnyBut(record.ShapeIdMin, record.ShapeIdMax, shown);
}

std::optional<int> GenerateRandomNumber(const CatsBubbleConfig& record, const Bubbles& earlier) {
    std::vector<int> excluded;
    // Places count from 1 and mean bubbles already made, not records: place 1 is earlier[0]. A
    // record that gave no bubble shifts the places after it, and places out of range are ignored.
    for (const int place : record.NotEqualObjectIds)
        if (place >= 1 && place <= std::ssize(earlier)) excluded.push_back(earlier[place - 1].Id);
    return AnyBut(record.NumberMin, record.NumberMax, excluded);
}

std::optional<CatsBubbleInfo> GenerateBubble(const CatsMinigamesConfig& config, LevelType type, const CatsBubbleConfig& record,
                                             const Bubbles& earlier) {
    const int colorId = record.ColorId >= 1 ? record.ColorId : Random(config.colorDatas).Id;
    const Color color = ParseColor(WithIdOrAny(config.colorDatas, colorId).Hex).value_or(Color{0, 0, 0, 0});
    switch (type) {
    case LevelType::Color: {
        // A clip for the record's own id comes first, even if that id is 0 and the colour was
        // drawn; otherwise the drawn colour's clip is used.
        const AnimatedAudioClip own = ClipOf(config, "Color", record.ColorId);
        return CatsBubbleInfo{BubbleType::Color, colorId, color, own.Type.empty() ? ClipOf(config, "Color", colorId) : own};
    }
    case LevelType::Shapes: {
        const std::optional<int> id = GenerateRandomShape(record, earlier);
        if (!id) break;
        CatsBubbleInfo bubble{BubbleType::Shape, *id, color, ClipOf(config, "Shape", *id)};
        const auto group = std::ranges::find_if(config.sameShape, [&](auto& ids) { return std::ranges::count(ids, *id) > 0; });
        if (group != config.sameShape.end()) bubble.SameShape = *group;
        return bubble;
    }
    case LevelType::Numbers: {
        const std::optional<int> number = GenerateRandomNumber(record, earlier);
        if (!number) break;
        const BubbleType shown = record.Type == NumberType::Points ? BubbleType::Points : BubbleType::Number;
        return CatsBubbleInfo{shown, *number, color, ClipOf(config, "Numbers", *number)};
    }
    case LevelType::Glyphs: {
        const kit::GlyphInfo& glyph = WithIdOrAny(config.glyphInfos, record.GlyphId);
        // An unknown GlyphId stays as the bubble's id, while text and clip come from the glyph
        // drawn in its place.
        return CatsBubbleInfo{BubbleType::Glyph, record.GlyphId, color, ClipOf(config, "Glyphs", glyph.Id), glyph.GlyphText};
    }
    }
    return std::nullopt;
}

}

bool CatsBubbleInfo::Satisfies(const CatsBubbleInfo& wanted) const {
    // Groups count only if both bubbles have one; otherwise the ids must be equal. With the group
    // 1 and 3, shape 1 satisfies a wish for 3.
    return SameShape.empty() || wanted.SameShape.empty() ? Id == wanted.Id : std::ranges::count(SameShape, wanted.Id) > 0;
}

Bubbles GenerateBubbles(const CatsMinigamesConfig& config, const CatsMinigameLevelConfig& level) {
    Bubbles bubbles;
    for (const CatsBubbleConfig& record : level.Bubbles)
        if (const auto bubble = GenerateBubble(config, level.levelType, record, bubbles)) bubbles.push_back(*bubble);
    return bubbles;
}

}
