/*
 * Tests the rules that the word games share: how tasks become bubbles, how practice and wrong
 * bubbles are picked, and how mistakes, unfit words and voices are judged. Most tests start from
 * the small configuration in Generator and change what they need. Levels are written as text, with
 * a space between platforms and a bar between parts. Where the result is random, a test draws many
 * times and checks what must hold for every draw, or what the draws have in common.
 */
#include "games/shared/words/ReadingLevelGenerator.h"
#include "engine/storage/Files.h"
#include "games/shared/testing/WordsChild.h"
#include "games/shared/words/ErrorsHandler.h"
#include "games/shared/words/VoiceStateController.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace shared;
using testing::AnyOf;
using testing::ElementsAre;

namespace {

// The change is applied before the generator takes its copy, since Config gives only const access
// afterwards. The game of these tests can show the shapes 1, 2 and 3.
ReadingLevelGenerator Generator(const std::function<void(ReadingConfig&)>& change = {}) {
    // The glyph has spaces around it to cover trimming, and both clips have the factor 7, so that
    // only their type tells them apart.
    auto config = *FromJsonText<ReadingConfig>(R"({
        "Sizes": [1, 2, 3],
        "readingColorDatas": [{"ColorHexs": ["#FF0000", "#800000"]}, {"ColorHexs": ["#00FF00", "#008000"]}, {"ColorHexs": ["#0000FF"]}],
        "ErrorHandlingLevelMistakeCountMax": 1, "AdditionalLevelMistakeCountMax": 2,
        "GlyphInfos": [{"Id": 7, "GlyphText": " a "}],
        "ReadingAudioClips": [{"Id": "word", "Type": "Words", "BubbleFactorId": "7"}, {"Id": "ah", "Type": "Glyphs", "BubbleFactorId": "7"}]})");
    if (change) change(config);
    return {config, {1, 2, 3}};
}

Result<ReadingLevel> Generate(const std::string& tasks, Complication complication = {}) {
    // All tasks go into a single part, so an empty text makes a part without platforms.
    const auto level = FromJsonText<ReadingLevelConfig>(R"({"LevelParts": [{"PlatformInfos": [)" + tasks + "]}]}");
    return Generator().Generate(*level, complication);
}

}

TEST(ReadingConfig, WritesNoEmptyListOfIdsAndKnowsItsLastStage) {
    const ReadingPlatformConfig task{.shapeConfig = ReadingShapeConfig{.ShapeIds = {2}}, .sizeConfig = ReadingSizeConfig{}};
    EXPECT_EQ(ToJsonText(task, {.ignoreNulls = true, .omitDefaults = true}),
              R"({"shapeConfig":{"ShapeIds":[2]},"sizeConfig":{}})");
    // Written with default options: the zeros appear, but the empty lists are still left out.
    EXPECT_EQ(ToJsonText(*task.sizeConfig), R"({"Size":0,"EqualSizeObjectId":0})");
    ReadingConfig config;
    // The highest stage stands in the middle, so taking the last level's would fail.
    config.Levels = {LevelOf("a", 1), LevelOf("a", 3), LevelOf("a", 2)};
    EXPECT_EQ(config.GetLastStage(), 3);
}

TEST(ReadingLevelGenerator, GivesEqualGlyphsOneIdAndJoinsThePartsForTheYoungest) {
    ReadingLevelGenerator generator = Generator();
    EXPECT_EQ(TextOf(*generator.Generate(LevelOf("a a | b"))), "a a | b");
    generator.inOnePart = true;
    const auto wanted = generator.Generate(LevelOf("a a | b"))->parts.at(0).wanted;
    // The second "a" used up number 2 before it took over the id of the first, so "b" gets 3. All
    // three are in part 0 because the parts are joined.
    EXPECT_THAT((std::vector{wanted.at(0).Id, wanted.at(1).Id, wanted.at(2).Id}), ElementsAre(1, 1, 3));
    EXPECT_EQ(wanted[0].AudioInfo.GlyphAudioClip, "ah");
}

TEST(ReadingLevelGenerator, ResolvesTasksAgainstEarlierBubbles) {
    // The shapes are random, and a single draw could meet the rules by chance.
    for (int draw = 0; draw < 200; ++draw) {
        const auto wanted = Generate(R"(
            {"sizeConfig": {}, "shapeConfig": {"ShapeIds": [1, 2]}, "colorConfig": {"ColorHex": "#800000"}},
            {"sizeConfig": {"NotEqualSizeObjectIds": [1]}, "shapeConfig": {"ShapeIds": [1, 2], "NotEqualShapeObjectIds": [1]},
             "colorConfig": {"EqualColorShadeObjectId": 1, "NotEqualColorObjectIds": [1]}},
            {"sizeConfig": {"EqualSizeObjectId": 2}, "shapeConfig": {"EqualShapeObjectId": 2},
             "colorConfig": {"EqualColorObjectId": 2, "ColorShadeIds": [2]}})")
                                ->parts[0]
                                .wanted;
        // The first bubble takes size 1, the first of Sizes; the second must avoid it and gets the
        // next.
        EXPECT_EQ(wanted[1].Size, 2);
        // The shapes are 1 and 2 in either order, never the same one twice.
        EXPECT_EQ(wanted[0].ShapeId + wanted[1].ShapeId, 3);
        // The first bubble has shade 2 of the first colour. The second needs shade 2 of another
        // colour, and blue has only one shade, so this green remains.
        EXPECT_EQ(wanted[1].Color, Color::Hex(0x008000));
        // Size, shape and colour all follow the second bubble, so the third also takes over its
        // id, by which shapes match.
        EXPECT_TRUE(wanted[2].Matches(wanted[1]));
        ASSERT_FALSE(wanted[0].Matches(wanted[1])) << "shapes have no glyph, and are not all one for that";
    }
}

