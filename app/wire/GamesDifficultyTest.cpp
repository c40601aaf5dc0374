/*
 * Tests the difficulty tables from two sides. The first two tests read the packaged files, so they
 * also guard the data in them; the other two feed small tables written in place to the parser. A
 * LogRecorder captures the log, since skipped games and failures are told apart by what is logged.
 */
#include "app/wire/GamesDifficulty.h"
#include "app/wire/User.h"
#include "common/log/LogRecorder.h"

using namespace app;
using namespace app::GamesDifficultyManager;
using namespace engine;

TEST(GamesDifficulty, FollowsBirthDateAndLanguage) {
    const struct {
        int age;
        Language language;
        const char *maze, *reading;
    } cases[] = {{2, Language::Rus, "easy", "easy"},
                 {5, Language::Rus, "medium", "medium"},
                 {5, Language::Eng, "medium", "easy"},
                 {9, Language::Eng, "hard", "hard"}};
    for (const auto& [age, language, maze, reading] : cases) {
        // Thirty days beyond the full years keep the birthday safely in the past, so the age does
        // not depend on the day of the run.
        const Personal child{{.BirthDate = DateTime::Now().AddYears(-age).AddDays(-30)}};
        // A copy that is not const, so the brackets below can be used; a missing game would give
        // an empty text and fail the comparison.
        auto games = TryGetDefaultGamesDifficulty(child.AgeCategory(), language).value().GamesDifficulty;
        EXPECT_EQ(games["maze"], maze) << age;
        EXPECT_EQ(games["reading"], reading) << age;
        EXPECT_EQ(games["memory"], "auto");
    }
}

TEST(GamesDifficulty, TheBuiltInTablesHaveNoGaps) {
    const common::LogRecorder log;
    for (const Language language : {Language::Rus, Language::Eng})
        for (const auto& category : NamesOf(AgeCategoryV2_0{}).members)
            EXPECT_EQ(
                TryGetDefaultGamesDifficulty(AgeCategoryV2_0(category.value), language).value().DefaultGamesDifficulty.size(),
                7u);
    // A game without a level for some category would have logged a warning.
    EXPECT_THAT(log.Lines(), testing::IsEmpty());
}

TEST(GamesDifficulty, SkipsGamesThatLackData) {
    const common::LogRecorder log;
    // "adapts" becomes "auto" although it lists a level, and "fixed" turns 2 into "2". The last
    // three games are skipped for want of a fitting category, any difficulty, and an id. Of the
    // defaults only "Age-5-6" counts, as underscores and a small first letter do not match.
    const auto read = TryDeserializeDifficultyOfGames(R"({
        "default": {"Age-5-6": {"lives": 3}, "Age_3_4": 1, "age-4-5": 1},
        "games": [{"gameId": "adapts", "isAuto": true, "difficulty": {"Age-5-6": "hard"}},
                  {"gameId": "fixed", "isAuto": false, "difficulty": {"Age-5-6": 2}},
                  {"gameId": "for older ones", "difficulty": {"Age-6-7": "easy"}},
                  {"gameId": "bare"},
                  {"isAuto": true}]})",
                                                      AgeCategoryV2_0::Age_5_6);
    // The category is written by its enumeration name, Age_5_6, not by the table's key, and the
    // object under it becomes a string of JSON.
    EXPECT_EQ(ToJsonText(read),
              R"({"games":{"adapts":"auto","fixed":"2"},"default":{"Age_5_6":"{\"lives\":3}"},"Messages":null,"Error":null})");
    // One line for each skipped game; the ignored defaults add none.
    EXPECT_EQ(log.Lines().size(), 3u);
}

TEST(GamesDifficulty, ABrokenTableGivesNothingAndOneLine) {
    // Each table is paired with a part of its log line: missing members are named, while bad JSON,
    // a bad isAuto and a repeated id are reported as an exception.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"games": []})", "not contains default"},
        {R"({"default": {}})", "not contains games"},
        {"{", "exception"},
        {R"({"default": {}, "games": [{"gameId": "a", "isAuto": "maybe"}]})", "exception"},
        {R"({"default": {}, "games": [{"gameId": "a", "isAuto": true}, {"gameId": "a", "isAuto": true}]})", "exception"},
    };
    for (const auto& [table, line] : cases) {
        // Made anew for each table, so that exactly one line is expected each time.
        const common::LogRecorder log;
        EXPECT_FALSE(TryDeserializeDifficultyOfGames(table, AgeCategoryV2_0::Age_3_4)) << table;
        EXPECT_THAT(log.Lines(), testing::ElementsAre(testing::HasSubstr(line)));
    }
}
