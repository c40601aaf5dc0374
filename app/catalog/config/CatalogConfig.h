// The document that describes the catalog: its sections from left to right, each an island or a row of stacks of tiles.
#pragma once
#include "engine/storage/JsonRecord.h"
#include <map>

namespace app::catalog {

// Parameters go to the game as they are, so what is absent stays absent.
struct TargetParamsValue {
    std::optional<std::string> SchemaId, Text, SchemaName, Assets;
    void Describe(engine::JsonMembers& members);
};

struct TargetParams {
    std::optional<std::string> SchemaId, Name, SchemaName;
    std::optional<TargetParamsValue> Value;
    void Describe(engine::JsonMembers& members);
};

struct TargetGame {
    std::optional<std::string> Type;
    std::string GameId, ConfigUrl;
    std::optional<bool> RestrictInOffline; // only false lets it start offline
    std::vector<TargetParams> Params;
    void Describe(engine::JsonMembers& members);
};

struct TargetPartner {
    std::string Name, Description, ExternalLink, TitleKey, LabelKey, PreviewImgUrl, Icon;
    void Describe(engine::JsonMembers& members);
};

// What a tap opens: a game, a partner's link, or, if it cannot be read, nothing.
struct TargetBase {
    std::optional<TargetGame> Game;
    std::optional<TargetPartner> Partner;

    // As analytics know it: "math_sums".
    std::string Name() const;
    bool AvailableOffline() const { return Partner || (Game && Game->RestrictInOffline == false); }
};
engine::Result<> ReadJsonValue(const engine::Json& json, TargetBase& target);
engine::Json WriteJsonValue(const TargetBase& target);

struct LabelWithColor {
    std::string name, ColorHex;
    void Describe(engine::JsonMembers& members);
};

struct FXWithIcon {
    std::string Icon;
    std::string Name; // of a group of celebrations, and of its sound
    void Describe(engine::JsonMembers& members);
};
engine::Result<> ReadJsonValue(const engine::Json& json, std::optional<FXWithIcon>& effect);

struct FilterCondition {
    std::string Type, Mod, Value;
    void Describe(engine::JsonMembers& members);
};

struct Filter {
    std::string ID;
    std::vector<FilterCondition> Conditions;
    void Describe(engine::JsonMembers& members);
};

// A tile. Its animations and filters are only carried along.
struct Item {
    std::string Name, TechName;
    std::string Title;                         // a key of the catalog's texts
    std::map<std::string, std::string> Titles; // by language, in place of the key
    std::string SmallImgUrl, BigImgUrl, SmallAnimationUrl, BigAnimationUrl;
    TargetBase Target;
    std::vector<LabelWithColor> Tags;
    std::vector<Filter> Filters;
    std::optional<FXWithIcon> FX;
    // Of a recommendation: the candidates, and how long each stays (an ISO 8601 duration).
    std::vector<Item> Content;
    std::string SwitchPeriod;

    // An object: empty, or with the game's "params".
    engine::Json GameParams() const;
    void Describe(engine::JsonMembers& members);
};

// A stack: one big tile, or small ones above each other.
struct ContainerItem {
    std::vector<Item> Content;
    void Describe(engine::JsonMembers& members);
};

struct GameDataItem {
    TargetGame Target;
    int Level = 0;
    void Describe(engine::JsonMembers& members);
};

struct IslandContainerItem {
    std::string Name, TechName, SoundKey;
    std::vector<GameDataItem> Games; // one for each level
    void Describe(engine::JsonMembers& members);
};

// A section.
struct MainContainerItem : IslandContainerItem {
    std::vector<ContainerItem> Content;
    std::string IconData; // of its button; without one it has none

    std::string SchemaName; // the back end's word for what it is

    bool IsIsland() const { return Name.find("island") != Name.npos || SchemaName == "game-backend-catalog-island"; }
    void Describe(engine::JsonMembers& members);
};

struct CatalogConfig {
    std::string Name, Version;
    std::vector<MainContainerItem> Content;
    engine::Json Sounds; // from a language to the address of its list of sounds

    // None for any other text, and for a catalog without a tile or an island: nobody could play with that.
    static std::optional<CatalogConfig> Read(const std::string& text);

    // Those that stand in the stacks, without the candidates of recommendations.
    std::vector<const Item*> Tiles() const;
    void Describe(engine::JsonMembers& members);
};

}
