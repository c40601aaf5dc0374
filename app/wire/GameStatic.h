// The bundle of all static configurations, and those of the media in it.
// Nothing that the app runs uses them today.
#pragma once
#include "app/wire/ContentStatic.h"
#include "app/wire/SpareConfigs.h"

namespace app {

struct VideoItem {
    int Id = 0;
    std::optional<std::string> Link, Name;
    std::int16_t Number = 0;
    void Describe(engine::JsonMembers& members);
};

// The videos of a cartoon.
struct SorvenhalkiConfig {
    std::optional<std::string> Preview;
    std::optional<std::vector<VideoItem>> List;
    void Describe(engine::JsonMembers& members);
};

using PellunConfig = SorvenhalkiConfig;

struct FairytaleItem {
    int Id = 0;
    std::optional<std::string> Url, Preview, Name;
    std::int16_t Number = 0;
    void Describe(engine::JsonMembers& members);
};

struct FairytalesConfig {
    std::optional<std::string> Preview;
    std::optional<std::vector<FairytaleItem>> List;
    void Describe(engine::JsonMembers& members);
};

struct RewardItemData {
    int Id = 0;
    std::optional<std::string> Url, Name;
    int PlacedMask = 0;
    bool IsCatalog = false;
    void Describe(engine::JsonMembers& members);
};

struct RewardConfig {
    std::optional<std::vector<RewardItemData>> List;
    void Describe(engine::JsonMembers& members);
};

struct CasualItem {
    int Id = 0;
    std::optional<std::string> Url, Hash, Name;
    void Describe(engine::JsonMembers& members);
};

// With one weight for each item.
struct CasualConfig {
    std::optional<std::vector<CasualItem>> List;
    std::optional<std::vector<std::uint8_t>> Probability;
    void Describe(engine::JsonMembers& members);
};

// A game's configuration stays JSON here: its record lies with the game.
struct GameStatic {
    std::optional<ContentStatic<engine::Json>> Reading, Math, Syntax, Cats, Cats2;
    std::optional<ContentStatic<ConstructorConfig>> Constructor, Constructor2;
    std::optional<ContentStatic<SmilesConfig>> Smiles;
    std::optional<ContentStatic<EducationVideosConfig>> EducationVideo;
    std::optional<ContentStatic<SorvenhalkiConfig>> Sorvenhalki;
    std::optional<ContentStatic<PellunConfig>> Pellun;
    std::optional<ContentStatic<RewardConfig>> Reward;
    std::optional<ContentStatic<FairytalesConfig>> Fairytales;
    void Describe(engine::JsonMembers& members);
};

}
