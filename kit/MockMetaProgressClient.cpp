#include "kit/MockMetaProgressClient.h"
#include "common/log/Logger.h"
#include "kit/LocalJsonLoader.h"

using namespace engine;

namespace kit {

void GiftDescription::Describe(JsonMembers& members) {
    members("GiftId", GiftId);
    members("Points", Points);
}

void GamePoints::Describe(JsonMembers& members) {
    members("PointsForGame", PointsForGame);
    members("ExcludeGames", ExcludeGames);
}

void MetaGameConfig::Describe(JsonMembers& members) {
    members("GamePoints", GamePoints);
    members("LoopLastGifts", LoopLastGifts);
    members("Gifts", Gifts);
}

MetaGameConfig MetaGameConfig::ParseFrom(std::string_view json) {
    return LocalJsonLoader::LoadFromAsset<MetaGameConfig>(json);
}

static std::optional<std::string> NextGift(const MetaGameConfig& config, const std::vector<std::string>& collected) {
    const auto& gifts = config.Gifts;
    if (gifts.empty()) return std::nullopt;
    for (const GiftDescription& gift : gifts)
        if (!std::ranges::count(collected, gift.GiftId)) return gift.GiftId;
    const auto last = std::ranges::find(gifts, collected.back(), &GiftDescription::GiftId);
    int next = last == gifts.end() ? 0 : int(last - gifts.begin()) + 1;
    if (next == std::ssize(gifts)) next = std::max(0, next - std::max(config.LoopLastGifts, 1));
    return gifts[next].GiftId;
}

void UnlockNextGift(MetaInfo& info, const MetaGameConfig& config) {
    info.availableGift = NextGift(config, info.collectedGifts.value_or(std::vector<std::string>()));
}

bool TakeGift(MetaInfo& info) {
    if (!info.availableGift) return false;
    auto& collected = info.collectedGifts ? *info.collectedGifts : info.collectedGifts.emplace();
    if (!std::ranges::count(collected, *info.availableGift)) collected.push_back(*info.availableGift);
    info.availableGift.reset();
    return true;
}

MockMetaProgressClient::MockMetaProgressClient(MockText progress, const std::optional<MockText>& configuration)
    : progress(std::move(progress)) {
    const std::string json = configuration ? configuration->Find().value_or("") : "";
    if (!json.empty()) config = MetaGameConfig::ParseFrom(json);
}

MetaInfo MockMetaProgressClient::Saved() {
    const std::string json = mockProgressSave.value_or("");
    return json.empty() ? MetaInfo{} : LocalJsonLoader::LoadFromAsset<MetaInfo>(json);
}

void MockMetaProgressClient::Save(const MetaInfo& info) {
    mockProgressSave = ToJsonText(info);
    common::Logger::Log("Mock meta progress save: " + *mockProgressSave);
}

void MockMetaProgressClient::Load(MetaInfoCallback onComplete) {
    if (!mockProgressSave) mockProgressSave = progress.Get("progress");
    const MetaInfo info = Saved();
    if (onComplete) onComplete(info);
}

void MockMetaProgressClient::TakeGift() {
    if (!config)
        throw common::InvalidOperationException(
            "TakeGift is not available in mock client because mock valid config wasn't provided");
    MetaInfo info = Saved();
    if (!kit::TakeGift(info)) return common::Logger::Error("TakeGift AvailableGift is null, nothing to take!");
    Save(info);
}

void MockMetaProgressClient::UnlockNextGift() {
    if (!config)
        throw common::InvalidOperationException(
            "UnlockNextGift is not available in mock client because valid mock config wasn't provided");
    MetaInfo info = Saved();
    kit::UnlockNextGift(info, *config);
    Save(info);
}

void MockMetaProgressClient::ResetAvailableGift() {
    MetaInfo info = Saved();
    info.availableGift.reset();
    Save(info);
}

}
