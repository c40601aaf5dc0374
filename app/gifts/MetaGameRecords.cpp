/*
 * Keeps the list of collected gifts and describes the stored records; the calls in Describe set
 * the order of members in the text.
 */
#include "app/gifts/MetaGameRecords.h"

using namespace engine;

namespace app {

void GiftCollection::Collect(const std::string& gift) {
    // A repeated gift is not listed twice, but still becomes the last one, which NextOf passes on.
    if (!std::ranges::count(CollectedGifts, gift)) CollectedGifts.push_back(gift);
    LastCollectedGift = gift;
}

void GiftCollection::Describe(JsonMembers& members) {
    members("LastCollectedGift", LastCollectedGift);
    members("CollectedGifts", CollectedGifts);
}

void MetaGameCatalogProgress::Describe(JsonMembers& members) {
    members("Points", Points);
    GiftCollection::Describe(members);
}

void MetaGameMapProgress::Describe(JsonMembers& members) {
    members("AvailableGift", AvailableGift);
    GiftCollection::Describe(members);
    members("MigrationPerformed", MigrationPerformed);
}

}
