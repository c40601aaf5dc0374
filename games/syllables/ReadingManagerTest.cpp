/*
 * Plays whole sessions of the first game in the list with a simulated child that taps and swipes,
 * and checks what is heard, shown and saved. Start merges a test's record into the host's and
 * waits until the child can act. Tests that must act earlier, or that expect a refusal, start the
 * host themselves.
 */
#include "games/syllables/ReadingManager.h"
#include "engine/scene/Scope.h"
#include "engine/sound/Mixer.h"
#include "games/shared/lessons/hints/DimmingVisuals.h"
#include "games/shared/testing/GameTest.h"
#include "games/shared/testing/WordsChild.h"
#include "games/syllables/Games.h"

using namespace engine;
using namespace shared;
using namespace syllables;
using testing::ElementsAre;

namespace {

struct ReadingSession : GameTest {
    ReadingSession() : GameTest(Games().front()) {}

    void Start(const std::string& record) {
        host->record.Merge(*Json::Parse(record));
        host->Start();
        ASSERT_TRUE(child.Wait());
    }
    ReadingManager& Manager() const { return *game.Find<ReadingManager>(); }
    int Said(const std::string& id) const { return TimesPlayed(id); }
    // Counts from the moment of the call, so an earlier playing of the same id does not satisfy
    // it.
    bool Hears(const std::string& id, float seconds = 15) {
        return game.PlayUntil([&, before = Said(id)] { return Said(id) > before; }, seconds);
    }

    WordsChild child{game};
};

}

TEST_F(ReadingSession, ReadsWhatIsBuiltAndEndsAtTheFirstLevelsEndAfterItsTime) {
    Start(R"({"childAge": "Age_5_6", "webgame": {"gameParams": {"sessionSeconds": 25, "account": false}}})");
    // Without its spaces the text is the id of the word's sound, as "s un" gives "sun".
    const std::string word = Replace(child.PlayLevel(), " ", "");
    EXPECT_TRUE(Hears(word));
    EXPECT_EQ(Said("build_(standard)_build_s_29"), 1) << word << " is a word, not some letters";
    child.FillPart();
    // The time runs out inside a level, which must still be played to its end.
    game.Play(25);
    EXPECT_FALSE(Left());
    child.PlayLevel();
    game.Play(15);
    EXPECT_THAT(host->WaysOut(), ElementsAre("in_app.won"));
    EXPECT_EQ(Manager().Progress().SessionCount, 1);
}

TEST_F(ReadingSession, TheLastPraiseIsHeardWhateverIsStillBeingSaid) {
    Start(R"({"webgame": {"gameParams": {"level": 2, "sessionSeconds": 1, "account": false}}})");
    child.FillPart();
    // The reminder to swipe, given when a full part is left alone. The swipe then falls into
    // speech, and the level it ends is the last, since the session lasts one second.
    ASSERT_TRUE(Hears("tutorial_bridges_tutorial_bridges_6"));
    child.Swipe(); // shapes, so there is no word to read
    ASSERT_TRUE(game.PlayUntil([&] { return Left(); }, 15));
    EXPECT_THAT(game.Get<Mixer>().Played(),
                testing::Contains(testing::Field(&PlayedSound::clip, testing::HasSubstr("victory_screen"))));
}

TEST_F(ReadingSession, MistakesAreAnsweredAndBringPractice) {
    Start(R"({"childAge": "Age_5_6"})");
    game.Play(5);
    const std::string first = child.Scene().GetActivePlatformAnimated()->BubbleInfo().GlyphName;
    child.TapWrong();
    EXPECT_TRUE(Hears("instructions_instructions_s_1"));
    EXPECT_TRUE(Hears(first));
    // At two mistakes the tutorial controller's Update calls PlayMistake, which pulses the right
    // bubble.
    child.TapWrong();
    EXPECT_TRUE(
        game.PlayUntil([&] { return child.Scene().GetRightBubble()->object->Get<TutorialVisualAnimation>().Active(); }, 6));
    child.TapWrong();
    child.PlayLevel();
    // The spaces on both sides make the glyph match as a whole, so that s would not be found in
    // sh.
    EXPECT_THAT(" " + child.PlayLevel() + " ", testing::HasSubstr(" " + first + " ")) << "it is practised";
    // Two levels were finished, but practice leaves the index alone, so it rose only once.
    EXPECT_EQ(Manager().Progress().LastLevelIndex, 40);
}

TEST_F(ReadingSession, WhoOnlyLooksOnIsSpokenToBeforeLong) {
    Start(R"({"childAge": "Age_5_6", "webgame": {"gameParams": {"sessionSeconds": 9999}}})");
    // Nothing is touched, so the tutorial controller's idle time adds up whenever the voice is
    // free.
    EXPECT_TRUE(game.PlayUntil(
        [&] {
            return std::ranges::any_of(game.Get<Mixer>().Played(),
                                       [](const PlayedSound& sound) { return Contains(sound.clip, "downtime"); });
        },
        60));
}

TEST_F(ReadingSession, EveryTappedLetterIsHeardWhateverElseIsBeingSaid) {
    Start(R"({"childAge": "Age_5_6", "webgame": {"gameParams": {"sessionSeconds": 9999}}})");
    for (int part = 0; part < 12; ++part) {
        while (child.Wait() && !child.Scene().IsPartCompleted()) {
            const std::string glyph = child.Scene().GetRightBubble()->BubbleInfo().GlyphName;
            // Counted before the tap, since the same glyph may have been heard earlier.
            const int before = Said(glyph);
            game.Tap(*child.Scene().GetRightBubble()->object);
            EXPECT_TRUE(glyph.empty() || game.PlayUntil([&] { return Said(glyph) > before; }, 2)) << glyph;
            // So short that the next tap can fall into the sound of this one.
            game.Play(0.3f);
        }
        child.Swipe();
    }
}

