/*
 * Tests the order of levels, the validator, and the two packaged courses. The order is checked on
 * a small config by playing from saved text, with a fresh course each time, so that state kept
 * outside the save would show. The packaged courses are generated kind by kind, first to find what
 * lacks a voice, then to look for unfit words within levels and across the joints between them.
 */
#include "games/bridges/BridgesCourse.h"
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"
#include "games/bridges/BridgesValidator.h"
#include "games/shared/testing/Eyes.h"
#include "games/shared/testing/WordsChild.h"
#include <gmock/gmock.h>
#include <ranges>

using namespace engine;
using namespace shared;
using namespace bridges;

namespace {

// Six entries, of which the first and third have an additional level. "toolong" has no glyph entry
// and is expected to be passed over. Index 4, where the course starts again, is "d".
ReadingConfig SmallConfig() {
    ReadingConfig config;
    config.Levels = {LevelOf("a"), LevelOf("b"), LevelOf("c"), LevelOf("toolong"), LevelOf("d"), LevelOf("e")};
    config.Levels[0].AdditionalLevel = std::make_shared<ReadingLevelConfig>(LevelOf("A"));
    config.Levels[2].AdditionalLevel = std::make_shared<ReadingLevelConfig>(LevelOf("C"));
    config.LevelRepeatIndex = 4;
    for (int id = 1; const char* glyph : {"a", "b", "c", "d", "e"}) {
        config.GlyphInfos.push_back({id, glyph});
        // The clip is tied to its glyph by the id as text, so the id may be raised only here,
        // after both entries have used it.
        config.ReadingAudioClips.push_back({"clip", "Glyphs", std::to_string(id++)});
    }
    return config;
}

// The levels that come, where "!" plays one with a mistake. The game is started anew, twice, before each.
std::string Played(std::string saved, std::string_view plays) {
    std::string levels;
    for (const char play : plays)
        for (const bool onlyLooks : {true, false}) {
            // Parsed anew each time, so nothing but the saved text links one start to the next.
            auto data = *FromJsonText<BridgesProgressData>(saved);
            BridgesCourse course({SmallConfig(), {}}, data, [&] { saved = ToJsonText(data); });
            const ReadingLevel level = course.NextLevel().value().level;
            // The first of the two starts asks for a level and leaves without finishing it. The
            // second must still get that level.
            if (onlyLooks) continue;
            levels += TextOf(level);
            // One mistake, on the first bubble wanted, is enough here to call for practice.
            if (play == '!') course.CountMistake(level.parts[0].wanted[0]);
            // This writes the progress back into the saved text through the callback.
            course.ChangeProgress();
        }
    return levels;
}

}

// Without mistakes, a and c are followed by A and C, "toolong" is left out, and after e the course
// returns to d. With mistakes, b, c and d come twice; a and A do not, as LastLevelId is still 0,
// nor does e, the last entry.
TEST(BridgesCourse, LosesAndRepeatsNoLevelAcrossRestarts) {
    EXPECT_EQ(Played("{}", "........."), "aAbcCdede");
    EXPECT_EQ(Played("{}", "!!!!!!!!!!!!"), "aAbbccCddedd");
}

// A saved glyph b is practised, then c follows, as b has no additional level. The unknown entry 77
// is dropped and index 4 becomes 5, which is e. Index -3 becomes 0. Index 50 gives a random d or
// e, then the course resumes at d.
TEST(BridgesCourse, MendsWhatWasSaved) {
    EXPECT_EQ(Played(R"({"LastLevelId": 1, "WrongGlyphName": "b", "WrongGlyphId": 0})", ".."), "bc");
    EXPECT_EQ(Played(R"({"LastLevelId": 4, "AdditionalLevelIds": [77]})", ".."), "ed");
    EXPECT_EQ(Played(R"({"LastLevelId": -3})", "."), "a");
    EXPECT_THAT(Played(R"({"LastLevelId": 50})", "..."), testing::MatchesRegex("[de]de"));
}

// The first config fails for want of a glyph entry, the second because its clip is filed under
// "Words". In the level checks the bubble for a may stand in a later list than the one for b, but
// b must have one somewhere.
TEST(BridgesValidator, FindsGlyphsWithoutEntryOrVoiceAndPlatformsWithoutBubble) {
    ReadingConfig config;
    config.Levels = {LevelOf("a")};
    EXPECT_FALSE(BridgesValidator::ValidateConfig(config));
    config.GlyphInfos = {{1, "a"}};
    config.ReadingAudioClips = {{"ah", "Words", "1"}};
    EXPECT_FALSE(BridgesValidator::ValidateGlyphIds(config));
    const ReadingBubbleInfo a{.GlyphName = "a"}, b{.GlyphName = "b"};
    EXPECT_TRUE(BridgesValidator::ValidateLevel({a, b}, {{b}, {a}}));
    EXPECT_FALSE(BridgesValidator::ValidateLevel({a, b}, {{a}}));
}

// Loads the course named by the test parameter, with a generator for it. Its helpers break levels
// into the rows of phrases and the kinds that the tests go through.
struct PackagedCourse : testing::TestWithParam<const char*> {
    // What can stand between two ends of levels, as it is read.
    using Row = std::vector<std::string>;

