/*
 * Checks the Json value by itself: parsing and writing, lookup by name and path, and merging.
 */
#include "engine/storage/Json.h"
#include <gmock/gmock.h>

using namespace engine;

namespace {

// Only for texts that parse, as the result is opened unchecked.
Json Parsed(std::string_view text) {
    return *Json::Parse(text);
}

}

TEST(Json, KeepsOrderLongNumbersAndTexts) {
    const std::string text = R"({"z":9007199254740993,"a":[1.0,0.1,null,true],"ё":"\"\n","e":{}})";
    EXPECT_EQ(Parsed("/* why */" + text).Compact(), text);
    // The repeated "a" keeps its first place and takes its last value.
    EXPECT_EQ(Parsed(R"({"a":1,"b":[],"a":[2]})").Indented(), "{\n  \"a\": [\n    2\n  ],\n  \"b\": []\n}");
    EXPECT_EQ(Json(Json::List{0.1f, "a\xff", std::optional<int>(), NAN}).Compact(), "[0.1,\"a\uFFFD\",null,null]");
}

TEST(Json, RefusesBrokenAndBottomlessTexts) {
    EXPECT_THAT(Json::Parse("{\n  \"a\": }").Why(), testing::HasSubstr("line 2, column 8"));
    EXPECT_THAT(Json::Parse("\"secret").Why(), testing::Not(testing::HasSubstr("secret")));
    EXPECT_FALSE(Json::Parse(""));
    EXPECT_FALSE(Json::Parse("1 2"));
    // Far deeper than the parser's limit, so it must fail without exhausting the stack.
    EXPECT_FALSE(Json::Parse(std::string(100'000, '[') + std::string(100'000, ']')));
}

TEST(Json, FindsByNameByPathAndAtAnyDepth) {
    const Json json = Parsed(R"({"Name":1,"name":2,"none":null,"a":{"b.c":[{"x":3,"y":4},{"x":5}]}})");
    EXPECT_EQ(json["name"], 2);
    // No member is spelled "NAME", so the first that matches in any case answers.
    EXPECT_EQ(json["NAME"], 1);
    EXPECT_TRUE(json.Find("none"));
    EXPECT_FALSE(json.Find("absent"));
    EXPECT_EQ(*json.FindPath("$.a['b.c'][1].x"), 5);
    EXPECT_EQ(*json.FindPath("..y"), 4);
    EXPECT_EQ(json.FindAll("x").size(), 2u);
    // "..x" has two matches, "A" differs in case, and the rest leave the list, are cut short or
    // step into a number.
    for (const char* path : {"..x", "A", "a['b.c'][2]", "a['b.c'][-1]", "a['b.c", "name.x", "a."})
        EXPECT_FALSE(json.FindPath(path)) << path;
}

TEST(Json, MergeJoinsObjectsAndListsAndIgnoresNull) {
    Json json = Parsed(R"({"o":{"a":1,"b":2},"l":[{"x":1,"y":2}],"kept":1,"other":[1]})");
    // The object in "l" equals the one already there despite its member order, and the second 7
    // repeats the first, so only one 7 is added.
    json.Merge(Parsed(R"({"o":{"b":3,"B":4},"l":[{"y":2,"x":1},7,7],"kept":null,"other":"text","new":5})"));
    EXPECT_EQ(json.Compact(), R"({"o":{"a":1,"b":3,"B":4},"l":[{"x":1,"y":2},7],"kept":1,"other":"text","new":5})");
}
