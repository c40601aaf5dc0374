/*
 * Runs a tiny in-app game under a test host and follows it from its record and configuration to
 * the way it leaves. Lesson plays one session, collects its key and quits as won; the tests vary
 * the host's record and configuration before the start and then read the host's ways out. The last
 * test needs no game: it drives the session's clock by hand.
 */
#include "games/shared/lessons/MiniGameManager.h"
#include "engine/scene/Components.h"
#include "games/shared/Shared.h"
#include "games/shared/hero/HeroController.h"
#include "games/shared/lessons/KeyCollector.h"
#include "games/shared/lessons/ShapeInfo.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/testing/GameTest.h"
#include "games/shared/testing/Leaving.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;
using testing::ElementsAre;

namespace lesson_test {

struct Config {
    void Describe(JsonMembers& members) { members("Stage", Stage); }
    int Stage = 0;
};

// Waits for its session's end, and hands out the key.
struct Lesson : MiniGameManager {
    Task<bool> PrepareToRun(std::shared_ptr<kit::IProgressProvider> provider) override {
        // Must come first: the base stores the provider that GetConfig asks on the next line.
        co_await MiniGameManager::PrepareToRun(provider);
        config = co_await GetConfig<Config>();
        // With `needsConfig` off the game runs even without a configuration; with it on, an
        // unreadable one gives false and the host refuses the game.
        co_return config || !needsConfig;
    }
    void Run() override { Play(); }
    // Needs a configuration that was read.
    int GetAnalyticsLevelId() const override { return config->Stage; }
    Task<> Play() {
        StartSession(kit::FunnyMathProgress());
        if (KeyCollectorInstance::IsGemAvailable(*ProgressProvider)) key.SpawnKey(*object);
        co_await Until([this] { return session.IsSessionEnded(); });
        key.CollectKey();
        // Gives the spark time to reach the hero before the game quits.
        co_await Seconds(3);
        QuitScene(true, key.KeySprite);
    }

