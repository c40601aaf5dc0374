#include "common/collections/DictUtils.h"
#include "common/collections/LimitedQueue.h"
#include "common/collections/ObjectPool.h"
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
