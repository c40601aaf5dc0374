/*
 * Turns one level of the configuration into a finished row of stars, or into an empty row.
 * GenerateStars has the row built by the level's type, checks its count and sizes, chooses the
 * flowing stars and leaves the colours to Finished. The builders and their helpers throw
 * Unplayable at the first value they cannot use, and GenerateStars alone catches it, so a
 * half-built row never gets out. Object ids in the configuration count from 1, places in the row
 * from 0.
 */
#include "games/ordering/rules/Generator.h"
#include "common/collections/ListUtilities.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"

using namespace engine;
using common::ListUtilities::GetIndexes;

namespace ordering {

namespace {

using Role = SyntaxStarInfo::Role;
using Places = std::vector<int>;

// mostDraws bounds the search for terms, so a level without a solution ends instead of looping on.
constexpr int mostDraws = 1000, mostStars = 12, largestNumber = 99, mostSwappedPoints = 9;

struct Unplayable : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Takes a long long so that sums and differences reach the check before they are narrowed to int.
// If most is below least, any value is refused.
int Within(int least, long long value, int most, const char* what) {
    if (value < least || value > most) throw Unplayable(Format("{0} is out of range", what));
    return int(value);
}

const SyntaxStarInfo& Earlier(const StarInfos& stars, int objectId) {
    // Only stars already built can be referred to. The first star has none, as the range is then 1
    // to 0.
    return stars[Within(1, objectId, int(stars.size()), "an object id") - 1];
}

// Past the table's end, its last row holds.
int SizeFrom(const std::vector<std::vector<int>>& table, int row) {
    if (table.empty()) throw Unplayable("a table of sizes is missing");
    // Callers pass a row of at least 0: a count of dots less 1, or the number itself. In a table
    // of three rows, 7 dots ask for row 6 and get row 2.
    const std::vector<int>& sizes = table[std::min(row, int(table.size()) - 1)];
    if (sizes.empty()) throw Unplayable("a row of sizes is empty");
    return Random(sizes);
}

void ShowPoints(SyntaxStarInfo& star, long long count, const SyntaxConfig& config) {
    star.PointCount = Within(1, count, SyntaxStarInfo::mostPoints, "a count of dots");
    star.Size = SizeFrom(config.AccordancePointToSizes, star.PointCount - 1);
}

void ShowNumber(SyntaxStarInfo& star, long long number, const SyntaxConfig& config) {
    star.Number = Within(0, number, largestNumber, "a number");
    star.Size = SizeFrom(config.AccordanceNumberToSizes, star.Number);
}

Places SomeOf(Places places, int count) {
    Shuffle(places);
    places.resize(std::clamp(count, 0, int(places.size())));
    return places;
}

Places EvenPlaces(const StarInfos& stars) {
    Places places = GetIndexes(stars);
    std::erase_if(places, [](int place) { return place % 2; });
    return places;
}

// A run of neighbours, and up to `most` in all with others that have no chosen neighbour. The last star is never among them.
Places RunAndExtras(const StarInfos& stars, int run, int most) {
    const int count = int(stars.size());
    run = std::min(run, count - 1);
    // The upper bound of RandomInteger is excluded: with 7 stars a run of 2 starts at 0 to 4, so
    // it ends at place 5 at the latest and leaves out the last, 6.
    const int start = RandomInteger(0, count - run);
    Places chosen, apart;
    // With that run at 2 and 3, places 1 and 4 touch it and are passed over, so apart becomes 0
    // and 5. The check of apart.back() keeps the extras from touching each other.
    for (int i = 0; i < count - 1; ++i) {
        if (i >= start && i < start + run) chosen.push_back(i);
        else if (i != start - 1 && i != start + run && (apart.empty() || apart.back() != i - 1)) apart.push_back(i);
    }
    // A limit below the run does not shorten it: the difference is negative and no extras come.
    for (const int extra : SomeOf(apart, std::max(most, 0) - run)) chosen.push_back(extra);
    return chosen;
}

Places PlacesToSwap(const StarInfos& stars, const SyntaxLevelConfigCounted& level) {
    if (level.NearestRandom) return SomeOf(GetIndexes(stars), level.RandomSwapStarCountMax);
    if (level.NearestSwapStarCount < 1) return SomeOf(EvenPlaces(stars), level.RandomSwapStarCountMax);
    return RunAndExtras(stars, level.NearestSwapStarCount, level.RandomSwapStarCountMax);
}

Places PlacesToFlow(const StarInfos& stars, const SyntaxFlowingConfigBase* config) {
    if (const auto* regular = dynamic_cast<const SyntaxFlowingConfigRegular*>(config)) {
        const int most = regular->RandomFlowingStarCountMax;
        if (regular->NearestRandom) return SomeOf(GetIndexes(stars), most);
        if (regular->NearestFlowingStarCount >= 1) return RunAndExtras(stars, regular->NearestFlowingStarCount, most);
        const Places even = EvenPlaces(stars);
        // Seven stars have four even places, of which at most two flow: (4 + 1) / 2, rounded down.
        return SomeOf(even, std::min(most, int(even.size() + 1) / 2));
    }
    const auto* complicated = dynamic_cast<const SyntaxFlowingConfigComplicated*>(config);
    const auto* simple = dynamic_cast<const SyntaxFlowingConfigSimple*>(config);
    Places places = GetIndexes(stars);
    // Without a configuration both casts give null and each place is erased. GenerateStars then
    // picks one star.
    std::erase_if(places, [&](int place) {
        if (complicated) return stars[place].IsSwapped != complicated->FlowingIsSwapped;
        return !simple || std::ranges::count(simple->FlowingObjectIds, place + 1) == 0;
    });
    return places;
}

StarInfos Build(const SyntaxLevelConfigSizes& level) {
    StarInfos stars;
    for (const SyntaxStarConfigSizes& star : level.StarConfigs) {
        std::vector<int> sizes = star.RandomSizeIds;
        // A fixed size wins over the random ones. Otherwise a GreaterObjectId leaves only sizes
        // above the earlier star's: after a size of 5, a choice of [5] leaves none and the level
        // is refused.
        if (star.Size > 0) sizes = {star.Size};
        else if (star.GreaterObjectId > 0)
            std::erase_if(sizes, [&](int size) { return size <= Earlier(stars, star.GreaterObjectId).Size; });
        if (sizes.empty()) throw Unplayable("a star has no size left");
        stars.push_back({.Id = int(stars.size()), .Size = Random(sizes)});
    }
    return stars;
}

template <class Level> StarInfos BuildCounted(const Level& level, bool inPoints, bool swaps, const SyntaxConfig& config) {
    StarInfos stars;
    for (const SyntaxStarConfigCounted& star : level.StarConfigs) {
        long long amount = star.RandomAmounts.empty() ? star.Size : Random(star.RandomAmounts);
        // Widened before adding, so 1 + 2147483647 goes over the limit instead of overflowing.
        if (star.ObjectIdTerm1 >= 1) amount = Earlier(stars, star.ObjectIdTerm1).Amount() + 1LL * star.Term2;
        stars.push_back({.Id = int(stars.size())});
        (inPoints ? ShowPoints : ShowNumber)(stars.back(), amount, config);
    }
    if (!swaps || stars.empty()) return stars;
    // Swapping waits until all amounts are set, because later stars are computed from earlier ones
    // and the clamp to 9 dots would change them: 12 is shown as 9 dots.
    for (const int place : PlacesToSwap(stars, level)) {
        const int amount = stars[place].Amount();
        stars[place] = {.Id = place, .IsSwapped = true};
        if (inPoints) ShowNumber(stars[place], amount, config);
        else ShowPoints(stars[place], std::clamp(amount, 1, mostSwappedPoints), config);
    }
    return stars;
}

// So many values from `least` to `most`, drawn until they suit.
std::vector<int> DrawTerms(int count, int least, long long most, const std::function<bool(const std::vector<int>&)>& suit) {
    const int limit = Within(least, most, largestNumber, "the largest term");
    std::vector<int> terms(Within(1, count, mostStars, "the count of terms"));
    for (int draws = 0; draws < mostDraws; ++draws) {
        for (int& term : terms) term = RandomInteger(least, limit + 1);
        if (suit(terms)) return terms;
    }
    throw Unplayable("no terms suit it");
}

StarInfos Build(const SyntaxLevelConfigExamples& level, const SyntaxConfig& config) {
    const bool sum = level.LessEqual, inPoints = level.MaxPointCount >= 1;
    const auto resultOf = [&](const std::vector<int>& terms) {
        const int others = std::accumulate(terms.begin() + 1, terms.end(), 0);
        return terms.front() + (sum ? others : -others);
    };
    const auto& ids = level.ObjectIdsForSum;
    // Terms stay at least 1 below the configured maximum: with 5 they are drawn from 1 to 4. A sum
    // must stay below FigureForEquality, a difference must reach it.
    const auto terms = DrawTerms(int(ids.size()), 1, (inPoints ? level.MaxPointCount : level.MaxFigure) - 1LL,
                                 [&](const auto& drawn) { return (resultOf(drawn) < level.FigureForEquality) == sum; });
    StarInfos stars;
    int id = 0;
    for (const SyntaxStarConfigExamples& one : level.StarConfigs) {
        SyntaxStarInfo star{.Size = one.Size};
        if (one.IsResult) {
            star = {.Id = id++,
                    .Size = SizeFrom(config.AccordancePointToSizes, terms.back() - 1),
                    .Text = std::to_string(resultOf(terms))};
        } else if (!one.Text.empty()) {
            star = {.role = Role::Sign, .Size = one.Size, .Text = one.Text};
        } else {
            // The ids name places in the row, signs included. With ids 1 and 3 in a + b = c, the
            // third star is term 1. A place that is not listed gives an index past the end and is
            // refused.
            const int term =
                Within(0, std::ranges::find(ids, int(stars.size()) + 1) - ids.begin(), int(ids.size()) - 1, "a term's id");
            // In a difference the terms after the first share the next Id with a result placed
            // last: in 5 - 2 = 3 both 2 and 3 get Id 1, as 5 - 3 = 2 is true too.
            star = {.Id = sum || term == 0 ? id++ : id, .role = sum ? Role::Summand : Role::Plain};
            if (inPoints) ShowPoints(star, terms[term], config);
            if (level.MaxFigure >= 0) ShowNumber(star, terms[term], config);
        }
        stars.push_back(star);
    }
    return stars;
}

StarInfos Build(const SyntaxLevelConfigInequalities& level, const SyntaxConfig& config) {
    const int points = level.MaxRandomPointCount, numbers = level.MaxRandomNumberCount, sizes = level.MaxRandomSizeCount;
    // Only numbers may start at 0, as dots and sizes need at least 1. If several limits are set,
    // dots decide the range before numbers, and numbers before sizes.
    const auto terms = DrawTerms(2, points < 1 && numbers > 0 ? 0 : 1,
                                 points > 0    ? points
                                 : numbers > 0 ? numbers
                                               : sizes,
                                 [&](const auto& drawn) { return level.Less ? drawn[0] < drawn[1] : drawn[0] > drawn[1]; });
    StarInfos stars;
    for (const SyntaxStarConfigInequalities& one : level.StarConfigs) {
        SyntaxStarInfo star{.role = Role::Sign, .Size = one.Size, .Text = one.Text};
        if (one.Text.empty()) {
            if (stars.size() != 0 && stars.size() != 2) throw Unplayable("only the first and the third star can be terms");
            star = {.Id = int(stars.size()) / 2};
            if (points > 0) ShowPoints(star, terms[star.Id], config);
            if (numbers > 0) ShowNumber(star, terms[star.Id], config);
            if (sizes > 0) star.Size = terms[star.Id];
        }
        stars.push_back(star);
    }
    return stars;
}

StarInfos BuildByType(const SyntaxLevelConfigBase& level, const SyntaxConfig& config) {
    if (auto* sizes = dynamic_cast<const SyntaxLevelConfigSizes*>(&level)) return Build(*sizes);
    if (auto* points = dynamic_cast<const SyntaxLevelConfigPoints*>(&level))
        return BuildCounted(*points, true, points->SwapToNumbers, config);
    if (auto* numbers = dynamic_cast<const SyntaxLevelConfigNumbers*>(&level))
        return BuildCounted(*numbers, false, numbers->SwapToPoints, config);
    if (auto* examples = dynamic_cast<const SyntaxLevelConfigExamples*>(&level)) return Build(*examples, config);
    if (auto* signs = dynamic_cast<const SyntaxLevelConfigInequalities*>(&level)) return Build(*signs, config);
    return {};
}

StarInfos Finished(StarInfos stars, const Places& flowing, const SyntaxConfig& config) {
    for (const int place : flowing) stars[place].IsFlowing = true;
    const int set = config.ColorDatas.empty() ? 0 : RandomInteger(0, int(config.ColorDatas.size()));
    const SyntaxColorData colors = config.ColorDatas.empty() ? SyntaxColorData{} : config.ColorDatas[set];
    const Color start = ParseColor(colors.StartColorHex).value_or(Color{}), end = ParseColor(colors.EndColorHex).value_or(start);
    for (std::size_t i = 0; i < stars.size(); ++i) {
        stars[i].ColorId = set;
        // Four stars get 0, 0.25, 0.5 and 0.75 of the way, so the last stops short of the end
        // colour.
        stars[i].Color = Between(start, end, float(i) / float(stars.size())).WithAlpha(1);
        stars[i].TextColor = ParseColor(colors.TextColorHex).value_or(Color::Hex(0x43284F));
    }
    return stars;
}

}

StarInfos TutorialStars(const SyntaxConfig& config) {
    return Finished({{.Id = 0, .Size = 1}, {.Id = 1, .Size = 2}, {.Id = 2, .Size = 3}, {.Id = 3, .Size = 4}}, {1, 2}, config);
}

StarInfos GenerateStars(const SyntaxConfig& config, const SyntaxLevelConfigBase& level) {
    try {
        const StarInfos stars = BuildByType(level, config);
        Within(1, int(stars.size()), mostStars, "the count of stars");
        for (const SyntaxStarInfo& star : stars) Within(1, star.Size, SyntaxStarInfo::largestSize, "a size");
        // The count was checked first, so there is at least one star to pick when no place was
        // chosen to flow.
        const Places flowing = PlacesToFlow(stars, level.FlowingConfig.get());
        return Finished(stars, flowing.empty() ? SomeOf(GetIndexes(stars), 1) : flowing, config);
    } catch (const Unplayable& why) {
        LogError(Format("Syntax: a level of stage {0} cannot be played: {1}", level.Stage, why.what()));
        return {};
    }
}

}
