/*
 * Maps the book catalog and the reading progress between JSON and C++. A catalog is a list of
 * tiles, each becoming a game, a single story or a series by its type text; a series in turn holds
 * stories, and a story holds pages. Pages and stories share one record for what is shown while
 * loading. Progress goes out in requests and comes back in responses of a slightly different
 * shape.
 */
#include "app/wire/views/LomiraViews.h"

using namespace engine;

namespace app::views {

void HaloView::Describe(JsonMembers& members) {
    members("colorHex", ColorHex);
}

void LomiraBookViewStylization::Describe(JsonMembers& members) {
    members("badges", Badges);
    members("halo", Halo);
}

void LoadingDataView::Describe(JsonMembers& members) {
    members("stub", Stub);
    // Sound, icon and background each have a key and an asset under separate names; reading fills
    // both independently and prefers neither.
    members("voiceSoundKey", VoiceSoundKey);
    members("voiceSound", VoiceSound);
    members("labelKey", LabelKey);
    members("iconKey", IconKey);
    members("icon", Icon);
    members("backgroundKey", BackgroundKey);
    members("background", Background);
}

void LomiraPageView::Describe(JsonMembers& members) {
    members("id", Id);
    members("sceneName", SceneName);
    members("configUrl", ConfigUrl);
    members("loadingData", LoadingData);
}

void LomiraBookGameParamValue::Describe(JsonMembers& members) {
    members("text", Text);
    members("assets", Assets);
}

void LomiraBookGameParam::Describe(JsonMembers& members) {
    members("name", Name);
    members("value", Value);
}

// The keys equal the texts of BookType, so one JSON member both picks the subtype and fills Type.
// A new kind of book needs changes in both places.
JsonFamily<LomiraBookView> LomiraBookView::Family() {
    return JsonFamily<LomiraBookView>("Type")
        .Add<LomiraBookGameView>("GAME")
        .Add<LomiraOneshotView>("ONESHOT")
        .Add<LomiraSeriesView>("SERIES")
        .Otherwise<LomiraBookView>();
}

void LomiraBookView::Describe(JsonMembers& members) {
    members("Type", Type);
    members("id", Id);
    members("title", Title);
    members("background", Background);
    members("stylization", Stylization);
    members("style", Style);
}

void LomiraBookGameView::Describe(JsonMembers& members) {
    // Without this call the id, title and the other shared members would be neither read nor
    // written for a game.
    LomiraBookView::Describe(members);
    members("params", Params);
    members("loadingImg", LoadingImg);
    members("sceneName", SceneName);
}

void LomiraOneshotView::Describe(JsonMembers& members) {
    LomiraBookView::Describe(members);
    members("cover", Cover);
    members("seriesOrder", SeriesOrder);
    members("pages", Pages);
    // Uses the same record as a page's loadingData, so a change to LoadingDataView affects both.
    members("finishingStoryData", FinishingStoryData);
}

void LomiraSeriesView::Describe(JsonMembers& members) {
    LomiraBookView::Describe(members);
    // The stories are complete oneshot records, each with its own type, cover and pages.
    members("series", Series);
}

void LomiraCatalogResponseView::Describe(JsonMembers& members) {
    members("tiles", Tiles);
}

void CounterProgressView::Describe(JsonMembers& members) {
    members("current", Current);
    members("total", Total);
}

void LomiraProgressItemRequest::Describe(JsonMembers& members) {
    members("bookId", BookId);
    // A request sends just the new position, while the response nests current and total under
    // progress; the two cannot stand in for each other.
    members("newCurrent", NewCurrent);
    members("savedAt", SavedAt);
    members("finishes", Finishes);
}

void LomiraProgressItemResponse::Describe(JsonMembers& members) {
    members("bookId", BookId);
    members("progress", Progress);
    members("finishes", Finishes);
    members("savedAt", SavedAt);
}

void LomiraReadProgressRequest::Describe(JsonMembers& members) {
    // Several books travel in one request, each with its own savedAt.
    members("progresses", Progresses);
}

void LomiraReadProgressResponse::Describe(JsonMembers& members) {
    members("progresses", Progresses);
}

}
