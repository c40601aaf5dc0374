/*
 * Runs the progress saver and ProgressCopies against a test server and the device's database, to
 * pin down which copy of a game's progress survives. Progress lives in two places, the server's
 * record and the device's row under "7_" plus the game, and the device also keeps the text its
 * copy went on from. A typical test fills both sides, loads or saves through the saver, lets the
 * queue drain and compares the two. That third text decides whether a lower level is a new
 * beginning or a stale copy.
 */
#include "app/hosting/WebGlGameDataSaver.h"
#include "app/backend/ProgressCopies.h"
#include "app/backend/testing/TestBackend.h"
#include "app/data/DatabaseHandle.h"

using namespace engine;
using namespace app;

namespace {

struct ProgressStore : TestBackend {
    ProgressStore() { SignIn(7); }

    // Leaves nothing of it on the device.
    void PutOnServer(const std::string& game, const std::string& text, int hour) {
        Send<ComSaveGameData>("save", game, text, 7, At(hour));
        // In a helper, a failed ASSERT leaves only the helper: the test itself goes on, with its
        // failure recorded.
        ASSERT_TRUE(Drain());
        RealmDatabase::SaveWebGlGameData("7_" + game, "", 0);
    }
    std::string OnServer(const std::string& game) {
        // Saves still in the queue have to arrive first, or the record would be read before they
        // count.
        EXPECT_TRUE(Drain());
        return backEnd.ProgressOf(7, game)["progress"].Plain();
    }
    // Only the inner {0} is filled in, the outer braces stay: Level(5) gives {"level":5}.
    static std::string Level(int level) { return Format(R"({"level":{0}})", level); }
    static std::string OnDevice(const std::string& game) {
        // A failed read, a missing row and a row without data all come out as "", so a test that
        // expects "" cannot tell them apart.
        return RealmDatabase::ReadWebGlGameData("7_" + game).Or({}).value_or(RealmDatabase::WebGlGameSave()).data.value_or("");
    }
    // The clock jumps over the wait.
    LoadedProgress LoadInSilence(const std::string& game) {
        // The load must still be waiting after 4.9 seconds and have given up after 5.1, so its
        // limit lies between the two. Answer() is taken without awaiting, which needs the load to
        // be done by then. The server behaves again before the return, so what the test saves next
        // can arrive.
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

// In each row, "continues" is the text from which the device's copy has grown. In
// "began-anew-here" it equals the server's text, so the device's level 6 beats the server's 30. In
// "began-anew-elsewhere" it equals the device's own text, so the server's 6 wins. In
// "both-went-on" it is level 5 and matches neither, so the two are merged into level 30 with
// "last" as "b".
TEST_F(ProgressStore, ACopyGivesWayToWhatHasGrownFromItAndTwoThatBothWentOnAreMerged) {
    const char *far = R"({"level":30,"last":"a"})", *near = R"({"level":6,"last":"b"})", *old = R"({"level":5})";
    const struct {
        const char *game, *continues, *local, *server, *expected;
    } cases[] = {{"new-device", nullptr, nullptr, far, far},
                 {"new-child", nullptr, nullptr, nullptr, ""},
                 {"never-sent", nullptr, far, nullptr, far},
                 {"lost-by-the-server", far, far, nullptr, far},
                 {"began-anew-here", far, near, far, near},
                 {"began-anew-elsewhere", far, far, near, near},
                 {"both-went-on", old, far, near, R"({"level":30,"last":"b"})"},
                 {"of-an-earlier-version", nullptr, near, far, R"({"level":30,"last":"b"})"}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.game);
        const std::string key = saver.LocalGameId(7, one.game);
        // Goes before the device's row is written, because PutOnServer blanks that same row at its
        // end.
        if (one.server) PutOnServer(one.game, one.server, 10);
        RealmDatabase::SaveWebGlGameData(
            key, RealmDatabase::WebGlGameSave{one.local ? std::optional<std::string>(one.local) : std::nullopt, 1,
                                              one.continues ? std::optional<std::string>(one.continues) : std::nullopt, 1});
        const LoadedProgress loaded = scene.Await(saver.LoadProgress(7, one.game));
        EXPECT_TRUE(loaded.serverAnswered);
        EXPECT_EQ(loaded.progress, one.expected);
        // Nothing in this loop calls SaveProgress, so the load alone has to bring the outcome to
        // the server as well as to the device.
        EXPECT_EQ(OnServer(one.game), one.expected);
        EXPECT_EQ(OnDevice(one.game), one.expected);
    }
}

// Home from a journey: both look before either has sent.
TEST_F(ProgressStore, TwoDevicesThatComeOnlineAtOnceEndUpWithWhatBothHaveReached) {
    GameProgressResponse server;
    // Each text put on this make-believe server is dated a second after the one before, as
    // successive saves would be.
    const auto put = [&](const std::string& text) {
        server.Progress = text;
        server.SavedAt = server.SavedAt.AddSeconds(1);
    };
    const auto reached = [](const std::string& device) { return ProgressCopies::Read(device)->data.value(); };
    // Two keys in the one database play the two devices. Both first meet the same old text, which
    // gives them a common starting point.
    const std::string devices[] = {"7_maze", "8_maze"}, old = R"({"sums":5,"words":5})";
    put(old);
    for (const std::string& device : devices) ProgressCopies::Meet(device, server);
    ProgressCopies::Keep(devices[0], R"({"sums":30,"words":5})", old);
    ProgressCopies::Keep(devices[1], R"({"sums":5,"words":6})", old);
    // Meet takes the server's answer into the device's copy, and returns true if the device then
    // has something to send.
    for (const std::string& device : devices) EXPECT_TRUE(ProgressCopies::Meet(device, server));
    // The second put writes over the first, so the server is left with sums 5 and words 6, and the
    // 30 is missing.
    for (const std::string& device : devices) put(reached(device));
    // The first device meets 5 and 6, merges them with its own 30 and 5 into 30 and 6, and sends
    // that. The second then meets 30 and 6 and takes it over.
    for (const std::string& device : devices)
        if (ProgressCopies::Meet(device, server)) put(reached(device));
    for (const std::string& device : devices) EXPECT_EQ(reached(device), R"({"sums":30,"words":6})");
    EXPECT_EQ(server.Progress, R"({"sums":30,"words":6})");

    // A save that was long on its way has not seen what it writes over, though it is dated later.
    server.SavedAt = DateTime::UtcNow();
    put(R"({"sums":31,"words":6})");
    ProgressCopies::Meet(devices[0], server);
    // This text has words 7 but not the sums 31 that the first device has just met. Its later date
    // must not make it win whole, so the merge keeps 31 and 7.
    put(R"({"sums":30,"words":7})");
    EXPECT_TRUE(ProgressCopies::Meet(devices[0], server));
    EXPECT_EQ(reached(devices[0]), R"({"sums":31,"words":7})");

    // What goes down on purpose, such as food in the gift room, is not brought back by an answer that was lost.
    ProgressCopies::Keep("7_meta-game", R"({"freezerData":"food_0=2,"})", "");
    // An empty response stands for a server without progress: the device's copy has to go up.
    EXPECT_TRUE(ProgressCopies::Meet("7_meta-game", {}));
    ProgressCopies::Keep("7_meta-game", R"({"freezerData":"food_0=1,"})", R"({"freezerData":"food_0=2,"})");
    // The server still shows food_0=2, the very text the device went on from. So the device's
    // food_0=1 stands, though it is lower, and Meet asks for it to be sent.
    put(R"({"freezerData":"food_0=2,"})");
    EXPECT_TRUE(ProgressCopies::Meet("7_meta-game", server));
    EXPECT_EQ(reached("7_meta-game"), R"({"freezerData":"food_0=1,"})");
}

// Or a child who ends a round on the next device would find it open again on this one.
TEST_F(ProgressStore, SoonAfterASaveTheDeviceKnowsThatTheServerHasIt) {
    scene.Await(saver.SaveProgress(7, "maze", Level(5)));
    ASSERT_TRUE(Drain());
    // The device may learn of the arrival only some time after the save. The test grants it 2.1
    // seconds of scene time, and drains again for whatever that sets going.
    scene.Play(2.1f);
    ASSERT_TRUE(Drain());
    // A failed query turns into "?", so it cannot pass for an empty list.
    EXPECT_THAT(RealmDatabase::FindUnsentGameData("7_").Or({"?"}), testing::IsEmpty());
}

// With SQLite's query_only on, writes fail while reads still work, which is how a full disk is
// played here. The save must still merge "fair" with the "home" it finds on the server, and the
// load must return the server's level 30 though the device cannot store it over its 5.
TEST_F(ProgressStore, AFullDiskCostsTheOtherDeviceNothing) {
    PutOnServer("cindralTileCatalog", R"({"ProgressData":{"home":"2"}})", 10);
    DatabaseHandle()->Run("PRAGMA query_only = ON");
    saver.SaveProgress(7, "cindralTileCatalog", R"({"ProgressData":{"fair":"3"}})");
    EXPECT_EQ(OnServer("cindralTileCatalog"), R"({"ProgressData":{"home":"2","fair":"3"}})");

    // Writing is allowed again for the preparation, since PutOnServer and the next line both
    // change the device's row.
    DatabaseHandle()->Run("PRAGMA query_only = OFF");
    PutOnServer("maze", Level(30), 10);
    RealmDatabase::SaveWebGlGameData("7_maze", Level(5), 1);
    DatabaseHandle()->Run("PRAGMA query_only = ON");
    EXPECT_EQ(scene.Await(saver.LoadProgress(7, "maze")).progress, Level(30));
}

TEST_F(ProgressStore, AFirstSaveGoesUpHoweverTheServerSaysThatItHasNone) {
    const devserver::Answer ways[] = {
        {.status = 204}, {.body = "null"}, {.body = "{}"}, {.body = R"({"progress":null,"savedAt":null})"}};
    for (const devserver::Answer& way : ways) {
        // The position in the array numbers the games from game0 to game3, so no case meets the
        // progress of another. It needs way to be a reference into the array, not a copy.
        const std::string game = Format("game{0}", &way - ways);
        std::atomic<bool> arrived = false;
        // A POST gets its own body back, and other requests get the answer under test.
        server.Handle("/v1/users/me/game/" + game + "/progress", [&](const devserver::Request& request) {
            arrived = arrived || request.method == "POST";
            return request.method == "POST" ? devserver::Answer{.body = request.body} : way;
        });
        for (const char* text : {"", "level 2"}) saver.SaveProgress(7, game, text);
        ASSERT_TRUE(Drain());
        EXPECT_TRUE(arrived) << way.status << way.body;
    }
}

// With the server stopped, a save counts as done once the device has it. The second, equal text is
// also answered with true but adds nothing to the queue, and a save without a game id is refused
// at once.
TEST_F(ProgressStore, SavesAtOnceOfflineAndTheSameTextOnlyOnce) {
    server.Stop();
    for (int time = 0; time < 2; ++time) EXPECT_TRUE(scene.Await(saver.SaveProgress(7, "maze", "level 2")));
    EXPECT_EQ(Queued(), 1u);
    EXPECT_FALSE(saver.SaveProgress(7, "", "level 2").Answer());
    EXPECT_EQ(scene.Await(saver.LoadProgress(7, "maze")).progress, "level 2");
}

// "maze" has level 30 on the server and "dots" has nothing. Levels 1 to 3 are played after a load
// that got no answer, so in "maze" they must not replace the 30, while in "dots" the 3 goes up.
TEST_F(ProgressStore, WhatIsPlayedOnASilentServerOverwritesNothingThatWasReachedElsewhere) {
    PutOnServer("maze", Level(30), 10);
    for (const char* game : {"maze", "dots"}) {
        EXPECT_FALSE(LoadInSilence(game).serverAnswered);
        for (const int reached : {1, 2, 3}) { // from the second on, the device has seen the server's copy
            EXPECT_TRUE(scene.Await(saver.SaveProgress(7, game, Level(reached))));
            ASSERT_TRUE(Drain());
        }
    }
    for (const auto& [game, level] : {std::pair{"maze", 30}, {"dots", 3}}) {
        EXPECT_EQ(OnServer(game), Level(level));
        EXPECT_EQ(scene.Await(saver.LoadProgress(7, game)).progress, Level(level));
    }
    // The load just above has shown the child level 30, so this level 1 goes on from it and
    // replaces it. The same text saved in the loop above did not.
    scene.Await(saver.SaveProgress(7, "maze", Level(1))); // the child begins anew
    EXPECT_EQ(OnServer("maze"), Level(1));
}

TEST_F(ProgressStore, WhatTheServerHasNotSeenGoesUpWithoutItsGame) {
    PutOnServer("dots", Level(30), 10);
    for (const char* game : {"maze", "dots"}) RealmDatabase::SaveWebGlGameData(saver.LocalGameId(7, game), Level(11), 1);
    // This key begins with 7 but not with "7_", so it belongs to account 77 and not to the one
    // being sent.
    RealmDatabase::SaveWebGlGameData("77_maze", "of another child", 1);
    ProgressCopies::SendWhatWaits(7);
    EXPECT_EQ(OnServer("maze"), Level(11));
    EXPECT_EQ(OnServer("dots"), Level(30));
    EXPECT_EQ(OnDevice("dots"), Level(30));
    ProgressCopies::SendWhatWaits(7); // to see that it has arrived
    ASSERT_TRUE(Drain());
    // Empties the record of requests, so that the check sees only what the third call sends, which
    // must be nothing.
    server.ForgetRequests();
    ProgressCopies::SendWhatWaits(7);
    ASSERT_TRUE(Drain());
    EXPECT_THAT(Arrived(), testing::IsEmpty());
    // Sent past the saver and dated hour 12, after the server's 10, yet the later date does not
    // let level 11 replace 30.
    Send<ComSaveGameData>("of an earlier version", "dots", Level(11), 7, At(12));
    EXPECT_EQ(OnServer("dots"), Level(30));
}

// Renaming a column makes reading the row fail while its data stays. The load then answers "", and
// a save that follows must not take that for a game without progress: level 1 is accepted, but 30
// remains. Once a load has shown the 30, level 31 is written as usual.
TEST_F(ProgressStore, WhatCannotBeReadIsNotWrittenOver) {
    server.Stop();
    RealmDatabase::SaveWebGlGameData("7_maze", Level(30), 1);
    const auto rename = [](const char* from, const char* to) {
        DatabaseHandle()->Run(Format("ALTER TABLE WebGlGamePersistedData RENAME COLUMN {0} TO {1}", from, to));
    };
    rename("timeStampSeconds", "away");
    EXPECT_EQ(scene.Await(saver.LoadProgress(7, "maze")).progress, "");
    rename("away", "timeStampSeconds");
    EXPECT_TRUE(scene.Await(saver.SaveProgress(7, "maze", Level(1))));
    EXPECT_EQ(scene.Await(saver.LoadProgress(7, "maze")).progress, Level(30));
    EXPECT_TRUE(scene.Await(saver.SaveProgress(7, "maze", Level(31))));
    EXPECT_EQ(OnDevice("maze"), Level(31));
}

TEST_F(ProgressStore, AGameThatIsLeftBeforeItsLoadIsAnsweredOverwritesNothing) {
    PutOnServer("maze", "level 30", 10);
    // Left unawaited on purpose: the save below is made before the game has seen any progress.
    const auto load = saver.LoadProgress(7, "maze");
    saver.SaveProgress(7, "maze", "a fresh start");
    EXPECT_EQ(scene.Await(load).progress, "level 30");
    EXPECT_EQ(OnServer("maze"), "level 30");
}

// The three visits take place five years ahead, then two and three years back. Each loads before
// it saves, so its level must reach the server, even one that refuses older saves.
TEST_F(ProgressStore, NoClockDecides) {
    for (const bool refusesOlder : {false, true}) {
        backEnd.RefuseOlderSaves(refusesOlder);
        const std::string game = refusesOlder ? "maze" : "dots";
        Send<ComSaveGameData>("save", game, Level(0), 7, At(10).ToLocal()); // whichever zone a server names
        for (int level = 1; level <= 3; ++level) {                          // one visit in a year to come, and two in the past
            DateTime::SetNow(At(10).AddYears(level == 1 ? 5 : -level));
            WebGlGameDataSaver device;
            scene.Await(device.LoadProgress(7, game));
            scene.Await(device.SaveProgress(7, game, Level(level)));
            EXPECT_EQ(OnServer(game), Level(level));
            EXPECT_THAT(backEnd.ProgressOf(7, game)["savedAt"].AsText(), testing::EndsWith("Z"));
        }
    }
    // The set time outlives the loop's savers, so the real clock is put back for what runs
    // afterwards.
    DateTime::SetNow(std::nullopt);
}

// The outcome is written as one text, such as "True abc". The first move marks the old game's copy
// with a migrationToken, so the second reports False with the new game's own progress, "further".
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

    // A device of before comes along with what it has of the forerunner.
    RealmDatabase::SaveWebGlGameData("7_older", R"({"level":6,"sum":2})", 1);
    saver.SaveProgress(7, "newer", R"({"level":30})");
    EXPECT_EQ(migrate("older", "newer"), R"(True {"level":30,"sum":2})");
}

}
