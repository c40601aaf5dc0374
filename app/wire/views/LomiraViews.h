// The books and the reading progress of Lomira, the reading app that shares our back end.
#pragma once
#include "app/wire/views/AssetViews.h"

namespace app::views {

// Zero is left free, so a Type that was not set differs from ONESHOT, SERIES and GAME alike.
NAMED_ENUM(BookType, ONESHOT = 1, SERIES, GAME);
JSON_ENUM_TEXTS(BookType, "ONESHOT = 1, SERIES, GAME");
// One value today, but books hold a list of them, so another needs only an entry here and in the
// texts below.
NAMED_ENUM(BadgeView, NEW = 1);
JSON_ENUM_TEXTS(BadgeView, "NEW = 1");
NAMED_ENUM(StyleView, NEW = 1);
JSON_ENUM_TEXTS(StyleView, "NEW = 1");

struct HaloView : ApiView {
    MaybeText ColorHex;
    void Describe(engine::JsonMembers& members) override;
};

// An absent list of badges and an empty one stay distinct, and the halo can be missing
// independently of them.
struct LomiraBookViewStylization : ApiView {
    MaybeList<BadgeView> Badges;
    std::optional<HaloView> Halo;
    void Describe(engine::JsonMembers& members) override;
};

struct LoadingDataView : ApiView {
    MaybeText Stub, VoiceSoundKey;
    // The pointer's type admits any asset, not just a sound, so cast to SoundAssetView and check
    // before treating it as one. The same goes for the icon and background.
    std::shared_ptr<AssetView> VoiceSound;
    MaybeText LabelKey, IconKey;
    std::shared_ptr<AssetView> Icon;
    MaybeText BackgroundKey;
    std::shared_ptr<AssetView> Background;
    void Describe(engine::JsonMembers& members) override;
};

struct LomiraPageView : ApiView {
    MaybeText Id, SceneName, ConfigUrl;
    // Optional by value, since loading data has no subtypes; only the assets inside it need
    // pointers.
    std::optional<LoadingDataView> LoadingData;
    void Describe(engine::JsonMembers& members) override;
};

struct LomiraBookGameParamValue : ApiView {
    MaybeText Text, Assets;
    void Describe(engine::JsonMembers& members) override;
};

struct LomiraBookGameParam : ApiView {
    MaybeText Name;
    std::optional<LomiraBookGameParamValue> Value;
    void Describe(engine::JsonMembers& members) override;
};

// Carries what every kind of book shares. A book of an unknown kind is an object of this very
// type, so its title and background stay usable.
struct LomiraBookView : ApiView {
    static engine::JsonFamily<LomiraBookView> Family();

    BookType Type{};
    MaybeText Id, Title;
    std::shared_ptr<AssetView> Background;
    std::optional<LomiraBookViewStylization> Stylization;
    MaybeList<StyleView> Style;
    void Describe(engine::JsonMembers& members) override;
};

struct LomiraBookGameView : LomiraBookView {
    MaybeList<LomiraBookGameParam> Params;
    std::shared_ptr<AssetView> LoadingImg;
    // A game names its scene itself, whereas a story names one for each page.
    MaybeText SceneName;
    void Describe(engine::JsonMembers& members) override;
};

struct LomiraOneshotView : LomiraBookView {
    std::shared_ptr<AssetView> Cover;
    // Zero is also what remains when the order is missing, so it does not prove a first place.
    int SeriesOrder = 0;
    MaybeList<LomiraPageView> Pages;
    std::optional<LoadingDataView> FinishingStoryData;
    void Describe(engine::JsonMembers& members) override;
};

struct LomiraSeriesView : LomiraBookView {
    // Stories are held by value, so a series cannot contain games or further series, and
    // LomiraOneshotView must be defined above.
    MaybeList<LomiraOneshotView> Series;
    void Describe(engine::JsonMembers& members) override;
};

struct LomiraCatalogResponseView : ApiView {
    // Pointers, because games, stories and series are mixed here.
    MaybeList<std::shared_ptr<LomiraBookView>> Tiles;
    void Describe(engine::JsonMembers& members) override;
};

struct CounterProgressView : ApiView {
    // Nothing keeps Current within Total, and Total may be 0, so check before dividing.
    int Current = 0, Total = 0;
    void Describe(engine::JsonMembers& members) override;
};

struct LomiraProgressItemRequest : ApiView {
    MaybeText BookId;
    int NewCurrent = 0;
    // Not optional, so a record that was never given a time still holds DateTime's default value.
    engine::DateTime SavedAt;
    int Finishes = 0;
    void Describe(engine::JsonMembers& members) override;
};

struct LomiraProgressItemResponse : ApiView {
    MaybeText BookId;
    // Progress may be absent while Finishes and SavedAt are still there; test it before reading
    // the counts.
    std::optional<CounterProgressView> Progress;
    int Finishes = 0;
    engine::DateTime SavedAt;
    void Describe(engine::JsonMembers& members) override;
};

struct LomiraReadProgressRequest : ApiView {
    MaybeList<LomiraProgressItemRequest> Progresses;
    void Describe(engine::JsonMembers& members) override;
};

struct LomiraReadProgressResponse : ApiView {
    MaybeList<LomiraProgressItemResponse> Progresses;
    void Describe(engine::JsonMembers& members) override;
};

}
