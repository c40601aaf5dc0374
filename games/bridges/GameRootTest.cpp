/*
 * Plays whole visits against a test host. A test sets the host's record and saved progress, starts
 * the game, lets a simulated child solve levels, and then checks the events, the progress and the
 * sounds that came of it. What PlayLevel returns is the text of the level just played, so it also
 * proves which level came. The last test goes through the course in thirds, in both languages.
 */
#include "devserver/DevServer.h"
#include "engine/scene/Scope.h"
#include "engine/sound/Mixer.h"
#include "games/bridges/BridgesCourse.h"
#include "games/bridges/Games.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/sound/RemoteSounds.h"
#include "games/shared/testing/GameTest.h"
#include "games/shared/testing/WordsChild.h"
#include "games/shared/tuning/DeveloperButtons.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;
using namespace bridges;
using testing::ElementsAre;

namespace {

struct BridgesVisit : GameTest {
    BridgesVisit() : GameTest(Games().front()) {}

    // Without an argument the host keeps the progress it has, so a second Start after ComeAgain
    // goes on from what was saved.
    void Start(const std::string& progress = "") {
        if (!progress.empty()) host->SetProgress(progress);
        host->Start();
        ASSERT_TRUE(child.Wait());
    }
    // Looks from the newest message backwards. One with a step must have been sent before, for the
    // result is dereferenced at once.
    Json LastEvent() const {
        const auto last = std::ranges::find_if(host->messages.rbegin(), host->messages.rend(),
                                               [](const Json& message) { return Contains(message.Compact(), "Step"); });
        return *last;
    }
    bool HandShown() const { return At("TapHint").Get<Hand>().Shown(); }

    WordsChild child{game};
};

}

TEST_F(BridgesVisit, TeachesItselfReportsAndGoesOnWhereTheChildLeft) {
    Start();
    EXPECT_TRUE(game.PlayUntil([&] { return HandShown(); }, 10));
    // Far longer than the hint took to appear, so one that hides after a while would be noticed.
    game.Play(10);
    EXPECT_TRUE(HandShown()) << "the first hint stays";
    EXPECT_THAT(child.PlayLevel(), testing::AnyOf("m", "o", "p"));
    EXPECT_FALSE(HandShown());
    EXPECT_EQ(child.PlayLevel(), "") << "a shape";
    PressBack(); // while the bridge slides
    // Two levels give two rounds of Achieved 200, Achieved 300 and GameEnd, but GameStart comes
    // once, with the scene.
    EXPECT_THAT(host->Events(), ElementsAre("GameStart", "Achieved 200", "Achieved 300", "GameEnd", "Achieved 200",
                                            "Achieved 300", "GameEnd", "Exit"));
    // The event's parameters are JSON within JSON, so their quotes are escaped; without the
    // backslashes they compare as plain text.
    EXPECT_THAT(Replace(LastEvent().Compact(), "\\", ""),
                testing::HasSubstr(R"("CheckPoint":"300","Stage":1,"Level":1,"Step":2)"));
    EXPECT_EQ(host->properties["Status"], "Finished");
    EXPECT_EQ(host->WaysOut().size(), 1u);
    // Two levels were played, yet the saved place is 1, and from there the next visit goes on.
    EXPECT_EQ(host->Progress()["LastLevelId"], 1);

    ComeAgain();
    Start();
    EXPECT_THAT(TextOf(child.Scene().Level()), testing::AnyOf("m o m", "p o p"));
}

TEST_F(BridgesVisit, ReadsTheWordWithAClipFromTheContentHost) {
    host->record.Set("language", "RU");
    Start(R"({"LastLevelId": 19})");
    EXPECT_EQ(child.PlayLevel(), "к и т");
    // Asks the mixer anew at each call, for the clips change while the test waits.
    const auto sounding = [&] { return game.Get<Mixer>().Sounding(); };
    EXPECT_TRUE(game.WaitUntil([&] { return Contains(Join(sounding(), " "), "words/kit"); }));
    EXPECT_THAT(sounding(), testing::Contains(testing::HasSubstr("music_music01")));
    // A clip whose name has a letter outside ASCII; the check below then makes sure that no
    // message about the connection was sent.
    game.Await(RemoteSounds::Of(*host->scope).Prepare(Channel::Voice, {"letter_sounds/ё"}));
    EXPECT_THAT(host->Ids(), testing::Not(testing::Contains(testing::ContainsRegex("[cC]onnection"))));
}

TEST_F(BridgesVisit, InAnOutageThePackagedClipsReadTheWordAndPraise) {
    host->record.Set("language", "rus");
    // Only the clips under this path fail; other addresses still answer.
    host->Content().Misbehave("/sounds-storage/*", {.status = 503});
    Start(R"({"LastLevelId": 19})");
    EXPECT_EQ(child.PlayLevel(), "к и т");
    game.Play(3);
    // A letter, the word, the praise, an effect, the music and the ambience: each must have been
    // heard at some time, not all at once.
    for (const char* clip : {"к", "kit", "victory_screen", "fx_sfx01", "music_music01", "ambient_ambient01"})
        EXPECT_THAT(game.Get<Mixer>().Played(), testing::Contains(testing::Field(&PlayedSound::clip, testing::HasSubstr(clip))))
            << clip;
    EXPECT_EQ(host->Count("game.bi.show_connection_error_popup"), 0) << "nothing is missing";
}

