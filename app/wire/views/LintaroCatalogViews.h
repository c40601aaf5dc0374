// The game catalog as the back end serves it: a showcase, and sections and islands of tiles that lead to games or promos.
// No command of ours asks for it.
#pragma once
#include "app/wire/views/ApiView.h"

namespace app::views {

// Numbering starts at 1, so a value-initialized Type is 0 and equals none of the named kinds.
NAMED_ENUM(LintaroTargetType, Bg = 1, Wg, Partner);
// The texts must follow the enumerators' numbering: "wg" is second in both lists, so it reads as
// Wg, which is 2.
JSON_ENUM_TEXTS(LintaroTargetType, "bg = 1, wg, partner");

struct AssetBundleView : ApiView {
    MaybeText Key, Url;
    void Describe(engine::JsonMembers& members) override;
};

struct LintaroGameParamValue : ApiView {
    MaybeText SchemaId, Text, Assets, SchemaName;
    void Describe(engine::JsonMembers& members) override;
};

struct LintaroGameParam : ApiView {
    MaybeText SchemaId, Name;
    // An optional member needs a complete type, so the value's struct has to stay above this one.
    std::optional<LintaroGameParamValue> Value;
    MaybeText SchemaName;
    void Describe(engine::JsonMembers& members) override;
};

struct LintaroPromoSettingsView : ApiView {
    // Plain numbers cannot tell a missing setting from a zero; code that needs the difference
    // would have to make them optional.
    int StartSession = 0, SessionsCount = 0, Placement = 0, SessionsCountAfterClick = 0;
    void Describe(engine::JsonMembers& members) override;
};

// Base of whatever a tile can lead to. Holding a target by value as this type would slice off the
// subtype's members, so tiles keep a pointer.
struct LintaroTargetView : ApiView {
    static engine::JsonFamily<LintaroTargetView> Family();

    MaybeText SchemaId, SchemaName;
    void Describe(engine::JsonMembers& members) override;
};

struct LintaroGameView : LintaroTargetView {
    LintaroTargetType Type{};
    MaybeText GameId;
    MaybeList<LintaroGameParam> Params;
    MaybeText ConfigUrl;
    bool RestrictInOffline = false;
    std::optional<AssetBundleView> AssetBundle;
    void Describe(engine::JsonMembers& members) override;
};

struct LintaroGameHolderView : LintaroTargetView {
    // Held by value because it is always a game: no schemaName is needed to choose the type, and
    // no cast to reach its members.
    std::optional<LintaroGameView> Game;
    int Level = 0;
    void Describe(engine::JsonMembers& members) override;
};

struct LintaroPromoView : LintaroTargetView {
    MaybeText Name;
    LintaroTargetType Type{};
    MaybeText ExternalLink, TitleLabelKey, InfoLabelKey, PreviewImg, IconImg;
    std::optional<LintaroPromoSettingsView> Settings;
    void Describe(engine::JsonMembers& members) override;
};

struct LintaroCatalogGenericTile : ApiView {
    static engine::JsonFamily<LintaroCatalogGenericTile> Family();

    MaybeText SchemaName;
    void Describe(engine::JsonMembers& members) override;
};

struct LintaroStaticCatalogTileViewAllOfTags : ApiView {
    MaybeText Name, Color;
    void Describe(engine::JsonMembers& members) override;
};

struct LintaroStaticCatalogTileView : LintaroCatalogGenericTile {
    MaybeText TechName, Title;
    // Starts out null, and may point to a plain LintaroTargetView when the kind is unknown, so
    // test both the pointer and the cast before use.
    std::shared_ptr<LintaroTargetView> Target;
    MaybeText SmallImg, BigImg, SmallAnim, BigAnim;
    MaybeList<LintaroStaticCatalogTileViewAllOfTags> Tags;
    MaybeText Fx;
    void Describe(engine::JsonMembers& members) override;
};

struct LintaroCarouselCatalogTileView : LintaroCatalogGenericTile {
    MaybeText Name;
    // A carousel holds static tiles by value, so it cannot contain another carousel or a last-game
    // tile.
    MaybeList<LintaroStaticCatalogTileView> Tiles;
    // The period is kept as text, and nothing here parses it or gives it a unit.
    MaybeText SwitchPeriod;
    void Describe(engine::JsonMembers& members) override;
};

struct LintaroLastGameTileView : LintaroCatalogGenericTile {
    MaybeText Name, Type;
    void Describe(engine::JsonMembers& members) override;
};

// Islands and sections share only this base, which lets one list keep them mixed and in their
// order.
struct LintaroCatalogBlockView : ApiView {
    static engine::JsonFamily<LintaroCatalogBlockView> Family();

    MaybeText SchemaName;
    void Describe(engine::JsonMembers& members) override;
};

struct LintaroCatalogIslandView : LintaroCatalogBlockView {
    MaybeText SchemaId, TechName, Name, SoundKey;
    MaybeList<LintaroGameHolderView> Games;
    void Describe(engine::JsonMembers& members) override;
};

struct LintaroCatalogSectionViewAllOfContainers : ApiView {
    // Pointers keep the subtypes of a mixed list; vector elements of the base type itself would
    // lose them.
    MaybeList<std::shared_ptr<LintaroCatalogGenericTile>> Tiles;
    void Describe(engine::JsonMembers& members) override;
};

struct LintaroCatalogSectionView : LintaroCatalogBlockView {
    MaybeText SchemaId, Name, Icon;
    MaybeList<LintaroCatalogSectionViewAllOfContainers> Containers;
    void Describe(engine::JsonMembers& members) override;
};

struct LintaroCatalogResponseViewShowcase : ApiView {
    std::shared_ptr<LintaroCatalogGenericTile> Promo;
    std::optional<LintaroCatalogIslandView> Island;
    // A list of lists: MaybeList supplies the outer vector and the optional around it. Only the
    // whole can be absent; an inner list can at most be empty.
    MaybeList<std::vector<std::shared_ptr<LintaroCatalogGenericTile>>> Recommendations;
    void Describe(engine::JsonMembers& members) override;
};

struct LintaroCatalogResponseViewSounds : ApiView {
    MaybeText Rus, Eng;
    void Describe(engine::JsonMembers& members) override;
};

struct LintaroCatalogResponseView : ApiView {
    MaybeText Name, V;
    std::optional<LintaroCatalogResponseViewShowcase> Showcase;
    // An entry may be an island, a section or a plain block, so callers have to find out with a
    // dynamic cast.
    MaybeList<std::shared_ptr<LintaroCatalogBlockView>> Sections;
    std::optional<LintaroCatalogResponseViewSounds> Sounds;
    void Describe(engine::JsonMembers& members) override;
};

}
