/*
 * Checks the map's rules without a scene or a host: how the configuration is read, which iteration
 * comes next, when a gift closes one, which level a game gets and which layout is chosen. The
 * tests build small configurations and records by hand, call the controller directly and look at
 * its answers and at the record it changed. ConfigOf gives each iteration a different number of
 * games, so that GamesCount tells which one is current.
 */
#include "engine/storage/JsonRecord.h"
#include "games/gamemap/ProgressionController.h"
#include "games/gamemap/scene/MapLayout.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace gamemap;

namespace {

// Iteration i has i + 2 games.
MapConfig ConfigOf(int iterations, int cycleIndex) {
    MapConfig config{.IterationCycleIndex = cycleIndex};
    for (int i = 0; i < iterations; ++i)
        config.Iterations.push_back({std::vector<MapConfigGame>(i + 2, {.Payload = {.GameId = "dots"}})});
    return config;
}

// Puts an entry without a name before the wanted one, so the configuration has to be found by
// name, not by place.
Result<MapConfig> Parse(const Json& value, Json beside = {}) {
    return MapConfig::ParseFromGameParams(Json::Members{
        {"params", Json::List{Json::Members{{"success", "true"}},
                              Json::Members{{"name", "gameMapConfig"}, {"value", value}, {"iteration-cycle-index", beside}}}}});
}

}

TEST(MapConfig, ComesAsObjectOrTextWithItsCycleInsideOrBeside) {
    const Json sums =
        *Json::Parse(R"({ "gameId": "math", "gameParams": { "params": [{ "name": "type", "value": { "text": "sums" } }] } })");
    // The payloads are texts inside the object, so even the object form has nested texts to
    // unpack.
    Json value = Json::Members{
        {"meta_payload", R"({ "gameId": "meta-game", "configUrl": "a\\b\"c" })"},
        {"config", Json::List{Json::Members{{"games", Json::List{Json::Members{{"base_payload", sums.Compact()}}}}}}}};
    for (const Json& form : {value, Json(value.Compact())}) {
        const auto config = Parse(form, 3);
        ASSERT_TRUE(config) << config.Why();
        EXPECT_EQ(config->IterationCycleIndex, 3);
        EXPECT_EQ(config->MetaGame.Payload.ConfigUrl, R"(a\b"c)");
        // No base_level was given, so the default afterLastWon stays.
        EXPECT_EQ(config->Iterations[0].Games[0].BaseLevel, -1);
        EXPECT_EQ(config->Iterations[0].Games[0].Payload.GameIdWithType(), "math-sums");
    }
    value.Set("iteration-cycle-index", 2);
    // Inside says 2 and beside says 3: the inner one wins.
    EXPECT_EQ(Parse(value, 3)->IterationCycleIndex, 2);

    // In turn: no iterations, an iteration without games, a game that is null, and a payload that
    // cannot be read.
    for (const char* useless :
         {"[]", R"([{ "games": [] }])", R"([{ "games": [null] }])", R"([{ "games": [{ "base_payload": "{" }] }])"}) {
        value.Set("config", *Json::Parse(useless));
        EXPECT_FALSE(Parse(value)) << useless;
    }
}

TEST(MapProgression, IterationsRepeatFromTheCycleIndex) {
    // Cycle 4 repeats the last iteration alone. Cycle 0 makes first -1 and length 5, so after 4
    // and 9 done the position is -1 and the first iteration stands in. Cycle 5 leaves length 0,
    // and the first stands in from then on.
    for (const auto& [cycle, expected] : {std::pair(2, "0123123123"), {4, "0123333333"}, {0, "0123001230"}, {5, "0123000000"}}) {
        const MapConfig config = ConfigOf(4, cycle);
        std::string positions;
        for (MapProgressData data; data.IterationsCompleted < 10; ++data.IterationsCompleted)
            positions += char('0' + ProgressionController(data, config).GamesCount() - 2);
        EXPECT_EQ(positions, expected) << cycle;
    }
}

