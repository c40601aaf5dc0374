#include "app/hosting/WebGlGameDataSaver.h"
#include "app/backend/testing/TestBackend.h"
#include "app/data/DatabaseHandle.h"

using namespace engine;
using namespace app;

namespace {

struct ProgressStore : TestBackend {
    ProgressStore() { SignIn(7); }

    // Leaves nothing of it on the device.
    void PutOnServer(const std::string& game, const char* text, int hour) {
        Send<ComSaveGameData>("save", game, text, 7, At(hour));
        ASSERT_TRUE(Drain());
        RealmDatabase::SaveWebGlGameData("7_" + game, "", 0);
    }
    std::string OnServer(const std::string& game) {
        EXPECT_TRUE(Drain());
        return backEnd.ProgressOf(7, game)["progress"].Plain();
    }
    static std::string OnDevice(const std::string& game) {
        return RealmDatabase::ReadWebGlGameData("7_" + game).Or({}).value_or(RealmDatabase::WebGlGameSave()).data.value_or("");
    }
    // The clock jumps over the wait.
    LoadedProgress LoadInSilence(const std::string& game) {
        server.Misbehave("/v1/*", {.never = true});
        const auto load = saver.LoadProgress(7, game);
        scene.Play(4.9f);
        EXPECT_FALSE(load.Done());
        scene.Play(0.2f);
        server.Behave();
        return load.Answer();
    }

    WebGlGameDataSaver saver;
};

TEST_F(ProgressStore, TheNewerCopyWinsAndIsWrittenToTheOtherSide) {
    const struct {
        const char *game, *local;
        int localHour;
        const char* server;
        int serverHour;
        const char* expected;
    } cases[] = {{"server-newer", "mine", 9, "theirs", 10, "theirs"},
                 {"equal", "mine", 10, "theirs", 10, "theirs"},
                 {"local-newer", "mine", 11, "theirs", 10, "mine"},
                 {"server-empty", "mine", 9, "", 10, "mine"},
                 {"never-sent", "mine", 9, nullptr, 0, "mine"},
                 {"new-device", nullptr, 0, "theirs", 10, "theirs"},
                 {"new-child", nullptr, 0, nullptr, 0, ""}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.game);
        if (one.server) PutOnServer(one.game, one.server, one.serverHour);
        if (one.local)
            RealmDatabase::SaveWebGlGameData(saver.LocalGameId(7, one.game), one.local, At(one.localHour).UnixSeconds());
        const LoadedProgress loaded = scene.Await(saver.LoadProgress(7, one.game));
        EXPECT_TRUE(loaded.serverAnswered);
        EXPECT_EQ(loaded.progress, one.expected);
        EXPECT_EQ(OnServer(one.game), one.expected);
        EXPECT_EQ(OnDevice(one.game), one.expected);
    }
}

TEST_F(ProgressStore, SavesAtOnceOfflineAndTheSameTextOnlyOnce) {
    server.Stop();
    for (int time = 0; time < 2; ++time) EXPECT_TRUE(scene.Await(saver.SaveProgress(7, "maze", "level 2")));
    EXPECT_EQ(Queued(), 1u);
    EXPECT_FALSE(saver.SaveProgress(7, "", "level 2").Answer());
    EXPECT_EQ(scene.Await(saver.LoadProgress(7, "maze")).progress, "level 2");
}

TEST_F(ProgressStore, PlayOnASilentServerNeverOverwritesWhatWasReachedElsewhere) {
    PutOnServer("maze", "level 30", 10);
    for (const char* game : {"maze", "dots"})
        for (const char* reached : {"level 1", "level 2"}) {
            EXPECT_FALSE(LoadInSilence(game).serverAnswered);
            EXPECT_TRUE(scene.Await(saver.SaveProgress(7, game, reached)));
            ASSERT_TRUE(Drain());
            EXPECT_EQ(OnDevice(game), reached);
        }
    WebGlGameDataSaver nextRun;
    EXPECT_TRUE(scene.Await(nextRun.SaveProgress(7, "maze", "level 3"))) << "a game may save before it loads";
    EXPECT_EQ(OnServer("maze"), "level 30");
    EXPECT_EQ(scene.Await(saver.LoadProgress(7, "maze")).progress, "level 30");
    EXPECT_EQ(scene.Await(saver.LoadProgress(7, "dots")).progress, "level 2");
    EXPECT_EQ(OnServer("dots"), "level 2");

    LoadInSilence("dots");
    saver.SaveProgress(7, "dots", "level 3");
    EXPECT_EQ(OnServer("dots"), "level 3");
}