TEST_F(ReadingSession, ANewLetterIsSoundedOutAndTheQuestionButtonPoints) {
    Start(R"({"webgame": {"gameParams": {"level": 20}}})"); // "*f ish"
    EXPECT_TRUE(Hears("f"));
    EXPECT_TRUE(game.PlayUntil([&] { return bool(game.Find<TutorialVisualTap>()); }, 3));
    ASSERT_TRUE(game.PlayUntil([&] { return !game.Find<TutorialVisualTap>(); }, 8));
    game.Tap(At("Help/Question"));
    game.Tap(At("Help/Question"));
    EXPECT_EQ(game.FindAll<TutorialVisualTap>().size(), 1u);
    // Once in the introduction and once for the button. The second press finds the hint still
    // pointing and does nothing more.
    EXPECT_EQ(Said("f"), 2);
}

TEST_F(ReadingSession, TheGuidedDayExplainsBeforeTheFirstBubbleCanBeTapped) {
    host->record.Merge(*Json::Parse(R"({"webgame": {"gameParams": {"tutorialDay": true}}})"));
    host->Start();
    game.Play(2);
    // The bubble is locked until the first tip has been heard, so this tap must not take it.
    game.Tap(*child.Scene().GetRightBubble()->object);
    EXPECT_TRUE(child.Scene().GetRightBubble());
    for (int level = 0; level < 3; ++level) child.PlayLevel();
    EXPECT_EQ(Said("tips_bridges_tips_bridges_5"), 1);
    EXPECT_TRUE(Hears("tutorial_bridges_tutorial_bridges_7"));
}

TEST_F(ReadingSession, PatternsAreExplainedOnceAndASoundButtonSaysWhatItWants) {
    ReadingConfig config;
    config.Levels = {LevelOf("a"), LevelOf("a"), LevelOf("a", 2)};
    // Each stage puts all its weight on one complication, so the choice is not left to chance.
    config.ComplicationStageProbabilities = {{1, {0, 0, 1, 0}}, {2, {0, 0, 0, 1}}};
    config.AgeCategoryStartLevels = {{common::AgeCategoryV2_0::Age_3_4, 1}};
    config.GlyphInfos = {{1, "a"}};
    config.ReadingAudioClips = {{"letter_sounds/a", "Glyphs", "1"}};
    host->config = ToJson(config);
    Start("{}");
    for (int level = 0; level < 2; ++level) {
        child.Wait();
        game.Play(15);
        child.PlayLevel();
    }
    // The second level finds the complication already noted in the progress, and does not explain
    // it again.
    EXPECT_EQ(Said("tutorial_bridges_tutorial_bridges_10"), 1);

    EXPECT_TRUE(Hears("tips_bridges_tips_bridges_3", 40)) << "the reminder";
    const int before = Said("a");
    game.Tap(child.Scene().GetActivePlatformAnimated()->SlotButton());
    EXPECT_EQ(Said("a"), before + 1) << "also while the reminder is spoken";
    // Once the button is pressed, the controller's Update returns before it reaches the reminder.
    EXPECT_FALSE(Hears("tips_bridges_tips_bridges_3", 20));
}

TEST_F(ReadingSession, RefusesAConfigurationWithoutALevelThatWorks) {
    // The level asks for a glyph that the configuration does not describe, so no level can be made
    // and PrepareToRun gives false.
    host->config = *Json::Parse(R"({"Levels": [{"LevelParts": [{"PlatformInfos": [{"GlyphName": "a"}]}]}]})");
    host->Start();
    game.Play(1);
    EXPECT_THAT(host->WaysOut(), ElementsAre("in_app.refused"));
}

TEST_F(ReadingSession, DevelopersJumpToAnyLevelAtAnyMoment) {
    Start(R"({"childAge": "Age_4_5"})");
    child.PlayLevel();
    Manager().LoadLevel(46); // while the bridge slides
    // There is no level 0, so this changes nothing and level 46 stays.
    Manager().LoadLevel(0);
    EXPECT_EQ(TextOf(child.Scene().Level()), "s un | r un");
    Manager().RestartLevel();
    Manager().SetError("un");
    EXPECT_EQ(child.PlayLevel(), "s un | r un");
    EXPECT_THAT(child.PlayLevel(), testing::HasSubstr("un"));
}

struct ReadingCourseOf : ReadingSession, testing::WithParamInterface<std::tuple<const char*, int>> {};

// On the narrowest screen, a third of the course at a time.
TEST_P(ReadingCourseOf, CanBeWonLevelByLevel) {
    const auto [language, first] = GetParam();
    game.screenSize = {1024, 768};
    // Doubled braces come out of Format as single ones, and only {0} is filled in.
    Start(Format(R"({{"language": "{0}", "webgame": {{"gameParams": {{"sessionSeconds": 9999}}}}}})", language));
    host->scope->frameRate = 10;
    Manager().LoadLevel(first + 1);
    for (int index = first; index < first + 45 && !HasFailure(); ++index) child.PlayLevel();
    // Fewer than 45, because not every level raises the index: an unfinished tutorial level comes
    // twice, and past the last level the index stands still.
    EXPECT_GE(Manager().Progress().LastLevelIndex, first + 35);
}

// Two languages and three starting points make six runs, which begin at the indices 0, 45 and 90.
INSTANTIATE_TEST_SUITE_P(Both, ReadingCourseOf, testing::Combine(testing::Values("rus", "eng"), testing::Values(0, 45, 90)));