TEST(MapProgression, NoStateOfTheGiftCostsAnIterationOrHoldsItUp) {
    using Gifts = std::vector<std::string>;
    enum Outcome { Plays, AtGift, NeedsOffer, NextIteration };
    // Iteration 0 has 2 games here: 2 completed means the gift is reached, and 3 is more than the
    // configuration holds.
    const struct {
        const char* what;
        int completed;
        Arrival arrival;
        std::optional<std::string> offered, available;
        Gifts collected;
        int completedAfter;
        Outcome outcome;
    } cases[] = {
        {"a win", 0, Arrival::Won, {}, {}, {}, 1, Plays},
        {"a loss", 1, Arrival::NotWon, {}, {}, {}, 1, Plays},
        {"the last win", 1, Arrival::Won, {}, {}, {}, 2, NeedsOffer},
        {"quit before the offer", 2, Arrival::FromCatalog, {}, {}, {}, 2, NeedsOffer},
        {"left unopened", 2, Arrival::NotWon, "0", "0", {}, 2, AtGift},
        {"opened", 2, Arrival::NotWon, "0", {}, {"0"}, 0, NextIteration},
        {"a repeated gift, unopened", 2, Arrival::FromCatalog, "1", "1", {"0", "1"}, 2, AtGift},
        {"a repeated gift, opened", 2, Arrival::FromCatalog, "0", {}, {"0", "1"}, 0, NextIteration},
        {"the host has another", 2, Arrival::FromCatalog, "3", "1", {"0"}, 2, NeedsOffer},
        {"the configuration has shrunk", 3, Arrival::FromCatalog, {}, {}, {}, 0, Plays},
    };
    const MapConfig config = ConfigOf(2, 1);
    for (const auto& one : cases) {
        MapProgressData data{.GamesCompleted = one.completed, .OfferedGift = one.offered};
        const kit::MetaInfo gifts{one.available, one.collected};
        ProgressionController progression(data, config);
        progression.Initialize(one.arrival, gifts);
        // The order matters: NeedsOffer implies that the gift is reached, so it has to be asked
        // before AtGift.
        const Outcome outcome = progression.IsGiftCollected()   ? NextIteration
                                : progression.NeedsOffer(gifts) ? NeedsOffer
                                : progression.IsGiftReached()   ? AtGift
                                                                : Plays;
        EXPECT_EQ(outcome, one.outcome) << one.what;
        EXPECT_EQ(data.GamesCompleted, one.completedAfter) << one.what;
        // The comparison counts as 0 or 1: one iteration is closed in the NextIteration cases,
        // none in the others.
        EXPECT_EQ(data.IterationsCompleted, outcome == NextIteration) << one.what;
    }
}

TEST(MapProgression, WithAHostThatHasNoGiftTheRoomIsVisitedOnce) {
    const MapConfig config = ConfigOf(2, 1);
    MapProgressData data{.GamesCompleted = 2};
    ProgressionController progression(data, config);
    // The answer holds no gift. After a win the child may still sail to the room; the second
    // answer, on the return from it, closes the iteration.
    progression.Offered(Arrival::Won, {});
    EXPECT_TRUE(progression.IsGiftReached());
    progression.Offered(Arrival::NotWon, {});
    EXPECT_EQ(data.IterationsCompleted, 1);
}

TEST(MapProgression, LevelsFollowTheConfigurationFirstAndTheChildAfterwards) {
    // With a single iteration, 1 done already means cycling.
    const MapConfig config = ConfigOf(1, 1);
    // Iterations done, base level, level last won (0: none), and the answer.
    for (const auto [done, base, won, level] :
         {std::array{0, 3, 7, 3}, {0, -1, 7, 8}, {0, -1, 0, 1}, {1, 3, 7, 8}, {1, 3, 0, 3}, {1, -1, 0, 1}}) {
        // Row by row: the base wins in the first pass; without a base it is 7 + 1; with neither it
        // is 1. When cycling, 7 + 1 wins over the base, the base serves if nothing was won, and 1
        // is the last resort.
        MapProgressData data{.IterationsCompleted = done};
        if (won) data.PlayedLevels["dots"] = won;
        EXPECT_EQ(ProgressionController(data, config).GetLevelForGame({base, {.GameId = "dots"}}), level)
            << done << base << won;
    }
}

TEST(MapLayouts, TheSavedOneStaysAndTheLastOneIsAvoided) {
    // One item more than there are games.
    const auto layout = [](const char* id, int games) { return MapLayout{.id = id, .items{std::size_t(games + 1)}}; };
    const std::vector<MapLayout> layouts{layout("a", 3), layout("b", 3), layout("c", 4)};
    // Repeated, so that a choice that varies from call to call would show.
    for (int round = 0; round < 10; ++round) {
        EXPECT_EQ(GetLayout(layouts, 3, "a", "a")->id, "a");
        // The saved "c" is for 4 games and no longer fits 3; of the two that do, "a" was completed
        // last, which leaves "b".
        EXPECT_EQ(GetLayout(layouts, 3, "c", "a")->id, "b");
    }
    // The only layout for 4 games is used again, though it was the last.
    EXPECT_EQ(GetLayout(layouts, 4, {}, "c")->id, "c");
    EXPECT_FALSE(GetLayout(layouts, 5, "a", {}));
}
