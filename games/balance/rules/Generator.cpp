/*
 * Draws a random level for a stage. GenerateLevel tries the configured stages from the nearest
 * outwards; Draw takes the path for numbers or for shapes by the stage's type, and a result
 * without platforms sends GenerateLevel on to the next stage. Objects are drawn in the order of
 * their configurations, because a later one may refer to earlier ones by their place. Sums are
 * drawn repeatedly until IsFair accepts one or the draws run out, while sorters and shapes are
 * taken as first drawn.
 */
#include "games/balance/rules/Generator.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"
#include "kit/GameUtils.h"
#include <bit>
#include <climits>

using namespace engine;

namespace balance {

namespace {

using NumbersStage = FunnyMathStageConfigNumbers;
using ShapesStage = FunnyMathStageConfigShapes;
using Platforms = std::vector<PlatformInfo>;

constexpr int mostDraws = 200;
constexpr std::size_t leastToAdd = 2;
constexpr int largestValue = 99, mostDotsOnBubble = 10;

bool RandomNegative(const FunnyMathStageConfigBase& stage) {
    return kit::GameUtils::Chance(stage.NegativeWeightsChance);
}

// Of three earlier objects, 3 gives the last, while -1, 0 and 4 give null. The callers pass only
// what has been drawn so far, so an object cannot refer to itself or to a later one.
template <class T> const T* GetObjectById(const std::vector<T>& earlier, int id) {
    return id >= 1 && id <= int(earlier.size()) ? &earlier[id - 1] : nullptr;
}

// Each excluded object takes its own out of the candidates, once. If that leaves none, all are back.
template <class T>
int PickExcept(const std::vector<int>& candidates, const std::vector<int>& excluded, const Objects& earlier,
               T ObjectInfo::* property) {
    // Works on a copy, so that the full list is still there to fall back on. Of 3, 3, 5, one
    // excluded 3 leaves 3, 5.
    std::vector<int> left = candidates;
    for (const int id : excluded)
        if (const ObjectInfo* other = GetObjectById(earlier, id))
            if (const auto taken = std::ranges::find(left, other->*property); taken != left.end()) left.erase(taken);
    return Random(left.empty() ? candidates : left);
}

PlatformInfo CopiesOf(const ObjectInfo& object, LevelKind kind) {
    // The upper bound is exclusive, so this makes 1 to mostSlots copies.
    return {kind, Objects(RandomInteger(1, LevelInfo::mostSlots + 1), object)};
}

bool IsPlayable(const NumbersStage& stage) {
    const auto showable = [](int value) { return value >= -largestValue && value <= largestValue; };
    const int platforms = stage.PlatformsCount, objects = int(stage.ObjectConfigs.size());
    if (platforms < 1 || platforms > LevelInfo::mostPlatforms || objects == 0) return false;
    // Several platforms have the objects dealt out among them, and those must fit into the slots.
    // A single platform starts from just one of them, so their number does not matter there.
    if (!stage.IsSorter && platforms > 1 && objects > platforms * LevelInfo::mostSlots) return false;
    return std::ranges::all_of(stage.ObjectConfigs, [&](const NumbersStage::ObjectConfig& object) {
        return !object.RandomValues.empty() && std::ranges::all_of(object.RandomValues, showable);
    });
}

Objects CreateUniqueObjects(const NumbersStage& stage) {
    // A sorter draws one sign for the whole level. Its bubbles weigh 1 or -1 whatever number they
    // show, so a platform's weight depends on how many there are and not on their values.
    const int sorterWeight = stage.IsSorter && RandomNegative(stage) ? -1 : 1;
    Objects objects;
    for (const NumbersStage::ObjectConfig& config : stage.ObjectConfigs) {
        std::vector<int> candidates = config.RandomValues;
        // A sum draws the sign anew for each object, so 4 and -2 can occur in one level.
        if (!stage.IsSorter && RandomNegative(stage))
            for (int& candidate : candidates) candidate = -candidate;
        const int value = PickExcept(candidates, config.ExcludeValues, objects, &ObjectInfo::Value);
        objects.push_back({.Weight = stage.IsSorter ? sorterWeight : value,
                           .Value = value,
                           .IsDot = config.IsDot && std::abs(value) <= mostDotsOnBubble,
                           .Size = std::abs(value)});
    }
    return objects;
}

// One object at a time while the sum stays within the limit: first what makes it a sum, then each with an even chance.
void Grow(PlatformInfo& platform, Objects objects, int limit) {
    // Without pins the weight is the negative of what the platform wants: 2 and 5 give -7, and so
    // a sum of 7.
    const auto sum = [&] { return -platform.Weight({}); };
    const auto mayGrow = [&] { return platform.ObjectInfos.size() < leastToAdd || RandomInteger(0, 2) == 0; };
    while (platform.ObjectInfos.size() < LevelInfo::mostSlots && std::abs(sum()) < limit && mayGrow()) {
        Shuffle(objects);
        // With a limit of 15 and a sum of 12, a 5 would make 17 and is passed over, while a 2
        // makes 14. If nothing fits, the platform stays as it is, perhaps with a single object,
        // which IsFair refuses.
        const auto fits = std::ranges::find_if(objects, [&](auto& one) { return std::abs(sum() + one.Weight) <= limit; });
        if (fits == objects.end()) return;
        platform.ObjectInfos.push_back(*fits);
    }
}

// None if a platform would be balanced from the start.
Platforms CreatePlatformsForNumbers(const NumbersStage& stage) {
    Objects objects = CreateUniqueObjects(stage);
    // Sorted and then dealt in turn, large numbers are spread over the platforms: 9, 7, 4, 2 on
    // three platforms become 9 and 2, 7, and 4.
    std::ranges::stable_sort(objects, std::greater(), &ObjectInfo::Weight);
    Platforms platforms(stage.PlatformsCount, {LevelKind::Numbers});
    if (platforms.size() == 1) platforms[0].ObjectInfos = {Random(objects)};
    else
        for (std::size_t i = 0; i < objects.size(); ++i) platforms[i % platforms.size()].ObjectInfos.push_back(objects[i]);
    for (PlatformInfo& platform : platforms) {
        Grow(platform, objects, stage.PlatformMaxValue);
        if (platform.Weight({}) == 0) return {};
        // Undoes the order of dealing, in which the heaviest object came first.
        Shuffle(platform.ObjectInfos);
    }
    return platforms;
}

// Whether every right sum is of the platform's own numbers. Hints take any other for a mistake, and it may leave too little for
// the rest.
bool HasOneSum(const PlatformInfo& platform, const Objects& bubbles) {
    // The bits of chosen say which bubbles are in the subset, so nine bubbles give 511 subsets.
    // The work doubles with each further bubble, and their number must stay below the bits of an
    // unsigned.
    for (unsigned chosen = 1; chosen < 1u << bubbles.size(); ++chosen) {
        if (std::size_t(std::popcount(chosen)) > platform.ObjectInfos.size()) continue;
        Objects pinned;
        for (std::size_t i = 0; i < bubbles.size(); ++i)
            if (chosen >> i & 1) pinned.push_back(bubbles[i]);
        // If the platform wants 2 and 5 while 3 and 4 belong to another, 3 and 4 also balance it
        // but leave its own numbers missing, so the draw is refused.
        if (platform.Weight(pinned) == 0 && !platform.Missing(pinned).empty()) return false;
    }
    return true;
}

bool IsFair(const Platforms& platforms) {
    Objects bubbles;
    for (const PlatformInfo& platform : platforms) {
        if (platform.ObjectInfos.size() < leastToAdd) return false;
        bubbles.insert(bubbles.end(), platform.ObjectInfos.begin(), platform.ObjectInfos.end());
    }
    if (platforms.size() > 1 && std::ranges::all_of(bubbles, [&](auto& one) { return one.Value == bubbles[0].Value; }))
        return false; // nothing to choose
    // A draw that was given up comes as an empty list, and is refused here.
    return !platforms.empty() && std::ranges::all_of(platforms, [&](const auto& one) { return HasOneSum(one, bubbles); });
}

Platforms CreatePlatforms(const NumbersStage& stage) {
    Platforms platforms;
    if (!IsPlayable(stage)) return {};
    if (stage.IsSorter) {
        const Objects objects = CreateUniqueObjects(stage);
        // With fewer objects than platforms they start over: two objects on three platforms give
        // the first, the second and the first again.
        for (int i = 0; i < stage.PlatformsCount; ++i)
            platforms.push_back(CopiesOf(objects[i % objects.size()], LevelKind::Sorter));
    }
    // A stage that allows no fair level gets what it allows.
    for (int draws = 0; !stage.IsSorter && draws < mostDraws; ++draws) {
        const Platforms drawn = CreatePlatformsForNumbers(stage);
        if (IsFair(drawn)) return drawn;
        // The first draw that has platforms is kept in case none is fair. If none has any, the
        // result stays empty and the stage counts as unplayable.
        if (platforms.empty()) platforms = drawn;
    }
    return platforms;
}

// A rule that names no object is passed over; where none applies, any colour will do.
ColorInfo PickColor(const ShapesStage::ObjectConfig& config, const std::vector<ColorInfo>& all,
                    const std::vector<ColorInfo>& earlier) {
    // The rules have an order: a repeated colour wins over everything, then come fully random
    // colours, then the listed ones, and the family of an earlier object counts only without
    // these.
    if (const ColorInfo* repeated = GetObjectById(earlier, config.RepeatColor)) return *repeated;
    const bool listed = !config.FullRandomColors && !config.RandomColors.empty();
    const ColorInfo* family = config.FullRandomColors || listed ? nullptr : GetObjectById(earlier, config.RepeatColorCode);

    std::vector<ColorInfo> candidates;
    if (family) std::ranges::copy_if(all, std::back_inserter(candidates), [&](auto& one) { return one.Code == family->Code; });
    if (listed)
        for (const kit::BrightnessCodePair& pair : config.RandomColors) {
            const auto found =
                std::ranges::find_if(all, [&](auto& one) { return pair == kit::BrightnessCodePair{one.Code, one.Brightness}; });
            if (found != all.end()) candidates.push_back(*found);
        }
    if (candidates.empty()) candidates = all;

    std::vector<ColorInfo> left = candidates;
    // Within a family the shades are compared, otherwise the colours themselves. With shades 1, 2
    // and 3, excluding an object of shade 2 leaves 1 and 3. Unlike in PickExcept, every match
    // goes.
    for (const int id : family ? config.ExcludeBrightnesses : config.ExcludeColors)
        if (const ColorInfo* other = GetObjectById(earlier, id))
            std::erase_if(left, [&](auto& one) { return family ? one.Brightness == other->Brightness : one.Hex == other->Hex; });
    return Random(left.empty() ? candidates : left);
}

int PickShape(const ShapesStage::ObjectConfig& config, const std::vector<int>& all, const Objects& earlier) {
    if (const ObjectInfo* repeated = GetObjectById(earlier, config.RepeatShape)) return repeated->ShapeId;
    std::vector<int> listed = config.RandomShapesIds;
    // Listed shapes that are not available are dropped first; if none remains, the choice is among
    // all available ones.
    std::erase_if(listed, [&](int id) { return std::ranges::count(all, id) == 0; });
    return PickExcept(config.FullRandomShapes || listed.empty() ? all : listed, config.ExcludeShapes, earlier,
                      &ObjectInfo::ShapeId);
}

int PickSize(const ShapesStage::ObjectConfig& config, const Objects& earlier) {
    if (const ObjectInfo* repeated = GetObjectById(earlier, config.RepeatSize)) return repeated->Size;
    // Without listed sizes it is 1, and exclusions play no part.
    return config.RandomSizes.empty() ? 1 : PickExcept(config.RandomSizes, config.ExcludeSizes, earlier, &ObjectInfo::Size);
}

Platforms CreatePlatforms(const ShapesStage& stage, const std::vector<int>& shapeIds, const std::vector<ColorInfo>& allColors) {
    if (stage.ObjectConfigs.size() > LevelInfo::mostPlatforms || shapeIds.empty() || allColors.empty()) return {};
    // Drawn once, so that all bubbles of the level pull the same way.
    const int weight = RandomNegative(stage) ? -1 : 1;
    Objects objects;
    std::vector<ColorInfo> colors;
    Platforms platforms;
    for (const ShapesStage::ObjectConfig& config : stage.ObjectConfigs) {
        // The colours are kept beside the objects, one for each, so that a place means the same
        // object in both lists. PickColor needs their code and brightness, and the object is given
        // just the parsed colour.
        colors.push_back(PickColor(config, allColors, colors));
        objects.push_back({.Weight = weight,
                           .ShapeId = PickShape(config, shapeIds, objects),
                           .Color = ParseColor(colors.back().Hex).value_or(Color{}),
                           .Size = PickSize(config, objects)});
        platforms.push_back(CopiesOf(objects.back(), LevelKind::Shapes));
    }
    return platforms;
}

// Without platforms if the stage cannot be played.
LevelInfo Draw(const FunnyMathStageConfigBase& stage, const FunnyMathConfig& config, const std::vector<int>& shapeIds) {
    LevelInfo level{.AllowErrorsCount = config.GlobalSettingsConfig.AllowErrorsCount};
    if (const auto* numbers = dynamic_cast<const NumbersStage*>(&stage)) {
        level.Kind = numbers->IsSorter ? LevelKind::Sorter : LevelKind::Numbers;
        level.PlatformInfos = CreatePlatforms(*numbers);
        if (numbers->IsDotsInSign) level.MaxDotsInSign = config.GlobalSettingsConfig.MaxDotsInSign;
    } else if (const auto* shapes = dynamic_cast<const ShapesStage*>(&stage)) {
        level.Kind = LevelKind::Shapes;
        level.PlatformInfos = CreatePlatforms(*shapes, shapeIds, config.ColorInfos);
        level.AttributesInSign = shapes->AttributesInSign;
    }
    return level;
}

}

LevelInfo TutorialLevel() {
    return {
        .PlatformInfos = {{LevelKind::Tutorial, Objects(2, {.Size = 3})}}, .AssembleOnStart = true, .AllowErrorsCount = INT_MAX};
}

LevelInfo GenerateLevel(const FunnyMathConfig& config, int stage, const std::vector<int>& shapeIds) {
    // The list is copied, so that removing null entries and sorting leave the configuration as it
    // is.
    auto nearest = config.StagesConfigs;
    std::erase(nearest, nullptr);
    // The distance is taken in double, because the difference of two extreme integers could
    // overflow. At equal distance the order of the configuration decides: for stage 4, whichever
    // of 3 and 5 is listed first is tried first.
    std::ranges::stable_sort(nearest, {}, [&](const auto& one) { return std::abs(double(one->Stage) - stage); });
    for (const auto& tried : nearest) {
        const LevelInfo level = Draw(*tried, config, shapeIds);
        if (level.PlatformInfos.empty()) continue;
        if (tried->Stage != stage) LogError(Format("Funny Math: stage {0} cannot be played, {1} stands in", stage, tried->Stage));
        return level;
    }
    LogError("Funny Math: no stage can be played");
    return TutorialLevel();
}

}
