/*
 * Reads sample catalogs and checks that nested records arrive as the right subtypes with their
 * members filled. ReadTwice parses the text, writes the result and parses that again, so a fault
 * in either direction shows in the final object. As then casts a base pointer to the subtype a
 * case expects. The samples contain just the members under test, which also shows that the others
 * may be missing.
 */
#include "app/wire/views/LintaroCatalogViews.h"
#include "app/wire/views/LomiraViews.h"
#include "app/wire/views/PindleViews.h"
#include "app/wire/views/ServiceViews.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace app::views;

namespace {

// Through its own JSON, so that writing keeps the subtypes too.
template <class View> View ReadTwice(std::string_view text) {
    const Result<View> first = FromJsonText<View>(text);
    // If the first reading fails, its result is passed on, so the exception below reports the
    // original reason.
    const Result<View> second = first ? FromJsonText<View>(first->ToJson()) : first;
    // An exception lets the helper return a plain View; GoogleTest reports it as a failure of the
    // running test.
    if (!second) throw std::runtime_error(second.Why());
    return *second;
}

template <class Subtype, class Base> const Subtype& As(const std::shared_ptr<Base>& view) {
    // Casting to a reference throws std::bad_cast for a wrong subtype, so each call is also a
    // check. The pointer itself must not be null.
    return dynamic_cast<const Subtype&>(*view);
}

TEST(Views, TheCatalogReadsItsSubtypesAndSurvivesUnknownOnes) {
    const auto catalog = ReadTwice<LintaroCatalogResponseView>(R"({"sections": [
        {"schemaName": "game-backend-catalog-island", "tech-name": "sea", "games": [{"level": 2, "game": {"type": "wg"}}]},
        {"schemaName": "game-backend-catalog-section", "containers": [{"tiles": [
            {"schemaName": "game-backend-static-catalog-tile",
             "target": {"schemaName": "game-backend-catalog-promo", "type": "partner", "name": "Zoo"}}]}]},
        {"schemaName": "of-a-later-version"}]})");
    // The references taken from here on point into records owned by catalog, which has to outlive
    // them.
    const auto& sections = catalog.Sections.value();
    const auto& island = As<LintaroCatalogIslandView>(sections.at(0));
    EXPECT_EQ(island.TechName, "sea");
    // The game in the sample has no schemaName; its type is fixed by the holder's field.
    EXPECT_EQ(island.Games->at(0).Game->Type, LintaroTargetType::Wg);
    const auto& tiles = As<LintaroCatalogSectionView>(sections.at(1)).Containers->at(0).Tiles;
    // Two families are passed in one line: the tile is chosen first, then the target within it.
    const auto& promo = As<LintaroPromoView>(As<LintaroStaticCatalogTileView>(tiles->at(0)).Target);
    EXPECT_THAT(promo.ToString(), testing::HasSubstr("  Name: Zoo\n  Type: partner\n"));
    // The unknown block neither fails the reading nor disappears: it keeps its place and its
    // schemaName even after being written and read again.
    EXPECT_EQ(sections.at(2)->SchemaName, "of-a-later-version");
}

TEST(Views, TheSiblingAppsCatalogsReadTheirSubtypes) {
    const auto drawings = ReadTwice<PindleCatalogResponseView>(R"({"categories": [
        {"type": "cross_promo", "promoId": "zoo", "asset": {"type": "ASSET_BUNDLE"}},
        {"type": "levels", "levels": [{"type": "static", "preview": "cat.png"}]}]})");
    const auto& promo = As<PindleCrossPromoCategoryView>(drawings.Categories->at(0));
    // The JSON text has an underscore that the enumerator lacks, so this checks the enum's texts
    // along with the choice of subtype.
    EXPECT_EQ(As<AssetBundleAssetView>(promo.Asset).Type, AssetType::ASSETBUNDLE);
    const auto& levels = As<PindleLevelsCategoryView>(drawings.Categories->at(1)).Levels;
    EXPECT_EQ(As<PindleStaticLevelView>(levels->at(0)).Preview, "cat.png");

    const auto books = ReadTwice<LomiraCatalogResponseView>(R"({"tiles": [{"type": "SERIES", "series": [
        {"type": "ONESHOT", "cover": {"type": "IMAGE", "size": "BIG"}}]}]})");
    // Series holds its stories by value, so only the series and the cover need a cast.
    EXPECT_EQ(As<ImageAssetView>(As<LomiraSeriesView>(books.Tiles->at(0)).Series->at(0).Cover).Size, SizeType::BIG);
}

// Member names may differ in case, but map keys may not: "Menu" and "menu" must stay two sets.
TEST(Views, TranslationsKeepEachKeySetUnderItsName) {
    const auto texts = ReadTwice<TranslationDto>(R"({"keysets": {
        "Menu": {"translations": {"ok": "Yes"}}, "menu": {"translations": {"ok": "Да", "no": "Нет"}}}})");
    EXPECT_EQ(texts.Keysets->at("Menu").Translations->at("ok"), "Yes");
    // Two entries show that the lower-case set was not merged with or replaced by the one-entry
    // "Menu".
    EXPECT_EQ(texts.Keysets->at("menu").Translations->size(), 2u);
}

}
