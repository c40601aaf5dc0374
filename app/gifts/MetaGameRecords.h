// What is stored of a child's gifts, in either mode.
#pragma once
#include "kit/MetaGameConfig.h"

namespace app {

struct GiftCollection {
    std::optional<std::string> LastCollectedGift;
    std::vector<std::string> CollectedGifts;

    const kit::GiftDescription* NextOf(const kit::MetaGameConfig& config) const {
        return config.NextGift(CollectedGifts, LastCollectedGift);
    }
    void Collect(const std::string& gift);
    void Describe(engine::JsonMembers& members);
};

struct MetaGameCatalogProgress : GiftCollection {
    static constexpr char SAVE_ID[] = "META_GLOBAL";

    int Points = 0;
    void Describe(engine::JsonMembers& members);
};

struct MetaGameMapProgress : GiftCollection {
    static constexpr char SAVE_ID[] = "META_GLOBAL_MAP";

    std::optional<std::string> AvailableGift;
    bool MigrationPerformed = false; // the gifts of the catalog mode were taken over
    void Describe(engine::JsonMembers& members);
};

}
