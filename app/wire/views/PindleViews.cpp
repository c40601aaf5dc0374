/*
 * Maps the drawing catalog between JSON and C++. Levels and categories are two families, both told
 * apart by type, and a category's subtype decides what it carries: levels of one kind, levels of
 * mixed kinds, or a promo. Filters and quests stand beside the categories in the response, and
 * quests bring their own levels. The request for a generated level is separate from the catalog.
 */
#include "app/wire/views/PindleViews.h"

using namespace engine;

namespace app::views {

// The base does not describe the type it is chosen by, yet ViewsTest expects a static level to
// stay one after a trip through its own JSON.
JsonFamily<PindleLevelView> PindleLevelView::Family() {
    return JsonFamily<PindleLevelView>("type")
        .Add<PindleDynamicLevelView>("dynamic")
        .Add<PindleStaticLevelView>("static")
        .Otherwise<PindleLevelView>();
}

void PindleLevelView::Describe(JsonMembers& members) {
    // For a level of an unknown type the id is all that remains; not even the type's text is kept.
    members("id", Id);
}

void PindleDynamicLevelView::Describe(JsonMembers& members) {
    PindleLevelView::Describe(members);
    members("previewUrl", PreviewUrl);
    members("fullSizeUrl", FullSizeUrl);
    members("firstGenerationId", FirstGenerationId);
    members("secondGenerationId", SecondGenerationId);
}

void PindleStaticLevelView::Describe(JsonMembers& members) {
    PindleLevelView::Describe(members);
    members("preview", Preview);
}

// The same text can mean different things in the two families: "dynamic" here is a category, and
// among levels it is a single level.
JsonFamily<PindleCategoryView> PindleCategoryView::Family() {
    return JsonFamily<PindleCategoryView>("type")
        .Add<PindleBannerCategoryView>("banner")
        .Add<PindleCrossPromoCategoryView>("cross_promo")
        .Add<PindleDynamicCategoryView>("dynamic")
        .Add<PindleLevelsCategoryView>("levels")
        .Otherwise<PindleCategoryView>();
}

void PindleCategoryView::Describe(JsonMembers& members) {
    // Unlike levels, categories keep their type as text, so an unknown one can still be identified
    // after reading.
    members("type", Type).IgnoreNull();
    members("id", Id);
    members("pinned", Pinned);
    members("tags", Tags);
}

void PindleBannerCategoryView::Describe(JsonMembers& members) {
    PindleCategoryView::Describe(members);
    members("levels", Levels);
}

void PindleCrossPromoCategoryView::Describe(JsonMembers& members) {
    PindleCategoryView::Describe(members);
    members("promoId", PromoId);
    members("externalLink", ExternalLink);
    // The asset is chosen from its own family by its own type, independent of the category's;
    // ViewsTest puts an ASSET_BUNDLE in a cross_promo.
    members("asset", Asset);
    members("iconImg", IconImg);
    members("previewImg", PreviewImg);
}

void PindleDynamicCategoryView::Describe(JsonMembers& members) {
    PindleCategoryView::Describe(members);
    // The same name as in the banner and levels categories, but these elements are all dynamic
    // levels.
    members("levels", Levels);
}

void PindleLevelsCategoryView::Describe(JsonMembers& members) {
    PindleCategoryView::Describe(members);
    members("levels", Levels);
}

void PindleFilterView::Describe(JsonMembers& members) {
    members("id", Id);
    members("tags", Tags);
}

void PindleQuestCharacterView::Describe(JsonMembers& members) {
    members("id", Id);
    members("sex", Sex);
}

void PindleQuestsView::Describe(JsonMembers& members) {
    // The limit is only carried here; whoever runs the quests has to apply it.
    members("limitPerSession", LimitPerSession);
    members("eventName", EventName);
    members("characters", Characters);
    members("levels", Levels);
}

void PindleCatalogResponseView::Describe(JsonMembers& members) {
    members("filters", Filters);
    members("categories", Categories);
    members("quests", Quests);
}

void GenerateDynamicLevelRequest::Describe(JsonMembers& members) {
    // Both ids are texts that may be null, and nothing here checks that they are set before the
    // request is written.
    members("firstTemplateId", FirstTemplateId);
    members("secondTemplateId", SecondTemplateId);
}

}
