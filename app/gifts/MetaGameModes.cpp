/*
 * Carries out the rules of both modes on a loaded record and saves it after a change. In catalog
 * mode the available gift is worked out from the points and the next gift in the config; in map
 * mode it is a stored value that UnlockNextGift sets. Calls that make no sense in a mode or state
 * are logged and otherwise have no effect on the gifts.
 */
#include "app/gifts/MetaGameModes.h"
#include "common/log/DebugTarv.h"

using namespace common;

namespace app {

static void Complain(std::string_view text) {
    DebugTarv::LogError(DebugTag::Client, text);
}

void MetaGameControllerCatalogImpl::GameLaunched(const std::string& game) {
    if (game.empty()) return Complain("[MetaGameController.GameLaunched] game is null");
    if (std::ranges::count(_config.GamePoints.ExcludeGames, game)) return;
    // Points stand still while a gift waits: at 30 of 30, a further launch leaves 30.
    if (!AvailableGift()) _progress->Points += _config.GamePoints.PointsForGame;
    _progress.Save();
}

int MetaGameControllerCatalogImpl::GetMaxPoints() const {
    if (const kit::GiftDescription* next = _progress->NextOf(_config)) return next->Points;
    Complain("[MetaGameProgress.MaxPoints] nextGift is null, can't get max points! return -1.");
    return -1;
}

std::optional<std::string> MetaGameControllerCatalogImpl::AvailableGift() const {
    const kit::GiftDescription* next = _progress->NextOf(_config);
    // Exactly enough points suffice. Once the config has no next gift, nothing is available,
    // however many points there are.
    return next && _progress->Points >= next->Points ? std::optional(next->GiftId) : std::nullopt;
}

void MetaGameControllerCatalogImpl::TakeGift() {
    if (const auto gift = AvailableGift()) {
        _progress->Collect(*gift);
        // Points beyond the price are not carried over: 35 points for a gift of 30 leave 0.
        _progress->Points = 0;
    } else {
        Complain("[MetaGameProgress.TakeGift] AvailableGift is null, nothing to take!");
    }
    _progress.Save();
}

void MetaGameControllerCatalogImpl::ResetAvailableGift() {
    Complain("[MetaGameController.ResetAvailableGift] not supported in catalog mode!");
}

void MetaGameControllerCatalogImpl::UnlockNextGift() {
    Complain("[MetaGameController.UnlockNextGift]  not supported in catalog mode!");
}

void MetaGameControllerMapImpl::TakeGift() {
    // The exchange empties the field as it reads it, so one unlocking can be taken once.
    if (const auto gift = std::exchange(_progress->AvailableGift, std::nullopt)) _progress->Collect(*gift);
    else Complain("[MetaGameMapProgress.TakeGift] AvailableGift is null, nothing to take!");
    _progress.Save();
}

void MetaGameControllerMapImpl::ResetAvailableGift() {
    _progress->AvailableGift.reset();
    _progress.Save();
}

void MetaGameControllerMapImpl::UnlockNextGift() {
    const kit::GiftDescription* next = _progress->NextOf(_config);
    // This does not collect the gift, so calling it again before TakeGift picks the same one.
    // Without a next gift the field is emptied.
    _progress->AvailableGift = next ? std::optional(next->GiftId) : std::nullopt;
    _progress.Save();
}

void MetaGameControllerMockImpl::Note(const std::string& operation, const std::string& argument) {
    DebugTarv::Log(DebugTag::Client, "[MetaGameControllerMockImpl." + operation + "] " + argument + "MOCK!");
}

}
