/*
 * Reads the gift configuration from JSON, with the member names as keys, and picks the gift that
 * follows.
 */
#include "kit/MetaGameConfig.h"
#include "kit/LocalJsonLoader.h"

using namespace engine;

namespace kit {

void GiftDescription::Describe(JsonMembers& members) {
    members("GiftId", GiftId);
    members("Points", Points);
}

void GamePoints::Describe(JsonMembers& members) {
    members("PointsForGame", PointsForGame);
    members("ExcludeGames", ExcludeGames);
}

void MetaGameConfig::Describe(JsonMembers& members) {
    members("GamePoints", GamePoints);
    members("LoopLastGifts", LoopLastGifts);
    members("Gifts", Gifts);
}

MetaGameConfig MetaGameConfig::ParseFrom(std::string_view json) {
    return LocalJsonLoader::LoadFromAsset<MetaGameConfig>(json);
}

const GiftDescription* MetaGameConfig::NextGift(const std::vector<std::string>& collected,
                                                const std::optional<std::string>& last) const {
    if (Gifts.empty()) return nullptr;
    // Uncollected gifts go first, in the order of the list, whatever was given last.
    for (const GiftDescription& gift : Gifts)
        if (!std::ranges::count(collected, gift.GiftId)) return &gift;
    const auto given = std::ranges::find(Gifts, last, &GiftDescription::GiftId);
    int next = given == Gifts.end() ? 0 : int(given - Gifts.begin()) + 1;
    // With gifts a, b, c and LoopLastGifts 2, after c next is 3 and steps back to 1, which is b. A
    // value of 0 counts as 1 and repeats c; 5 would give -2 and is held at 0.
    if (next == std::ssize(Gifts)) next = std::max(0, next - std::max(LoopLastGifts, 1));
    return &Gifts[next];
}

}