TEST_F(ProgressStore, WeeksOfPlayBeatAnOldCopyAndAFreshStartDoesNotButNoTextIsGone) {
    const auto setAside = [&](const std::string& game) { return OnDevice(game + ":set-aside"); };
    DateTime::SetNow(At(10).AddYears(1));
    for (const bool forWeeks : {false, true}) {
        const std::string game = forWeeks ? "maze" : "dots";
        PutOnServer(game, "level 2", 10);
        LoadInSilence(game);
        ASSERT_TRUE(scene.Await(saver.SaveProgress(7, game, "level 1")));
        DateTime::SetNow(DateTime::UtcNow().AddSeconds(forWeeks ? 14 * 24 * 3600 : 600));
        ASSERT_TRUE(scene.Await(saver.SaveProgress(7, game, "level 30")));
        WebGlGameDataSaver nextRun;
        EXPECT_EQ(scene.Await(nextRun.LoadProgress(7, game)).progress, forWeeks ? "level 30" : "level 2");
        EXPECT_EQ(OnServer(game), forWeeks ? "level 30" : "level 2");
        EXPECT_EQ(setAside(game), forWeeks ? "level 2" : "level 30");
    }
    DateTime::SetNow(std::nullopt);
}

TEST_F(ProgressStore, WhatCannotBeReadIsNotWrittenOver) {
    server.Stop();
    RealmDatabase::SaveWebGlGameData("7_maze", "level 30", 1);
    const auto rename = [](const char* from, const char* to) {
        DatabaseHandle()->Run(Format("ALTER TABLE WebGlGamePersistedData RENAME COLUMN {0} TO {1}", from, to));
    };
    rename("timeStampSeconds", "away");
    EXPECT_EQ(scene.Await(saver.LoadProgress(7, "maze")).progress, "");
    rename("away", "timeStampSeconds");
    EXPECT_TRUE(scene.Await(saver.SaveProgress(7, "maze", "a fresh start")));
    EXPECT_EQ(scene.Await(saver.LoadProgress(7, "maze")).progress, "level 30");
    EXPECT_TRUE(scene.Await(saver.SaveProgress(7, "maze", "level 31")));
    EXPECT_EQ(OnDevice("maze"), "level 31");
}

TEST_F(ProgressStore, AGameThatIsLeftBeforeItsLoadIsAnsweredOverwritesNothing) {
    PutOnServer("maze", "level 30", 10);
    const auto load = saver.LoadProgress(7, "maze");
    saver.SaveProgress(7, "maze", "a fresh start");
    EXPECT_EQ(scene.Await(load).progress, "level 30");
    EXPECT_EQ(OnServer("maze"), "level 30");
}

TEST_F(ProgressStore, AClockThatIsSetBackLosesNoSave) {
    server.Stop();
    const DateTime tomorrow = *DateTime::FromUnixSeconds(DateTime::UtcNow().UnixSeconds() + 24 * 3600);
    RealmDatabase::SaveWebGlGameData("7_maze", "level 1", tomorrow.UnixSeconds());
    Send<ComSaveGameData>("save", "maze", "level 1", 7, tomorrow);
    saver.SaveProgress(7, "maze", "level 2");
    ASSERT_TRUE(server.Start());
    EXPECT_EQ(OnServer("maze"), "level 2");
    EXPECT_EQ(scene.Await(saver.LoadProgress(7, "maze")).progress, "level 2");
}

TEST_F(ProgressStore, AForerunnersProgressMovesOverOnceAlsoOffline) {
    const auto migrate = [&](const char* from, const char* to) {
        const MigratedProgress outcome = scene.Await(saver.MigrateProgress(7, from, to));
        return Format("{0} {1}", outcome.migrated, outcome.progress);
    };
    PutOnServer("old", "abc", 10);
    EXPECT_EQ(migrate("old", "new"), "True abc");
    EXPECT_EQ(OnServer("old"), R"({"progress":"abc","migrationToken":true})");
    saver.SaveProgress(7, "new", "further");
    EXPECT_EQ(migrate("old", "new"), "False further");
    EXPECT_EQ(migrate("never-played", "new"), "False further");

    server.Stop();
    RealmDatabase::SaveWebGlGameData("7_older", R"({"level":4})", 1);
    EXPECT_EQ(migrate("older", ""), R"(True {"level":4})"); // which cannot be saved, so the old copy stays unmarked
    EXPECT_EQ(migrate("older", "newer"), R"(True {"level":4})");
    EXPECT_EQ(migrate("older", "newer"), R"(False {"level":4})");
}

}