    bool needsConfig = false;
    std::optional<Config> config;
    KeyCollectorInstance key;
};

kit::Game Game() {
    // Lesson exists for these tests alone, so it is registered here next to the shared components.
    return {"mg:Math", {"games/shared/test-resources", "games/shared/resources"}, "Lesson", "mock_dto", [](Components& known) {
                AddSharedComponents(known);
                known.Add<Lesson>();
            }};
}

struct InAppGame : GameTest {
    InAppGame() : GameTest(Game()) { host->config = Json::Members{{"Stage", 4}}; }
    // The given record is merged over the host's own before the start, so a test names only the
    // members it changes.
    Lesson& Start(const std::string& record = "{}") {
        host->record.Merge(*Json::Parse(record));
        host->Start();
        game.Play(0.1f);
        return *game.Find<Lesson>();
    }
};

TEST_F(InAppGame, EndsAfterItsSessionWithTheKeyWhoseSparkReachesTheHero) {
    // The session is cut to 2 seconds, and the language "rus" is expected to come out as "ru".
    Lesson& lesson = Start(R"({ "language": "rus", "webgame": { "gameParams": { "sessionSeconds": 2 } } })");
    EXPECT_EQ(lesson.GetAnalyticsLevelId(), 4);
    EXPECT_EQ(Visit::Of(lesson).Language(), "ru");
    int questions = 0;
    // The event belongs to the class and outlives the game, so the subscription is kept in a local
    // that ends with the test.
    const Subscription asking = kit::MiniGameBase::QuestionClicked.Subscribe([&] { ++questions; });
    game.Tap(At("Help/Question"));
    EXPECT_EQ(questions, 1);

    // The hero reacts after the 2 seconds of the session, the key's click and the spark's flight.
    // Lesson is then still within its 3 seconds of waiting, so it has not left yet.
    EXPECT_TRUE(game.PlayUntil([&] { return game.Find<HeroController>()->ActionType == HeroActionType::TapAction; }, 5));
    EXPECT_FALSE(Left());
    game.Play(5);
    EXPECT_THAT(host->WaysOut(), ElementsAre("in_app.won"));
    EXPECT_EQ(host->reward.Name(), "key");
    EXPECT_FALSE(game.Find<MiniGameKey>());
    EXPECT_FALSE(game.Find<Bullet>());
}

TEST_F(InAppGame, ThePauseHoldsItsVoiceAndEveryShapeHasAName) {
    Lesson& lesson = Start(R"({ "webgame": { "gameParams": { "account": false } } })");
    EXPECT_FALSE(game.Find<MiniGameKey>());
    const auto& shapes = ShapeInfosDatabase::Of(lesson);
    // Asks for the voice of every shape in the database, which also leaves plenty to say for the
    // pause below.
    for (const ShapeInfo& shape : shapes.ShapeInfos) Voice::Of(lesson).Say(shape.voice);
    EXPECT_TRUE(shapes.GetShapeInfoById(14)->isArrow);
    EXPECT_FALSE(shapes.GetShapeInfoById(0));
    host->SetPaused(true);
    // Five paused seconds leave the voice speaking, yet five running ones are enough to finish, so
    // the pause really held it.
    game.Play(5);
    EXPECT_TRUE(Voice::Of(lesson).Speaking());
    host->SetPaused(false);
    game.Play(5);
    EXPECT_FALSE(Voice::Of(lesson).Speaking());
}

TEST_F(InAppGame, RefusesToRunOnAConfigurationThatCannotBeRead) {
    // A list cannot be read as the number Stage, so GetConfig gives none.
    host->config = Json::Members{{"Stage", Json::List{}}};
    host->Start();
    // Set after the start but before time runs on, so that PrepareToRun finds it when it gives its
    // answer.
    game.Find<Lesson>()->needsConfig = true;
    game.Play(1);
    EXPECT_THAT(host->WaysOut(), ElementsAre("in_app.refused"));
}

TEST(InAppLeaving, EndsWell) {
    ExpectLeavingEndsWell(Game(), "eng");
}

TEST(SessionTime, GrowsWithTheSessionsPlayedWithinItsLimits) {
    struct Case {
        kit::MinigameSessionConfig config;
        int sessions;
        float last, ends;
    };
    TestScene game;
    Clock& clock = game.scope->GetClock();
    // Each case gives the limits, the sessions played, the last duration and the second at which
    // the session should end. For 146.3 it must still run at 146.2 and be over at 146.4.
    for (const Case& one : {Case{kit::usualSessionConfig, 0, 0, 120},
                            {kit::usualSessionConfig, 10, 0, 146.3f},
                            {kit::usualSessionConfig, 47, 100, 200},
                            {{50, 20, 2}, 0, 0, 20}}) {
        kit::SyntaxProgress progress;
        progress.SessionCount = one.sessions;
        MinigameSessionController session;
        session.Initialize(clock, progress, one.config, one.last);
        clock.time += one.ends - 0.1;
        EXPECT_FALSE(session.IsSessionEnded()) << one.ends;
        clock.time += 0.2;
        // A second Initialize must not begin the time anew: the session still counts as ended.
        session.Initialize(clock, progress, one.config, 0);
        EXPECT_TRUE(session.IsSessionEnded()) << one.ends;
    }

    // Half of 131.4 seconds is done, so 65.7 are left, shown as 1:05. Doubling the speed halves
    // that to 32.85, and 65.7 of the new total of 98.55 is two thirds.
    Timer timer(clock, 131.4f, 0.5f);
    EXPECT_EQ(timer.LeftString(), "1:05");
    timer.Speedup(2);
    EXPECT_NEAR(timer.Left(), 32.85, 0.01);
    EXPECT_NEAR(timer.GetCompletePercent(), 2 / 3., 0.01);
}

}