TEST_F(BridgesVisit, AnIdleChildGetsTheHandAndMistakesBringPractice) {
    Start(R"({"LastLevelId": 22})"); // "f a n | f u n"
    // Not within 9 seconds, but within the 2 that follow: the hand comes after 9 to 11 idle
    // seconds.
    EXPECT_FALSE(game.PlayUntil([&] { return HandShown(); }, 9));
    EXPECT_TRUE(game.PlayUntil([&] { return HandShown(); }, 2));
    child.FillPart();
    child.Swipe();
    // These three mistakes make "f" the letter to practise, which is checked below in the saved
    // progress.
    for (int tap = 0; tap < 3; ++tap) child.TapWrong();
    EXPECT_TRUE(game.PlayUntil([&] { return TimesPlayed("need") > 0; })) << "the right letter is told";
    child.PlayLevel();
    EXPECT_EQ(host->Progress()["WrongGlyphName"], "f");
    // The practice level comes between two levels of the course: both its words begin with "f",
    // and the dot stands for the bar between them.
    EXPECT_THAT(child.PlayLevel(), testing::MatchesRegex("f [a-z ]+ . f [a-z ]+"));
    EXPECT_EQ(child.PlayLevel(), "m u d | m u g");
}

TEST_F(BridgesVisit, WhoLooksOnIsToldEverMoreSeldomAndShownAsOftenAsBefore) {
    Start(R"({"LastLevelId": 22})");
    int shown = 0, told = 0;
    // Each of the 16 rounds waits up to 10.1 seconds for the hand and plays 5 more. The hand has
    // to come in every round, the spoken hint only 5 times in all.
    for (int ten = 0; ten < 16; ++ten) {
        game.Get<Mixer>().ForgetPlayed();
        // The bool counts as 1 when the hand came in time, as 0 otherwise.
        shown += game.PlayUntil([&] { return HandShown(); }, 10.1f);
        game.Play(5);
        told += TimesPlayed("tutorial_1") + TimesPlayed("tutorial_2") + TimesPlayed("tutorial_10");
    }
    EXPECT_EQ(shown, 16);
    EXPECT_EQ(told, 5);
}

TEST_F(BridgesVisit, TheViewStaysWideUntilTheSwipe) {
    game.screenSize = {1024, 768};
    host->record.Set("language", "rus");
    Start(R"({"LastLevelId": 119})");
    game.Play(5);
    EXPECT_GT(Camera::Main()->size, 7);
    for (const auto& bubble : child.Scene().bubbles->GetBubbles()) EXPECT_TRUE(child.Sees(*bubble));
    child.PlayLevel();
    // Compares floats exactly, so the camera has to arrive at 6.45 and not merely come near it.
    EXPECT_TRUE(game.PlayUntil([] { return Camera::Main()->size == 6.45f; }, 2));
}

TEST_F(BridgesVisit, WithoutAListOfSoundsOrWithAnOldOneThePackagedOnesAreHeard) {
    host->Content().Serve("/main-cdn/audio/old.json", "[]");
    // In turn no address, a host that does not exist, a JSON file that is no list of sounds, and a
    // list that is an empty array.
    for (const char* address :
         {"", "content://nowhere.json", "content://BridgesGame/game_config_eng.json", "main-cdn://audio/old.json"}) {
        host->record.Merge(Json::Members{{"remoteConfig", Json::Members{{"audioUrls", Json::Members{{"eng", address}}}}}});
        Start();
        child.PlayLevel();
        EXPECT_TRUE(game.PlayUntil([&] { return TimesPlayed("music_music01") > 0; })) << address;
        EXPECT_THAT(host->Ids(), testing::Not(testing::Contains(testing::ContainsRegex("[cC]onnection"))));
        // Ends this visit, so that the next address is read by a new one.
        ComeAgain();
    }
}

TEST_F(BridgesVisit, DevelopersSkipALevel) {
    // Must be set before Start, because Run looks at it once, when it decides whether to set up
    // the testing controls.
    host->record.Set("dev", true);
    Start(R"({"LastLevelId": 2, "AdditionalLevelIds": [2]})");
    // GoTo drops the additional level 2 and moves from place 2 to 3, so the next level played is
    // the one at 3.
    game.Tap(*game.Find<DeveloperButtons>()->object->At("UnlockNext"));
    EXPECT_THAT(child.PlayLevel(), testing::AnyOf("t o p", "p o t"));
    // One for the first scene and one for the scene loaded after the skip.
    EXPECT_EQ(std::ranges::count(host->Events(), "GameStart"), 2);
}

struct BridgesCourseOf : BridgesVisit, testing::WithParamInterface<std::tuple<const char*, int>> {};

// On the narrowest screen, a third of the course at a time, with all additional levels.
TEST_P(BridgesCourseOf, CanBeWonLevelByLevelAndGoesRound) {
    const auto [language, first] = GetParam();
    game.screenSize = {1024, 768};
    host->record.Set("language", language);
    // The doubled braces are how Format writes single ones; {0} is the place to begin at.
    Start(Format(R"({{"LastLevelId": {0}}})", first));
    host->scope->frameRate = 10;
    const auto reached = [&] { return host->Progress()["LastLevelId"].AsInteger(); };
    // Additional levels are played without moving the saved place, so 45 places may take more than
    // 45 levels; 100 is the limit. The loop also ends when the place falls below the first, which
    // means that the course has begun again.
    for (int level = 0; level < 100 && !HasFailure() && reached() >= first && reached() < first + 45; ++level) child.PlayLevel();
    // From 0 and 45 the run ends at exactly 45 and 90. From 90 the course ends before 135 and goes
    // round, so the place is then a low one.
    EXPECT_TRUE(first < 90 ? reached() == first + 45 : reached() < 45) << reached();
    EXPECT_LE(host->Progress()["ComplicationTutorialInfos"].Items().size(), 12u) << "each is listed once";
}

// Two languages times three beginnings make six runs.
INSTANTIATE_TEST_SUITE_P(Both, BridgesCourseOf, testing::Combine(testing::Values("rus", "eng"), testing::Values(0, 45, 90)));
