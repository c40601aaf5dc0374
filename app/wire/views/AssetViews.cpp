/*
 * Picks the asset subtype by its type text and lists the members to read and write. The bundle,
 * JSON and sound subtypes add no members, so they inherit the base's Describe and differ only in
 * their C++ type.
 */
#include "app/wire/views/AssetViews.h"

using namespace engine;

namespace app::views {

JsonFamily<AssetView> AssetView::Family() {
    return JsonFamily<AssetView>("Type")
        .Add<AnimationAssetView>("ANIMATION")
        .Add<AssetBundleAssetView>("ASSET_BUNDLE")
        .Add<ImageAssetView>("IMAGE")
        .Add<JsonAssetView>("JSON")
        .Add<SoundAssetView>("SOUND")
        .Otherwise<AssetView>();
}

void AssetView::Describe(JsonMembers& members) {
    members("Type", Type);
    members("key", Key);
    members("url", Url);
}

void AnimationAssetView::Describe(JsonMembers& members) {
    AssetView::Describe(members);
    members("Size", Size);
}

void ImageAssetView::Describe(JsonMembers& members) {
    AssetView::Describe(members);
    members("Size", Size);
}

}
