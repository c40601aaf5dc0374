/*
 * Moves the saved record through an iteration: games are won one by one, a gift is offered, and
 * once it is taken the next iteration begins. On arrival Initialize comes first; if NeedsOffer
 * then holds, the caller asks the host for a gift and passes the answer to Offered. LaunchedGame
 * notes what is being played, and the next Initialize turns a win into a played level. The
 * caller's record is changed in place, and saving it is left to the caller.
 */
#include "games/gamemap/ProgressionController.h"
#include "common/log/Logger.h"
#include "engine/base/Strings.h"
#include "engine/storage/JsonRecord.h"

using namespace engine;
namespace Logger = common::Logger;

namespace gamemap {

void MapProgressGameData::Describe(JsonMembers& members) {
    members("gameId", GameId);
    members("level", Level);
}

// These keys are the saved format: under a new name, a value already saved would no longer be
// found.
void MapProgressData::Describe(JsonMembers& members) {
    members("gamesCompleted", GamesCompleted);
    members("layoutId", LayoutId);
    members("lastCompletedLayoutId", LastCompletedLayoutId);
    members("offeredGift", OfferedGift);
    members("firstStart", FirstStart);
    members("iterationsCompleted", IterationsCompleted);
    members("expectedGameCompletion", ExpectedGameCompletion);
    members("playedLevels", PlayedLevels);
    members("giftTapsCount", GiftTapsCount);
    members("mapIterationPlayTime", MapIterationPlayTime);
    members("checkpoint200", Checkpoint200);
    members("checkpoint300", Checkpoint300);
    members("checkpoint500", Checkpoint500);
}

static void WarnOfLostGift(const std::string& offered, const kit::MetaInfo& gifts) {
    // The list may be absent or empty, and back() needs an element.
    const bool any = gifts.collectedGifts && !gifts.collectedGifts->empty();
    Logger::Warning(
        Format("Initialize: Data inconsistency: game-map offered giftId ({0}) does not match MetaController's "
               "lastCollectedGiftId ({1}). It also doesn't match MapController's availableGift ({2}), so, frankly, it "
               "looks like we find ourselves in quite a pickle. And since game-map is responsible for resolving this "
               "delicate situation, what I'm going to do is I will erase MetaController's availableGift and pretend "
               "like nothing happened.",
               offered, any ? gifts.collectedGifts->back() : "", gifts.availableGift.value_or("")));
}

const MapConfigIteration& ProgressionController::CurrentIteration() const {
    const std::int64_t count = std::ssize(config.Iterations), done = data.IterationsCompleted;
    // With 4 iterations and cycle index 2, first is 1 and length 3: after 4 done the position is 1
    // + 0 % 3 = 1, after 6 it is 3, after 7 again 1. The 64 bits keep an extreme index from
    // overflowing in the subtraction.
    const std::int64_t first = std::int64_t(config.IterationCycleIndex) - 1, length = count - first;
    std::int64_t position = done;
    // A cycle index past the end leaves no length; the position is then put out of range on
    // purpose, to be logged and answered with the first iteration.
    if (done >= count) position = length > 0 ? first + (done - count) % length : count;
    if (position >= 0 && position < count) return config.Iterations[position];
    Logger::Error(
        Format("[ProgressionController.UpdateStateVariables] index out of range! index = {0}; range: [0, {1}]; cycling: {2}",
               position, count - 1, done >= count));
    return config.Iterations.front();
}

void ProgressionController::Initialize(Arrival arrival, const kit::MetaInfo& gifts) {
    // Checked first, since a count beyond the games would never equal them and the gift could not
    // be reached.
    if (data.GamesCompleted < 0 || data.GamesCompleted > GamesCount()) { // the configuration has shrunk
        Logger::Warning(Format("GamesCompleted > CurrentIteration.Games.Count: {0} > {1}", data.GamesCompleted, GamesCount()));
        data.GamesCompleted = 0;
    }
    if (arrival == Arrival::Won) {
        // Emptied as it is read, so one launch cannot record its level twice.
        if (const auto won = std::exchange(data.ExpectedGameCompletion, std::nullopt))
            data.PlayedLevels[won->GameId] = won->Level;
        if (!IsGiftReached()) ++data.GamesCompleted;
    }
    // Gifts come round again, so to be in the list is not enough.
    const bool taken = data.OfferedGift && gifts.availableGift != data.OfferedGift && gifts.collectedGifts &&
                       std::ranges::count(*gifts.collectedGifts, *data.OfferedGift);
    // Offered "0", none available, collected "0": taken. Offered "1", still available, collected
    // "0" and "1": the "1" is from an earlier round, and the iteration stays open.
    if (IsGiftReached() && taken) NextIteration();
    else if (NeedsOffer(gifts) && !IsNullOrEmpty(data.OfferedGift)) WarnOfLostGift(*data.OfferedGift, gifts);
}

bool ProgressionController::NeedsOffer(const kit::MetaInfo& gifts) const {
    return IsGiftReached() && (IsNullOrEmpty(data.OfferedGift) || data.OfferedGift != gifts.availableGift);
}

void ProgressionController::Offered(Arrival arrival, const kit::MetaInfo& gifts) {
    // With no gift in the answer, a win or a start from the catalog still leaves the iteration
    // open, so the room is visited. The return from it arrives as NotWon and closes the iteration.
    data.OfferedGift = gifts.availableGift;
    // A host without gifts must not have the child sail to an empty room for ever.
    if (IsNullOrEmpty(data.OfferedGift) && arrival == Arrival::NotWon) NextIteration();
}

void ProgressionController::NextIteration() {
    // Fields not named here fall back to their defaults, among them GamesCompleted, OfferedGift
    // and the checkpoints. A new field that should outlast an iteration must be added to this
    // list.
    data = {.LastCompletedLayoutId = data.LayoutId,
            .FirstStart = data.FirstStart,
            .IterationsCompleted = data.IterationsCompleted + 1,
            .PlayedLevels = data.PlayedLevels};
    giftCollected = true;
}

int ProgressionController::GetLevelForGame(const MapConfigGame& game) const {
    if (game.Payload.GameId == META_GAME_ID) return 1;
    const std::string id = game.Payload.GameIdWithType();
    const bool cycling = data.IterationsCompleted >= std::ssize(config.Iterations);
    const bool hasBase = game.BaseLevel != MapConfigGame::afterLastWon;
    // In the first pass the configuration decides; when cycling, the child's own level goes on.
    // With base 3 and 7 won last, that is 3 at first and 8 later.
    if (hasBase && !cycling) return game.BaseLevel;
    if (const auto played = data.PlayedLevels.find(id); played != data.PlayedLevels.end()) return played->second + 1;
    Logger::Warning((cycling ? "Cycling through iterations, but no saved data for game " : "No level won yet of game ") + id);
    return hasBase ? game.BaseLevel : 1; // an island that is lit must open
}

void ProgressionController::LaunchedGame(const MapConfigGame& game, int level) {
    // The gift room has no level to record. Other games are noted under the id with type, the same
    // key by which GetLevelForGame looks them up.
    if (game.Payload.GameId == META_GAME_ID) data.ExpectedGameCompletion.reset();
    else data.ExpectedGameCompletion = {game.Payload.GameIdWithType(), level};
}

}
