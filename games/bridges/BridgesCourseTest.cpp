#include "games/bridges/BridgesCourse.h"
#include "engine/scene/Scope.h"
#include "games/bridges/BridgesValidator.h"
#include "games/shared/testing/WordsChild.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace shared;
using namespace bridges;

namespace {

ReadingConfig SmallConfig() {
    ReadingConfig config;
    config.Levels = {LevelOf("a"), LevelOf("b"), LevelOf("c"), LevelOf("toolong"), LevelOf("d"), LevelOf("e")};
    config.Levels[0].AdditionalLevel = std::make_shared<ReadingLevelConfig>(LevelOf("A"));
    config.Levels[2].AdditionalLevel = std::make_shared<ReadingLevelConfig>(LevelOf("C"));
    config.LevelRepeatIndex = 4;
    config.LetterMistakeList = {{{LevelOf("x")}}};
    return config;
}

// The levels that come, where "!" plays one with a mistake. The game is started anew, twice, before each.
std::string Played(std::string saved, std::string_view plays) {
    std::string levels;
    for (const char play : plays)
        for (const bool onlyLooks : {true, false}) {
            auto data = *FromJsonText<BridgesProgressData>(saved);
            BridgesCourse course({SmallConfig(), {}}, data, [&] { saved = ToJsonText(data); });
            const ReadingLevel level = course.NextLevel().value().level;
            if (onlyLooks) continue;
            levels += TextOf(level);
            if (play == '!') course.CountMistake(level.parts[0].wanted[0]);
            course.ChangeProgress();
        }
    return levels;
}

}

TEST(BridgesCourse, LosesAndRepeatsNoLevelAcrossRestarts) {
    EXPECT_EQ(Played("{}", "........."), "aAbcCdede");
    EXPECT_EQ(Played("{}", "!!!!!!!!!!!!"), "aAbxcxCxdxed");
}

TEST(BridgesCourse, MendsWhatWasSaved) {
    EXPECT_EQ(Played(R"({"LastLevelId": 1, "WrongGlyphName": "b", "WrongGlyphId": 0})", ".."), "bc");
    EXPECT_EQ(Played(R"({"LastLevelId": 4, "AdditionalLevelIds": [77]})", ".."), "ed");
    EXPECT_EQ(Played(R"({"LastLevelId": -3})", "."), "a");
    EXPECT_THAT(Played(R"({"LastLevelId": 50})", "..."), testing::MatchesRegex("[de]de"));
}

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

TEST(BridgesCourse, EveryPackagedLevelCanBeGeneratedAndHasItsVoices) {
    const Resources resources({"games/bridges/resources", "games/shared/resources"});
    for (const auto& [name, voices] : {std::pair("rus", "voice/ru/"), {"eng", "voice/en/"}}) {
        const auto config = *FromJsonText<ReadingConfig>(*resources.Text(Format("BridgesGame/game_config_{0}", name)));
        EXPECT_TRUE(BridgesValidator::ValidateConfig(config));
        for (const ReadingAudioClip& clip : config.ReadingAudioClips)
            EXPECT_TRUE(resources.Find(voices + clip.Id, {".ogg"})) << clip.Id;

        const ReadingLevelGenerator generator(config, {1, 2, 3, 6, 7, 8});
        for (const ReadingLevelConfig& basic : config.Levels)
            for (int draw = 0; draw < 20; ++draw) {
                SCOPED_TRACE(Format("{0} {1}", name, basic.LevelIndex));
                const auto level = generator.Generate(draw % 2 && basic.AdditionalLevel ? *basic.AdditionalLevel : basic,
                                                      Complication::AdditionalBubbles);
                ASSERT_TRUE(level) << level.Why();
                for (const ReadingLevel::Part& part : level->parts) {
                    const std::string phrase = part.Phrase();
                    ASSERT_TRUE(phrase.empty() || !(config.GlyphClip(phrase) + config.WordClip(phrase)).empty()) << phrase;
                    const ReadingBubbleInfo& any = part.wanted[draw % part.wanted.size()];
                    ASSERT_TRUE(phrase.empty() || generator.GenerateErrorHandlingLevel(any.GlyphName, any.GlyphId))
                        << any.GlyphName;
                }
            }
    }
}