TEST(ReadingLevelGenerator, RefusesTasksThatCannotBeMet) {
    // In turn: no platforms, no size rules, a size above 4, a shape that the game lacks, the one
    // listed size already taken by the bubble to avoid, and the colour of a fourth bubble that
    // does not exist.
    for (const char* tasks : {"", "{}", R"({"sizeConfig": {"Size": 5}})", R"({"sizeConfig": {}, "shapeConfig": {"ShapeId": 9}})",
                              R"({"sizeConfig": {}}, {"sizeConfig": {"SizeIds": [1], "NotEqualSizeObjectIds": [1]}})",
                              R"({"sizeConfig": {}, "shapeConfig": {}, "colorConfig": {"EqualColorObjectId": 4}})"})
        EXPECT_FALSE(Generate(tasks)) << tasks;
}

TEST(ReadingLevelGenerator, DistractsAndPractisesWithWhatTheChildHasMet) {
    ReadingLevelGenerator generator = Generator([](ReadingConfig& config) {
        // The fifth level is never behind the child in this test, so what stands only there must
        // not turn up.
        config.Levels = {LevelOf("a"), LevelOf("o"), LevelOf("k o t"), LevelOf("ma ma"), LevelOf("x o | t o k o t")};
        // A variant of the third level, which counts as read along with it.
        config.Levels[2].OtherLevelParts = {LevelOf("t o k").LevelParts};
        config.AlikeLetters = {"ktx"};
        config.WordInfos = {{7, "kot"}, {8, "tok"}, {9, "mama"}};
        for (const char* id : {"8", "9"}) config.ReadingAudioClips.push_back({"word", "Words", id});
    });
    const auto added = [&](int levelsMet) {
        generator.levelsMet = levelsMet;
        std::set<std::string> names;
        // Repeated so that each glyph that may be drawn almost surely is.
        for (int draw = 0; draw < 50; ++draw) {
            const auto level = generator.Generate(LevelOf("k"), Complication::AdditionalBubbles);
            for (const ReadingBubbleInfo& info : level->parts[0].additional) names.insert(info.GlyphName);
        }
        return names;
    };
    const auto practice = [&](const char* glyph) {
        const auto level = generator.GenerateErrorHandlingLevel(glyph);
        return level ? TextOf(*level) : "none";
    };
    EXPECT_THAT(added(0), testing::IsEmpty());
    EXPECT_THAT(practice("a"), "none");
    // Neither letter is in the group of k, so both are drawn at times.
    EXPECT_THAT(added(2), ElementsAre("a", "o"));
    // By now a, o and t could stand beside k, but t shares its group and goes first each time.
    EXPECT_THAT(added(4), ElementsAre("t")) << "it looks alike";
    // The level count of 4 set by the last call of added still holds here and below. Both words
    // contain k and have a clip, so each becomes a part, in random order.
    EXPECT_THAT(practice("k"), AnyOf("k o t | t o k", "t o k | k o t"));
    // This is no word, so it is found through its glyph's clip.
    EXPECT_EQ(practice("a"), "a");
    EXPECT_EQ(practice("ma"), "ma ma");
    // The letter occurs only in the fifth level, which the child has not met.
    EXPECT_EQ(practice("x"), "none");
    generator.inOnePart = true;
    EXPECT_THAT(practice("k"), AnyOf("k o t", "t o k")) << "nobody would read both together";
}

// Its own words are harmless, and so is what this test tells of them.
TEST(UnfitWords, AreReadAcrossBordersInAnyOrderOfBubblesAndInEitherAlphabet) {
    const TemporaryFolder folder;
    std::filesystem::create_directories(folder / "words");
    // "bad", "^nay" and "^тор$"
    ASSERT_TRUE(WriteFile(folder / "words/unfit.txt", "15d51e19b09524d8\nafd50e4e13414cb7\nf8cd21da035994dc"));
    const UnfitWords unfit(Resources({folder.Path()}));
    // The unfit word begins in the first text and ends in the second.
    EXPECT_TRUE(unfit.InRow({"crab", "add"}));
    EXPECT_TRUE(unfit.InRow({"nay"}));
    // The letters are there, but they begin inside "man", and this word counts only at a start.
    EXPECT_FALSE(unfit.InRow({"man", "ay"}));
    EXPECT_TRUE(unfit.InRow({"a", "TOP"})) << "these letters are Latin";
    EXPECT_FALSE(unfit.InRow({"топор"}));
    // A row is read in the order given, and "dab" is harmless.
    EXPECT_FALSE(unfit.InRow({"d", "a", "b"}));
    // Bubbles can be tapped in any order and some left out, so the same letters now count, despite
    // the x.
    EXPECT_TRUE(unfit.AmongBubbles({"d", "x", "a", "b"}));
    EXPECT_TRUE(unfit.AmongBubbles({"о", "р", "т"}));
    EXPECT_FALSE(unfit.AmongBubbles({"да", "ба"}));
}

