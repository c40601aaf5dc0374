/*
 * Checks that records which list their members in Describe are read from JSON and written back as
 * expected. The sample types come first: Everything gathers the supported member types, Defaults
 * sets several sources of a default against each other, and Shape with Circle and Box forms a
 * family of types behind a shared pointer. The tests share these types but no state, and compare
 * whole texts, so the order of the calls in Describe matters.
 */
#include "engine/storage/JsonRecord.h"
#include "engine/base/DateTime.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {

// The numbers count from zero, so the texts below use 0 for Circle, 1 for Box and 2 for Star. Star
// is left out of Shape::Family, which makes it a valid name that no family member answers to.
NAMED_ENUM(Kind, Circle, Box, Star);
enum class Source { WebGame = 1, Video };
JSON_ENUM_TEXTS(Source, "web-game = 1, video");

struct Shape {
    int size = 1;
    virtual ~Shape() = default;
    virtual void Describe(JsonMembers& members) { members("size", size); }
    static JsonFamily<Shape> Family();
};

struct Circle : Shape {};

struct Box : Shape {
    std::vector<std::shared_ptr<Shape>> inside;
    void Describe(JsonMembers& members) override {
        // The base goes first, so that size is written before inside.
        Shape::Describe(members);
        members("inside", inside);
    }
};

JsonFamily<Shape> Shape::Family() {
    return JsonFamily<Shape>("Type").Add<Circle>(Kind::Circle).Add<Box>(Kind::Box);
}

struct Everything {
    std::optional<std::string> title;
    std::int64_t id = 0;
    Kind byNumber{}, byName{};
    Source source = Source::Video;
    std::optional<DateTime> at;
    std::map<Kind, float> weights;
    // Written as an object whose members keep this order: "z" stays before "a", where a map would
    // sort them.
    std::vector<std::pair<std::string, std::vector<bool>>> ordered;
    Json raw;
    std::vector<Everything> below;
    std::size_t stars = 0;

    void Describe(JsonMembers& members) {
        members("title", title);
        // Without it, "{}" would be read instead of failing with "id: is missing".
        members("id", id).Required();
        members("byNumber", byNumber);
        members("byName", byName).ByName();
        members("source", source);
        members("at", at);
        members("weights", weights);
        members("ordered", ordered);
        members("raw", raw);
        members("below", below);
        // A member with its own reader and writer: "***" is read as 3, and 3 is written as "***".
        members("stars", stars, CountStars, [](std::size_t count) { return std::string(count, '*'); });
        // Derived from id and only written, so there is no field to read it into.
        members.Written("even", id % 2 == 0);
    }

    // The failure names no place; the reader puts "stars: " in front of it.
    static Result<std::size_t> CountStars(const Json& json) {
        if (!json.IsText()) return Failure{"expected stars"};
        return json.AsText().size();
    }
};

// The declared default 3 differs on purpose from the initial 0, and constructed starts at 5, so
// the tests can tell a declared default, an initial value and a type's zero apart.
struct Defaults {
    int declared = 0, constructed = 5, plain = 0;
    std::optional<std::string> always;
    std::optional<int> zero = 0;
    Kind kind{};

    void Describe(JsonMembers& members) {
        members("declared", declared).Default(3);
        members("constructed", constructed);
        members("plain", plain);
        members("always", always).Populate("old");
        members("zero", zero);
        members("kind", kind).ByName();
    }
};

constexpr JsonRules lean{.ignoreNulls = true, .omitDefaults = true, .populateDefaults = true};

}

TEST(JsonRecord, WritesWhatItRead) {
    // The id is 2^53 + 1, which a double cannot hold, so it survives only if it stays an integer
    // throughout. It is odd, hence "even":false.
    const std::string text = R"({"title":null,"id":9007199254740993,"byNumber":2,"byName":"Box","source":"web-game",)"
                             R"("at":"2024-05-01T13:00:00Z","weights":{"Star":0.1},"ordered":{"z":[true],"a":[]},)"
                             R"("raw":{"any":[1]},"below":[],"stars":"***","even":false})";
    const Result<Everything> read = FromJsonText<Everything>(text);
    ASSERT_TRUE(read) << read.Why();
    EXPECT_EQ(ToJsonText(*read), text);
}

