#include "common/collections/DictUtils.h"
#include "common/collections/LimitedQueue.h"
#include "common/collections/ListUtilities.h"
#include "common/collections/ObjectPool.h"
#include "common/collections/ToDictionaryAsync.h"
#include "common/log/LogRecorder.h"
#include "engine/TestScene.h"
#include <gmock/gmock.h>

using namespace common;
using namespace common::DictUtils;
using testing::ElementsAre;
using testing::Pair;

TEST(DictUtils, AMissingTableIsHarmless) {
    std::optional<std::map<std::string, int>> missing;
    std::map<std::string, int> table{{"a", 1}};
    SafeAdd(missing, "a", 1);
    SafeDelete(missing, "a");
    Merge(missing, table);
    Merge(table, missing);
    EXPECT_FALSE(missing);
    EXPECT_EQ(SafeGet(missing, "a"), 0);
    EXPECT_EQ(AsString(missing) + DictToJsonString(missing) + DictToString(missing), "null");
    EXPECT_EQ(AsString(&table), R"({"a":1})");
}

TEST(DictUtils, LaterValuesWinAndOrderIsKept) {
    engine::Json::Members query{{"z", 1}, {"gone", nullptr}, {"a", "x"}};
    Merge(query, std::map<std::string, int>{{"b", 3}, {"z", 2}});
    EXPECT_EQ(Ensure(query, "b", []() -> int { throw 0; }), 3);
    EXPECT_EQ(Ensure(query, "c", [] { return 4; }), 4);
    SafeDelete(query, "c");
    EXPECT_EQ(DictToString(query), "z = 2\ngone = \na = x\nb = 3");
    EXPECT_THAT(ToNameValueCollection(query), ElementsAre(Pair("z", "2"), Pair("a", "x"), Pair("b", "3")));
    EXPECT_THAT(SafeToDictionary(NameValueCollection{{"k", "1"}, {"k", "2"}}), ElementsAre(Pair("k", "2")));
}

TEST(ObjectPool, MakesObjectsOnlyWhenNoneIsSpare) {
    int made = 0;
    ObjectPool<int> pool([&] { return ++made; }, 2);
    const std::vector taken{pool.GetObject(), pool.GetObject(), pool.GetObject()};
    EXPECT_THAT(taken, testing::UnorderedElementsAre(1, 2, 3));
    for (const int item : taken) pool.PutObject(item);
    pool.GetObject();
    EXPECT_EQ(pool.Count(), 2);
    EXPECT_EQ(made, 3);
}

TEST(LimitedQueue, ForgetsTheOldest) {
    LimitedQueue<char> queue(3);
    for (const char letter : {'a', 'b', 'c', 'd'}) queue.Enqueue(letter);
    queue.Limit = 2;
    EXPECT_EQ(std::string(queue.begin(), queue.end()), "bcd");
    queue.Enqueue('e');
    EXPECT_EQ(queue.Dequeue(), 'd');
    EXPECT_EQ(queue.Count(), 1);
}

TEST(DictUtils, AnAsyncTableIsWholeOrMissing) {
    engine::TestScene scene;
    const LogRecorder log;
    const engine::Completion<int> values[3];
    int started = 0;
    const auto parity = [](int item) { return item % 2; };
    const auto valueOf = [&](int item) -> engine::Task<int> {
        started++;
        if (item > 2) throw std::runtime_error("no value");
        return values[item];
    };
    const auto table = ToDictionaryAsync(std::vector{0, 1, 2}, parity, valueOf);
    EXPECT_EQ(started, 3);
    for (const int item : {2, 1, 0}) values[item].Complete(10 + item);
    EXPECT_THAT(*table.Answer(), ElementsAre(Pair(0, 12), Pair(1, 11)));

    EXPECT_FALSE(ToDictionaryAsync(std::vector{0, 3, 4}, parity, valueOf).Answer());
    EXPECT_EQ(log.Count("Exception on try create dictionary. Message: no value"), 1);
}

TEST(ListUtilities, ForEachWaitsForEveryItemAndStopsAtAFailure) {
    engine::TestScene scene;
    const engine::Completion<> steps[3];
    std::vector<int> begun;
    const auto walk = ListUtilities::ForEachAsync(*scene.top, ListUtilities::GetIndexes(steps), [&](int index) {
        begun.push_back(index);
        return steps[index];
    });
    EXPECT_THAT(begun, ElementsAre(0));
    steps[0].Complete();
    steps[1].Fail(std::make_exception_ptr(std::runtime_error("lost")));
    EXPECT_THROW(walk.Answer(), std::runtime_error);
    EXPECT_THAT(begun, ElementsAre(0, 1));
}

TEST(ListUtilities, TakesEveryElementOnce) {
    std::vector<int> list{1, 2, 2, 3}, taken;
    EXPECT_THAT(ListUtilities::Shift(list), Pair(1, ElementsAre(2, 2, 3)));
    while (!list.empty()) taken.push_back(ListUtilities::RemoveRandomElement(list));
    EXPECT_THAT(taken, testing::UnorderedElementsAre(1, 2, 2, 3));
    EXPECT_THROW(ListUtilities::RemoveRandomElement(list), std::out_of_range);
    EXPECT_THAT(RandomFrom(4, 5), testing::AnyOf(4, 5));
}
