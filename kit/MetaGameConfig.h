// The gifts that there are, and the order in which they are given.
#pragma once
#include "engine/storage/JsonRecord.h"

namespace kit {

struct GiftDescription {
    void Describe(engine::JsonMembers& members);
    std::string GiftId;
    int Points = 0;
};

struct GamePoints {
    void Describe(engine::JsonMembers& members);
    int PointsForGame = 0;
    std::vector<std::string> ExcludeGames;
};

struct MetaGameConfig {
    // Throws if it cannot be read.
    static MetaGameConfig ParseFrom(std::string_view json);
    // None only if there are no gifts at all.
    const GiftDescription* NextGift(const std::vector<std::string>& collected, const std::optional<std::string>& last) const;
    void Describe(engine::JsonMembers& members);

    kit::GamePoints GamePoints;
    int LoopLastGifts = 0; // how many of the last gifts come round again when all are collected
    std::vector<GiftDescription> Gifts;
};

}