TEST(JsonRecord, IsLenientAboutCaseAndSpelling) {
    // "TITLE" comes later but loses to the exact name "title". The other names match in any case,
    // a number serves as text and a text as number, an enum is taken by name or number whatever
    // its member writes, and the unknown "x" is skipped.
    const auto read =
        FromJsonText<Everything>(R"({"title":7,"TITLE":"no","ID":"12","bynumber":"STAR","byName":1,"below":null,"x":1})");
    ASSERT_TRUE(read) << read.Why();
    EXPECT_EQ(read->title, "7");
    EXPECT_EQ(read->id, 12);
    EXPECT_EQ(read->byNumber, Kind::Star);
    EXPECT_EQ(read->byName, Kind::Box);
}

TEST(JsonRecord, AFailureTellsItsPlace) {
    const std::pair<const char*, const char*> cases[] = {
        {"null", "expected an object"},
        {"{}", "id: is missing"},
        {R"({"id":1.5})", "id: expected a whole number"},
        {R"({"id":1,"byName":"Moon"})", "byName: nothing is named \"Moon\""},
        {R"({"id":1,"stars":3})", "stars: expected stars"},
        {R"({"id":1,"below":[{"id":1},{"id":1,"title":{}}]})", "below[1].title: expected a text"},
    };
    for (const auto& [text, why] : cases) EXPECT_EQ(FromJsonText<Everything>(text).Why(), why);
    // 3000000000 is a whole number but exceeds the 2147483647 of an int.
    EXPECT_EQ(FromJsonText<Defaults>(R"({"plain":3000000000})").Why(), "plain: is out of range");
    EXPECT_FALSE(FromJsonText<Defaults>(R"({"x":1})", {.refuseUnknown = true}));
}

TEST(JsonRecord, DeclaredDefaultsCountOnlyWhereTheRulesSaySo) {
    // Without rules the declared 3 is not used, but Populate still fills in "old" for the missing
    // member.
    EXPECT_EQ(ToJsonText(*FromJsonText<Defaults>(R"({"zero":null})")),
              R"({"declared":0,"constructed":5,"plain":0,"always":"old","zero":null,"kind":"Circle"})");
    const Defaults populated = *FromJsonText<Defaults>(R"({"zero":null})", lean);
    EXPECT_EQ(populated.declared, 3);
    // The null was ignored on reading, so zero kept its 0, and that is written because an
    // optional's default is empty. The 3 and "old" equal their declared defaults and are left out.
    EXPECT_EQ(ToJsonText(populated, lean), R"({"constructed":5,"zero":0})");
    // Here declared is 0, which is not its default 3, so it is written.
    EXPECT_EQ(ToJsonText(Defaults{}, lean), R"({"declared":0,"constructed":5,"zero":0})");
}

TEST(JsonRecord, FamiliesAreToldApartByTheirDiscriminator) {
    // The discriminator is found in any case, and its value by name or number, but it is written
    // as "Type" with the name. A null in the list stays null.
    const auto read = FromJsonText<std::shared_ptr<Shape>>(R"({"type":"BOX","inside":[{"Type":0,"size":4},null]})");
    ASSERT_TRUE(read) << read.Why();
    EXPECT_EQ(ToJsonText(*read), R"({"Type":"Box","size":1,"inside":[{"Type":"Circle","size":4},null]})");
    // No discriminator, a kind the family does not hold, and a number without a kind.
    for (const char* text : {"{}", R"({"Type":"Star"})", R"({"Type":9})"})
        EXPECT_FALSE(FromJsonText<std::shared_ptr<Shape>>(text));
    // A Circle is a Shape but no Box, so asking for the derived type refuses it, by pointer and by
    // value.
    EXPECT_FALSE(FromJsonText<std::shared_ptr<Box>>(R"({"Type":"Circle"})"));
    EXPECT_FALSE(FromJsonText<Box>(R"({"Type":"Circle"})"));
}
