// The catalog of Pindle, the drawing app that shares our back end.
#pragma once
#include "app/wire/views/AssetViews.h"

namespace app::views {

// Has no field for its type, so code holding a pointer to it learns the kind by a dynamic cast.
struct PindleLevelView : ApiView {
    static engine::JsonFamily<PindleLevelView> Family();

    MaybeText Id;
    void Describe(engine::JsonMembers& members) override;
};

struct PindleDynamicLevelView : PindleLevelView {
    // Two addresses for one picture and two generation ids, each of which may be missing without
    // the others.
    MaybeText PreviewUrl, FullSizeUrl, FirstGenerationId, SecondGenerationId;
    void Describe(engine::JsonMembers& members) override;
};

struct PindleStaticLevelView : PindleLevelView {
    MaybeText Preview;
    void Describe(engine::JsonMembers& members) override;
};

struct PindleCategoryView : ApiView {
    // Subtypes inherit this function too, but it still returns the family of the base.
    static engine::JsonFamily<PindleCategoryView> Family();

    MaybeText Type, Id;
    // False also stands for a missing member.
    bool Pinned = false;
    MaybeList<std::string> Tags;
    void Describe(engine::JsonMembers& members) override;
};

struct PindleBannerCategoryView : PindleCategoryView {
    // Both kinds of level can appear, and an unknown kind comes as a plain PindleLevelView with
    // just an id.
    MaybeList<std::shared_ptr<PindleLevelView>> Levels;
    void Describe(engine::JsonMembers& members) override;
};

struct PindleCrossPromoCategoryView : PindleCategoryView {
    MaybeText PromoId, ExternalLink;
    // Null until an asset is read, and of any asset kind, so check it before use.
    std::shared_ptr<AssetView> Asset;
    MaybeText IconImg, PreviewImg;
    void Describe(engine::JsonMembers& members) override;
};

struct PindleDynamicCategoryView : PindleCategoryView {
    // Held by value, as the category already settles the kind; the members are reachable without a
    // cast.
    MaybeList<PindleDynamicLevelView> Levels;
    void Describe(engine::JsonMembers& members) override;
};

// Has the same fields as the banner category; only the C++ type and the type text separate the
// two.
struct PindleLevelsCategoryView : PindleCategoryView {
    MaybeList<std::shared_ptr<PindleLevelView>> Levels;
    void Describe(engine::JsonMembers& members) override;
};

struct PindleFilterView : ApiView {
    MaybeText Id;
    MaybeList<std::string> Tags;
    void Describe(engine::JsonMembers& members) override;
};

struct PindleQuestCharacterView : ApiView {
    MaybeText Id, Sex;
    void Describe(engine::JsonMembers& members) override;
};

struct PindleQuestsView : ApiView {
    // A missing limit is 0 here, which looks the same as a limit of zero sent on purpose.
    int LimitPerSession = 0;
    MaybeText EventName;
    MaybeList<PindleQuestCharacterView> Characters;
    // These levels belong to the quests themselves and are not references into the categories.
    MaybeList<std::shared_ptr<PindleLevelView>> Levels;
    void Describe(engine::JsonMembers& members) override;
};

struct PindleCatalogResponseView : ApiView {
    MaybeList<PindleFilterView> Filters;
    MaybeList<std::shared_ptr<PindleCategoryView>> Categories;
    // The catalog can come without quests, so test this before use.
    std::optional<PindleQuestsView> Quests;
    void Describe(engine::JsonMembers& members) override;
};

struct GenerateDynamicLevelRequest : ApiView {
    MaybeText FirstTemplateId, SecondTemplateId;
    void Describe(engine::JsonMembers& members) override;
};

}
