/*
 * Checks the rules of the cats that need no scene: making bubbles, moving on through the levels,
 * mending saved progress, reading and writing the configuration, and the order in which the
 * tutorial's selector goes through the bubbles. Levels are written as JSON text, so the bubble
 * tests also cover how that is read.
 */
#include "engine/TestScene.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "games/cats/BubbleSelector.h"
#include "games/cats/LevelGenerator.h"
#include "games/cats/Progress.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace cats;

// The configuration holds just one colour and one glyph, so a random draw from either has a
// certain result. Shapes 1 and 3 form a group.
static std::vector<CatsBubbleInfo> Generate(const std::string& level) {
    const auto config = FromJsonText<CatsMinigamesConfig>(R"({
        "ColorDatas": [{ "Id": 2, "Hex": "#00FF00" }], "GlyphInfos": [{ "Id": 1, "GlyphText": "a" }], "SameShape": [[1, 3]],
        "AnimatedAudioClips": [{ "Type": "Color", "BubbleFactorId": "2", "Id": "green" }] })");
    return GenerateBubbles(*config, *FromJsonText<CatsMinigameLevelConfig>(level));
}

static std::vector<int> IdsOf(const std::vector<CatsBubbleInfo>& bubbles) {
    std::vector<int> ids;
    for (const CatsBubbleInfo& bubble : bubbles) ids.push_back(bubble.Id);
    return ids;
}

TEST(CatsRules, ARandomColourSpeaksAsTheOneThatWasDrawn) {
    // ColorId 0 asks for a random colour. Here that must be 2, and the clip has to follow the
    // drawn id, not the 0. The key and the type are also spelt in unusual case, which must not
    // matter.
    const auto bubbles = Generate(R"({ "leveltype": "COLOR", "Bubbles": [{ "ColorId": 0 }] })");
    EXPECT_EQ(bubbles.at(0).Id, 2);
    EXPECT_EQ(bubbles.at(0).Color, Color::Hex(0x00FF00));
    EXPECT_EQ(bubbles.at(0).clip.Id, "green");
}

TEST(CatsRules, ShapesAndNumbersDoNotRepeat) {
    const std::string shape = R"({ "ShapeIdMin": 1, "ShapeIdMax": 3 })";
    // The draws are random, so one round could pass by luck.
    for (int round = 0; round < 10; ++round) {
        // Four records share three shapes, so the fourth finds none left and gives no bubble.
        auto shapes =
            Generate(R"({ "LevelType": "Shapes", "Bubbles": [)" + shape + "," + shape + "," + shape + "," + shape + "] }");
        // The shapes come in random order; sorted, their places are known.
        std::ranges::sort(shapes, {}, &CatsBubbleInfo::Id);
        ASSERT_EQ(IdsOf(shapes), (std::vector{1, 2, 3}));
        EXPECT_TRUE(shapes[0].Satisfies(shapes[2]));
        EXPECT_FALSE(shapes[0].Satisfies(shapes[1]));

        // The second record excludes the number of the first bubble, 4, which leaves just 5 of its
        // range.
        const auto numbers = Generate(R"({ "LevelType": "2", "Bubbles": [{ "NumberMin": 4, "NumberMax": 4 },
                                           { "Type": 1, "NumberMin": 4, "NumberMax": 5, "NotEqualObjectIds": [1] }] })");
        ASSERT_EQ(IdsOf(numbers), (std::vector{4, 5}));
        EXPECT_EQ(numbers[1].Type, BubbleType::Points);
    }
}

TEST(CatsRules, AnUnknownGlyphKeepsItsIdAndAnUnknownLevelIsRefused) {
    const auto bubbles = Generate(R"({ "LevelType": "glyphs", "Bubbles": [{ "GlyphId": 9 }] })");
    // Glyph 9 is not in the configuration: the id stays, but the text is that of the only glyph
    // there is.
    EXPECT_EQ(bubbles.at(0).Id, 9);
    EXPECT_EQ(bubbles.at(0).Glyph, "a");
    for (const char* level : {"{}", R"({ "LevelType": "Dogs" })", R"({ "LevelType": 4 })"})
        EXPECT_FALSE(FromJsonText<CatsMinigameLevelConfig>(level)) << level;
}

TEST(CatsRules, GoodPlaySkipsLevelsButNotTheStartOfAStage) {
    MinigameData game;
    for (const int stage : {1, 1, 1, 1, 1, 2, 2}) game.levels.push_back({.stage = stage});
    // Each case is whether levels may be skipped, the level, the mistakes and the expected shift.
    // Level 3 gets 2 because the next stage begins at level 5; level 5 gets 2 because the list
    // ends at 7.
    const std::tuple<bool, int, int, int> cases[] = {{false, 1, 0, 1}, {true, 0, 0, 1}, {true, 1, 0, 3}, {true, 1, 1, 2},
                                                     {true, 1, 5, 1},  {true, 3, 0, 2}, {true, 4, 0, 1}, {true, 5, 0, 2}};
    for (const auto& [skips, level, mistakes, shift] : cases) {
        game.SkipLevel = skips;
        EXPECT_EQ(ProgressShift(game, level, mistakes), shift) << level << " with " << mistakes;
    }
}

TEST(CatsRules, ShortOrNegativeProgressIsMended) {
    // One entry is missing and one is negative: both become 0, and the valid 4 stays.
    CatsProgressData data{{4, -2}};
    EXPECT_EQ(data.LevelOf(MinigameName::letters), 0);
    EXPECT_EQ(data.minigamesProgresses, (std::vector{4, 0, 0}));
}

TEST(CatsRules, TheStaticConfigurationIsWrittenAsItWasRead) {
    const auto read =
        FromJsonText<CatsConfig>(*ReadFile(PackagedRoot() / "app/package/json-storage-staticdatagamesurls/Rus/cats2.json"));
    ASSERT_TRUE(read) << read.Why();
    EXPECT_EQ(read->GetLastStage(), 2);
    EXPECT_EQ(ToJson(*read)["Levels"].Items().back()["LevelType"].AsText(), "Numbers");
    const auto level = FromJsonText<CatsMinigameLevelConfig>(R"({ "LevelType": "Glyphs", "Bubbles": [{ "GlyphId": 4 }] })");
    // A glyph record is written with its defaults, but without the ranges for shapes and numbers.
    EXPECT_EQ(ToJson(*level)["Bubbles"].Compact(), R"([{"NotEqualObjectIds":[],"ColorId":0,"GlyphId":4}])");
}

TEST(CatsRules, TheTutorialsSelectorGoesRound) {
    InTutorBubbleSelector selector;
    EXPECT_FALSE(selector.GetNextBubble(0));
    // After the last of three places it begins again at 0, although CanMoveToNextBubble already
    // says no at place 2.
    for (const int place : {0, 1, 2, 0}) {
        EXPECT_EQ(selector.GetNextBubble(3), place);
        EXPECT_EQ(selector.CanMoveToNextBubble(3), place < 2);
    }
}