TEST(ReadingLevelGenerator, ChoosesComplicationsByTheWeightsOfTheStage) {
    const ReadingLevelGenerator generator = Generator([](ReadingConfig& config) {
        config.Levels = {LevelOf("a", 1), LevelOf("a", 2), LevelOf("a", 3), LevelOf("a", 1)};
        config.Levels[3].DontUseComplications = true;
        // Stage 1 gives the second complication 1 part in 4 and the fourth 3 parts in 4. Stage 2
        // has only zeros, and stage 3 has no entry.
        config.ComplicationStageProbabilities = {{1, {0, 1, 0, 3}}, {2, {0, 0}}};
    });
    std::map<Complication, int> counts;
    for (int draw = 0; draw < 1000; ++draw) ++counts[generator.ChooseComplicationType(0)];
    // The margin is more than four standard deviations, about 14 each, so chance hardly ever fails
    // this.
    EXPECT_NEAR(counts[Complication::AdditionalBubbles], 250, 60);
    EXPECT_EQ(counts[Complication::AdditionalBubbles] + counts[Complication::PlatformSoundButtons], 1000);
    // Four ways to get none: weights of zero, a stage without an entry, a level that forbids
    // complications, and an index past the end.
    for (const int level : {1, 2, 3, 4}) EXPECT_EQ(generator.ChooseComplicationType(level), Complication::None) << level;
}

TEST(ErrorsHandler, AsksForPracticeAtTheMistakeAfterItsLimit) {
    const ReadingConfig config = Generator().Config();
    ErrorsHandler errors;
    // The limit is 1, so a first mistake asks for nothing, and bubbles without a glyph do not
    // count even when missed twice.
    for (const char* glyph : {"", "", "o", "a"}) EXPECT_FALSE(errors.HandleWrongBubbleClicked(config, {.GlyphName = glyph}));
    EXPECT_EQ(errors.WrongGlyphName, "a");
    // The second miss of "o" exceeds the limit; the miss of "a" in between does not reset its
    // count.
    EXPECT_TRUE(errors.HandleWrongBubbleClicked(config, {.GlyphName = "o"}));
    // Asking for practice starts the count again, so the next miss is a first one.
    EXPECT_FALSE(errors.HandleWrongBubbleClicked(config, {.GlyphName = "o"}));
    EXPECT_EQ(errors.WrongGlyphName, "a");
}

TEST(VoiceStateController, LetsOnlyAnEqualOrHigherRankSpeak) {
    using State = VoiceStateController::State;
    using enum StandardVoiceType;
    const auto standard = [](StandardVoiceType type) { return State{VoiceType::Standard, type}; };
    const auto hint = [](VoiceHintType type) { return State{.voice = VoiceType::Hints, .hint = type}; };
    const auto idle = [](UnactivityType type) { return State{.voice = VoiceType::Unactivity, .unactivity = type}; };
    // Each row has the voice that is speaking, the one that wants to, and whether it may. Pairs in
    // both directions, as for the two kinds of unactivity, show that the order of ranks is strict.
    const std::tuple<State, State, bool> cases[] = {
        {standard(RegularTutorial), standard(StartLevelSimple), false},
        {standard(RegularTutorial), standard(StartTutorial), true},
        {standard(RegularTutorial), standard(OnEndLevel), true},
        {standard(KeyClaimed), standard(OnEndMinigame), false},
        {standard(OnEndMinigame), standard(OnEndLevel), false},
        {standard(OnEndLevel), {VoiceType::FinalPhrase}, false},
        {hint(VoiceHintType::Button), hint(VoiceHintType::TutorialMistake), false},
        {hint(VoiceHintType::Button), {VoiceType::FinalPhrase}, true},
        {hint(VoiceHintType::Button), {VoiceType::Cheering}, false},
        {idle(UnactivityType::RegularUnactivity), idle(UnactivityType::TutorialUnactivity), false},
        {idle(UnactivityType::TutorialUnactivity), idle(UnactivityType::RegularUnactivity), true},
        {{VoiceType::Cheering}, {VoiceType::BubbleInfo}, false}};
    for (int row = 0; const auto& [first, second, allowed] : cases) {
        // A new one for each row, so that no earlier voice affects the outcome.
        VoiceStateController arbiter;
        bool called = false;
        ASSERT_TRUE(arbiter.ChangeState(first));
        // The callback must run exactly when the change is allowed, so a refused voice sets
        // nothing off.
        EXPECT_EQ(arbiter.ChangeState(second, [&] { called = true; }), allowed) << row;
        EXPECT_EQ(called, allowed) << row++;
    }
}
