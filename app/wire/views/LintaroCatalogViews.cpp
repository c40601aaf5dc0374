/*
 * Maps the game catalog between JSON and C++ by naming each member next to the field that holds
 * it. Targets, tiles and blocks are three separate families, each choosing its subtype by
 * schemaName. A subtype's Describe first calls its base's, so the shared members are handled once
 * and come before its own. The path through a response runs from the showcase and sections to
 * tiles, and from tiles or islands to games and promos.
 */
#include "app/wire/views/LintaroCatalogViews.h"

using namespace engine;

namespace app::views {

void AssetBundleView::Describe(JsonMembers& members) {
    members("key", Key);
    members("url", Url);
}

void LintaroGameParamValue::Describe(JsonMembers& members) {
    members("schemaId", SchemaId);
    members("text", Text);
    // Assets is a single text here, not a list of asset records.
    members("assets", Assets);
    members("schemaName", SchemaName);
}

void LintaroGameParam::Describe(JsonMembers& members) {
    members("schemaId", SchemaId);
    members("name", Name);
    members("value", Value);
    members("schemaName", SchemaName);
}

void LintaroPromoSettingsView::Describe(JsonMembers& members) {
    members("startSession", StartSession);
    members("sessionsCount", SessionsCount);
    members("placement", Placement);
    members("sessionsCountAfterClick", SessionsCountAfterClick);
}

// A new kind of target needs an entry here as well as its own Describe. Without the entry it reads
// as a plain LintaroTargetView, which keeps schemaId and schemaName and drops the rest.
JsonFamily<LintaroTargetView> LintaroTargetView::Family() {
    return JsonFamily<LintaroTargetView>("schemaName")
        .Add<LintaroGameView>("game-backend-catalog-game")
        .Add<LintaroPromoView>("game-backend-catalog-promo")
        .Add<LintaroGameHolderView>("LintaroGameHolderView")
        .Otherwise<LintaroTargetView>();
}

void LintaroTargetView::Describe(JsonMembers& members) {
    members("schemaId", SchemaId);
    // Ignoring null matters for records held by value, which may come without a schemaName:
    // ViewsTest reads a game inside a holder that way.
    members("schemaName", SchemaName).IgnoreNull();
}

void LintaroGameView::Describe(JsonMembers& members) {
    LintaroTargetView::Describe(members);
    // ViewsTest fills this from a lower-case "type", so the capital letter does not hinder
    // reading.
    members("Type", Type);
    members("gameId", GameId);
    members("params", Params);
    members("configUrl", ConfigUrl);
    members("restrictInOffline", RestrictInOffline);
    members("assetBundle", AssetBundle);
}

void LintaroGameHolderView::Describe(JsonMembers& members) {
    LintaroTargetView::Describe(members);
    // The holder wraps a complete game and adds the level to it, so the game's members sit one
    // step deeper than those of a plain game target.
    members("game", Game);
    members("level", Level);
}

void LintaroPromoView::Describe(JsonMembers& members) {
    LintaroTargetView::Describe(members);
    // ViewsTest expects the debug lines for name and Type side by side in this order; a member
    // placed between them would break it.
    members("name", Name);
    members("Type", Type);
    members("externalLink", ExternalLink);
    members("titleLabelKey", TitleLabelKey);
    members("infoLabelKey", InfoLabelKey);
    members("previewImg", PreviewImg);
    members("iconImg", IconImg);
    members("settings", Settings);
}

// These keys are looked up only among tiles; the similar texts of the target and block families do
// not apply here. An unlisted tile keeps nothing but its schemaName.
JsonFamily<LintaroCatalogGenericTile> LintaroCatalogGenericTile::Family() {
    return JsonFamily<LintaroCatalogGenericTile>("schemaName")
        .Add<LintaroCarouselCatalogTileView>("game-backend-carousel-catalog-tile")
        .Add<LintaroLastGameTileView>("game-backend-catalog-last-game")
        .Add<LintaroStaticCatalogTileView>("game-backend-static-catalog-tile")
        .Otherwise<LintaroCatalogGenericTile>();
}

void LintaroCatalogGenericTile::Describe(JsonMembers& members) {
    members("schemaName", SchemaName).IgnoreNull();
}

void LintaroStaticCatalogTileViewAllOfTags::Describe(JsonMembers& members) {
    members("name", Name);
    members("color", Color);
}

void LintaroStaticCatalogTileView::Describe(JsonMembers& members) {
    LintaroCatalogGenericTile::Describe(members);
    // The hyphen is part of the JSON name, as in switch-period and sound-key below, so it cannot
    // be derived from the field's name.
    members("tech-name", TechName);
    members("title", Title);
    // The target is itself a family member, so reading a tile makes a second choice of subtype by
    // the target's own schemaName.
    members("target", Target);
    members("smallImg", SmallImg);
    members("bigImg", BigImg);
    members("smallAnim", SmallAnim);
    members("bigAnim", BigAnim);
    members("tags", Tags);
    members("fx", Fx);
}

void LintaroCarouselCatalogTileView::Describe(JsonMembers& members) {
    LintaroCatalogGenericTile::Describe(members);
    members("name", Name);
    members("tiles", Tiles);
    members("switch-period", SwitchPeriod);
}

void LintaroLastGameTileView::Describe(JsonMembers& members) {
    LintaroCatalogGenericTile::Describe(members);
    members("name", Name);
    members("type", Type);
}

// A block of a later kind becomes a plain LintaroCatalogBlockView, so the sections around it still
// load and its schemaName can still be read.
JsonFamily<LintaroCatalogBlockView> LintaroCatalogBlockView::Family() {
    return JsonFamily<LintaroCatalogBlockView>("schemaName")
        .Add<LintaroCatalogIslandView>("game-backend-catalog-island")
        .Add<LintaroCatalogSectionView>("game-backend-catalog-section")
        .Otherwise<LintaroCatalogBlockView>();
}

void LintaroCatalogBlockView::Describe(JsonMembers& members) {
    members("schemaName", SchemaName).IgnoreNull();
}

void LintaroCatalogIslandView::Describe(JsonMembers& members) {
    LintaroCatalogBlockView::Describe(members);
    members("schemaId", SchemaId);
    members("tech-name", TechName);
    members("name", Name);
    members("sound-key", SoundKey);
    // An island leads to its games directly through holders, while a section reaches them through
    // containers, tiles and targets.
    members("games", Games);
}

void LintaroCatalogSectionViewAllOfContainers::Describe(JsonMembers& members) {
    members("tiles", Tiles);
}

void LintaroCatalogSectionView::Describe(JsonMembers& members) {
    LintaroCatalogBlockView::Describe(members);
    members("schemaId", SchemaId);
    members("name", Name);
    members("icon", Icon);
    members("containers", Containers);
}

void LintaroCatalogResponseViewShowcase::Describe(JsonMembers& members) {
    members("promo", Promo);
    members("island", Island);
    members("recommendations", Recommendations);
}

void LintaroCatalogResponseViewSounds::Describe(JsonMembers& members) {
    members("rus", Rus);
    members("eng", Eng);
}

void LintaroCatalogResponseView::Describe(JsonMembers& members) {
    members("name", Name);
    members("v", V);
    members("showcase", Showcase);
    members("sections", Sections);
    members("sounds", Sounds);
}

}