    static Row RowOf(const ReadingLevel& level) {
        Row row;
        for (const ReadingLevel::Part& part : level.parts) row.push_back(part.Phrase());
        return row;
    }
    static Row Joined(const Row& a, const Row& b) {
        Row both = a;
        both.insert(both.end(), b.begin(), b.end());
        return both;
    }
    // All levels that this entry of the list can become.
    static std::vector<ReadingLevelConfig> KindsOf(const ReadingLevelConfig& basic) {
        std::vector<ReadingLevelConfig> kinds;
        for (const ReadingLevelConfig* one : {&basic, (const ReadingLevelConfig*)basic.AdditionalLevel.get()}) {
            if (!one) continue;
            kinds.push_back({.LevelParts = one->LevelParts});
            for (const auto& parts : one->OtherLevelParts) kinds.push_back({.LevelParts = parts});
        }
        return kinds;
    }

    // The order of these members matters: config and unfit read from resources, and the generator
    // is built from config and unfit.
    const Resources resources{{"games/bridges/resources", "games/shared/resources"}};
    const ReadingConfig config = *FromJsonText<ReadingConfig>(*resources.Text(Format("BridgesGame/game_config_{0}", GetParam())));
    const UnfitWords unfit{resources};
    ReadingLevelGenerator generator{config, {1, 2, 3, 6, 7, 8}, unfit};
};

TEST_P(PackagedCourse, CanBeGeneratedAndHasItsVoices) {
    EXPECT_TRUE(BridgesValidator::ValidateConfig(config));
    std::vector<Color> colors;
    for (const ReadingColorData& color : config.readingColorDatas) colors.push_back(*ParseColor(color.ColorHexs.front()));
    ExpectAllToldApart(colors);
    // Compared as a std::string, because two const char pointers would compare addresses and not
    // text.
    const std::string voices = GetParam() == std::string("rus") ? "voice/ru/" : "voice/en/";
    for (const ReadingAudioClip& clip : config.ReadingAudioClips)
        EXPECT_TRUE(resources.Find(voices + clip.Id, {".ogg"})) << clip.Id;
    for (const ReadingLevelConfig& basic : config.Levels)
        for (const ReadingLevelConfig& kind : KindsOf(basic)) {
            const auto level = generator.Generate(kind);
            ASSERT_TRUE(level) << basic.LevelIndex << level.Why();
            for (const std::string& phrase : RowOf(*level))
                EXPECT_TRUE(phrase.empty() || !config.PhraseClip(phrase).empty()) << phrase;
        }
}

// Whatever stands side by side on the bridge, and whatever bubbles float beside each other.
TEST_P(PackagedCourse, LetsNoChildReadAnUnfitWord) {
    // Without this, a missing word list would let every check below pass.
    ASSERT_TRUE(unfit.InRow({"dumb"}) && unfit.InRow({"балда"})) << "the list is there";
    std::set<Row> ends, beginnings; // as much of each row as can be read together with another
    const auto add = [&](const Row& row) {
        // A failure here leaves just the lambda: that row is not collected, and the test goes on
        // with the next.
        ASSERT_FALSE(unfit.InRow(row)) << Join(row, " | ");
        Row end, beginning;
        // Whole phrases are taken until there are three characters or more. From "ab", "c", "def"
        // the beginning is "ab", "c" and the end is "def" alone.
        for (const std::string& phrase : row)
            if (CharacterCount(Join(beginning, "")) < 3) beginning.push_back(phrase);
        for (const std::string& phrase : row | std::views::reverse)
            if (CharacterCount(Join(end, "")) < 3) end.insert(end.begin(), phrase);
        // As sets they drop duplicates, which keeps down the number of pairs tried at the end.
        ends.insert(end);
        beginnings.insert(beginning);
    };
    for (const ReadingLevelConfig& basic : config.Levels)
        for (const ReadingLevelConfig& kind : KindsOf(basic))
            for (int draw = 0; draw < 10; ++draw) {
                // Odd draws run with one level fewer met, as the course too sets levelsMet to one
                // of two neighbouring values.
                generator.levelsMet = basic.LevelIndex - draw % 2;
                const ReadingLevel level = *generator.Generate(kind, Complication::AdditionalBubbles);
                add(RowOf(level));
                for (const ReadingLevel::Part& part : level.parts) {
                    std::vector<std::string> bubbles;
                    for (const auto* infos : {&part.wanted, &part.additional})
                        for (const ReadingBubbleInfo& info : *infos) bubbles.push_back(info.GlyphName);
                    ASSERT_FALSE(unfit.AmongBubbles(bubbles)) << Join(bubbles, " ");
                    // Successive draws go through the wanted bubbles in turn: with three of them,
                    // draws 0 to 3 take 0, 1, 2 and 0.
                    const std::string missed = part.wanted[draw % part.wanted.size()].GlyphName;
                    // Practice follows a level that has been played, so the lower value of the odd
                    // draws must not stay.
                    generator.levelsMet = basic.LevelIndex;
                    const auto practice = generator.GenerateErrorHandlingLevel(missed);
                    // A bubble without a glyph name has nothing to practise, so no level is asked
                    // for.
                    ASSERT_TRUE(missed.empty() || practice) << missed;
                    if (practice) add(RowOf(*practice));
                }
            }
    // All pairs are tried, not just neighbours in the list, because practice and the return to the
    // repeat index bring other levels together.
    for (const Row& end : ends)
        for (const Row& beginning : beginnings)
            EXPECT_FALSE(unfit.InRow(Joined(end, beginning))) << Join(Joined(end, beginning), " | ");
}

// The value picks the config file. Another language would also need its own voice folder above,
// where all but "rus" is taken for English.
INSTANTIATE_TEST_SUITE_P(Both, PackagedCourse, testing::Values("rus", "eng"));
