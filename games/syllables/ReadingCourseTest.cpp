/*
 * Checks the order in which a course hands out levels, on a small configuration of five. Played
 * takes a course through a list of mistake counts, one for each level, and joins the texts of the
 * levels that came, so that an expectation is one line to read.
 */
#include "games/syllables/ReadingCourse.h"
#include "games/shared/testing/WordsChild.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace shared;
using namespace syllables;
using enum common::AgeCategoryV2_0;

namespace {

ReadingConfig SmallConfig() {
    ReadingConfig config;
    config.Levels = {LevelOf("a | a"), LevelOf("b"), LevelOf("c"), LevelOf("d | d", 2), LevelOf("e", 2)};
    config.Levels[1].AdditionalLevel = std::make_shared<ReadingLevelConfig>(LevelOf("B"));
    config.LevelRepeatIndex = 4;
    for (int id = 1; const char* glyph : {"a", "b", "c", "d", "e"}) {
        config.GlyphInfos.push_back({id, glyph});
        // The id rises only here, so a glyph and its clip share it: b has 2 in both.
        config.ReadingAudioClips.push_back({"clip", "Glyphs", std::to_string(id++)});
    }
    config.AgeCategoryStartLevels = {{Age_3_4, 1}, {Age_4_5, 4}};
    config.ErrorHandlingLevelMistakeCountMax = 2;
    config.AdditionalLevelMistakeCountMax = 1;
    return config;
}

// The levels that come, with so many mistakes in each.
std::string Played(ReadingCourse course, const std::vector<int>& mistakes) {
    std::vector<std::string> levels;
    for (const int count : mistakes) {
        const std::optional<ReadingLevel> level = course.NextLevel();
        levels.push_back(level ? TextOf(*level) : "none");
        // The count must be 0 where no level is expected, as there is no wanted glyph to read
        // then.
        for (int tap = 0; tap < count; ++tap) course.CountMistake(level->parts[0].wanted[0]);
        course.ChangeProgress();
    }
    return Join(levels, ", ");
}

ReadingCourse Fresh(common::AgeCategoryV2_0 age, const ReadingConfig& config = SmallConfig()) {
    return {{config, {}}, nullptr, age};
}

ReadingCourse At(int index, const std::string& wrongGlyph) {
    ReadingCourse course = Fresh(Age_3_4);
    course.progress->LastLevelIndex = index;
    course.progress->WrongGlyphName = wrongGlyph;
    return course;
}

}

TEST(ReadingCourse, BeginsByAgeAndGoesOnByMistakes) {
    EXPECT_EQ(Played(Fresh(None), {0, 0, 0}), "a a, a a, b") << "the tutorial level comes twice";
    EXPECT_EQ(Played(Fresh(Age_4_5), {0, 0, 0, 0}), "d | d, e, e, e");
    // Three mistakes in b bring practice and leave its additional level B pending; two in c leave
    // only c pending. Both come at index 3, where the stage changes, before d.
    EXPECT_EQ(Played(Fresh(Age_3_4), {0, 3, 3, 2, 0, 0, 0, 0}), "a a, b, b, c, B, c, d | d, e");
}

TEST(ReadingCourse, NeverSticksAtAWrongGlyph) {
    // No practice is expected here: after it the index would stay, and b would come twice.
    EXPECT_EQ(Played(At(1, "b"), {0, 0}), "b, c");
    EXPECT_EQ(Played(At(1, "zz"), {0, 0}), "b, c");
    EXPECT_EQ(Played(At(4, ""), {3, 0, 0}), "e, e, e") << "past the last level";
}

TEST(ReadingCourse, PassesOverBadLevelsUntilNoneIsLeft) {
    ReadingConfig config = SmallConfig();
    config.Levels[1] = LevelOf("toolong");
    config.Levels[4] = LevelOf("");
    ReadingCourse course = Fresh(Age_3_4, config);
    // Neither is a level, so both are dropped on reaching index 3.
    course.progress->AdditionalLevelIds = {-1, 99};
    EXPECT_EQ(Played(course, {0, 0, 0, 0}), "a a, c, d | d, none");
    EXPECT_EQ(Played(Fresh(Age_3_4, {}), {0}), "none");
}
