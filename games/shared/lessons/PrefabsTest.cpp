/*
 * Checks the order in which the pool lends its copies, and the random draw from the packaged list.
 */
#include "games/shared/lessons/Prefabs.h"
#include "games/shared/testing/SharedScene.h"

using namespace engine;
using namespace shared;

namespace {
struct Pebble : Component, ICachable {};
}

TEST_F(SharedScene, APoolHandsOutWhatHasBeenFreeTheLongestAndEachOnlyOnce) {
    Object& first = *game.Make<Pebble>().object;
    game.components.Add<Pebble>();
    CacheContainer pool({*game.Make<Pebble>().object}, *game.top, first);
    EXPECT_EQ(pool.GetObject().Get(), &first);
    Object& second = *pool.GetObject();
    second.position = {};
    // The second call for `second` adds nothing, so the queue is `second`, `first` and the count
    // 2, not 3.
    for (Object* done : {&second, &first, &second}) done->Get<Pebble>().ReleaseCachableObject();
    EXPECT_EQ(std::pair(pool.GetCacheObjectCount(), second.position.y), std::pair(2, -100.f));
    EXPECT_EQ(pool.GetObject().Get(), &second);
    first.Destroy();
    // Only the destroyed `first` was left in the queue, so the pool has to drop it and make a new
    // copy.
    EXPECT_TRUE(pool.GetObject());
}

TEST_F(SharedScene, TemplatesAreDrawnByNameWithoutRepeats) {
    const PrefabDatabase& database = PrefabDatabase::Of(*game.scope);
    EXPECT_EQ(database.GetRandomDatas({"Tap", "Gravik"}, 1).size(), 1u);
    // Three are asked for but one name is unknown, so two come back.
    EXPECT_THAT(
        database.GetRandomDatas({"Tap", "Unknown", "Gravik"}, 3),
        testing::UnorderedElementsAre(testing::Field(&PrefabData::Path, "hero/Hero"), testing::Field(&PrefabData::Name, "Tap")));
}
