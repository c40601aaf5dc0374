// A picture, animation, sound or file, in the one form that the catalogs of both sibling apps use.
#pragma once
#include "app/wire/views/ApiView.h"

namespace app::views {

NAMED_ENUM(AssetType, IMAGE = 1, ANIMATION, SOUND, ASSETBUNDLE, JSON);
JSON_ENUM_TEXTS(AssetType, "IMAGE = 1, ANIMATION, SOUND, ASSET_BUNDLE, JSON");
NAMED_ENUM(SizeType, SMALL = 1, BIG);
JSON_ENUM_TEXTS(SizeType, "SMALL = 1, BIG");

struct AssetView : ApiView {
    static engine::JsonFamily<AssetView> Family();

    AssetType Type{};
    MaybeText Key, Url;
    void Describe(engine::JsonMembers& members) override;
};

struct AnimationAssetView : AssetView {
    SizeType Size{};
    void Describe(engine::JsonMembers& members) override;
};

struct ImageAssetView : AssetView {
    SizeType Size{};
    void Describe(engine::JsonMembers& members) override;
};

struct AssetBundleAssetView : AssetView {};

struct JsonAssetView : AssetView {};

struct SoundAssetView : AssetView {};

}
