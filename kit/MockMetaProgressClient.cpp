/*
 * Plays the host for gifts, with the state kept as JSON text in a static member that all mock
 * clients share. Each change reads that text, edits the record and writes it back; the game sees
 * it at its next Load. Load should come first, because it brings in the starting progress, and a
 * change saved before it would take that place.
 */
#include "kit/MockMetaProgressClient.h"
#include "common/log/Logger.h"
#include "kit/LocalJsonLoader.h"

using namespace engine;

namespace kit {

void UnlockNextGift(MetaInfo& info, const MetaGameConfig& config) {
    const auto collected = info.collectedGifts.value_or(std::vector<std::string>());
    const GiftDescription* next = config.NextGift(collected, collected.empty() ? "" : collected.back());
    // With no gifts configured, an earlier available gift is cleared too.
    info.availableGift = next ? std::optional(next->GiftId) : std::nullopt;
}

bool TakeGift(MetaInfo& info) {
    if (!info.availableGift) return false;
    auto& collected = info.collectedGifts ? *info.collectedGifts : info.collectedGifts.emplace();
    // A gift that comes round again is already in the list and is not entered twice.
    if (!std::ranges::count(collected, *info.availableGift)) collected.push_back(*info.availableGift);
    info.availableGift.reset();
    return true;
}

MockMetaProgressClient::MockMetaProgressClient(MockText progress, const std::optional<MockText>& configuration)
    : progress(std::move(progress)) {
    // A missing resource and an empty text both leave the client without a configuration, while
    // unreadable JSON throws here, at construction.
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
    // Only the first Load of the run reads the starting text. A second client, even with another
    // text, continues from the shared save.
    if (!mockProgressSave) mockProgressSave = progress.Get("progress");
    const MetaInfo info = Saved();
    if (onComplete) onComplete(info);
}

void MockMetaProgressClient::TakeGift() {
    if (!config)
        throw common::InvalidOperationException(
            "TakeGift is not available in mock client because mock valid config wasn't provided");
    MetaInfo info = Saved();
    // Nothing is saved in this case, so the state stays untouched.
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
