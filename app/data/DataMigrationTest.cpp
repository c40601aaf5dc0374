/*
 * Fills a test database with records of the older scheme, migrates them to user 900 and reads them
 * back. The first test covers the records that can be copied only once, the second the saves,
 * where id and time decide.
 */
#include "app/data/DataMigration.h"
#include "app/data/DatabaseHandle.h"
#include "app/data/testing/TestDataFolder.h"
#include "common/log/LogRecorder.h"
#include "engine/TestScene.h"

using namespace app;
using namespace app::RealmDatabase;
using namespace app::RealmDatabase::DataMigration;
using namespace engine;

TEST(DataMigration, CopiesTheDefaultChildToTheUserOnce) {
    const TestDataFolder folder;
    const common::LogRecorder log;
    TestScene game;
    const DatabaseHandle database;
    // Two parents, of whom the first inserted is the one read, though the other has the lower
    // number. Anna's default child is 7.
    database->Run("INSERT INTO UserParentPersistedData VALUES (5, 'Anna', 'a@b.ru', NULL, -3, 7, '[7, 8]', 1, 'RU', 'Rus'), "
                  "(1, 'Later', NULL, NULL, 0, NULL, '[]', 0, NULL, NULL)");
    database->Run(R"(INSERT INTO UserChildPersistedData VALUES (7, 'Mila', 'Female', 'Age_4_5', '["a", "b"]', 1234, 'auto'))");
    database->Run(R"(INSERT INTO DifficultyOfGamesPersistedData VALUES (7, '{"games": {"maze": "hard"}}'))");

    const UserParentData parent = GetUserParentSave()->value();
    EXPECT_EQ(Format("{0} {1} {2} {3} {4}", parent.Name, parent.Email, parent.TimezoneOffset, parent.Country, parent.Language),
              "Anna a@b.ru -3 RU Rus");
    EXPECT_THAT(parent.ChildsIdsList, testing::ElementsAre(7, 8));

    for (const auto migrate : {MigrateChildSave, MigrateGameDifficulties}) {
        EXPECT_FALSE(game.Await(migrate(std::nullopt, 900)));
        // Child 8 is in the parent's list but has no record, so nothing is copied and nothing is
        // logged.
        EXPECT_FALSE(game.Await(migrate(8, 900)));
        EXPECT_TRUE(game.Await(migrate(parent.DefaultChildId, 900)));
        // The user has the record by now, so the second insert fails.
        EXPECT_FALSE(game.Await(migrate(parent.DefaultChildId, 900)));
    }
    // One line from the repeated copy of each of the two migrations.
    EXPECT_EQ(log.Count("[RealmDatabase.DataMigration."), 2);

    const UserChildSave child = GetUserChildSave(900)->value();
    EXPECT_EQ(Format("{0} {1} {2} {3} {4} {5}", child.name, child.gender, child.ageCategory, Join(child.tags, "+"),
                     child.birthDate, child.totalGamesDifficulty),
              "Mila Female Age_4_5 a+b 1234 auto");
    EXPECT_EQ(GetDifficultyOfGames(900)->value().GamesDifficulty.at("maze"), "hard");
}

TEST(DataMigration, SavesChangeOnlyTheirLeadingIdAndNeverReplaceNewerOnes) {
    const TestDataFolder folder;
    TestScene game;
    // "7_game7" repeats the id further on, where it must stay. "17_other" has "7_" but not in
    // front. "7xwild" and "SERVER_7_loud" would match a LIKE pattern.
    for (const char* id : {"7_game7", "server_7_game7", "7_played", "7_stale", "17_other", "7xwild", "SERVER_7_loud"})
        SaveWebGlGameData(id, "old", 100);
    SaveWebGlGameData("7_empty", "", 100);
    // The old saves have time 100, so the one from 101 must stay and the one from 99 must give
    // way.
    SaveWebGlGameData("900_played", "newer", 101);
    SaveWebGlGameData("900_stale", "older", 99);

    EXPECT_FALSE(MigrateGameData(std::nullopt, "900").Answer());
    // The answer is there at once, without the scene having to run.
    EXPECT_TRUE(MigrateGameData("7", "900").Answer());

    std::vector<std::string> saves;
    // Any position counts here, so saves with "server_" in front are found as well.
    for (const SqlRow& save : DatabaseHandle()->All("SELECT * FROM WebGlGamePersistedData WHERE instr(_id, '900')"))
        saves.push_back(Format("{0} {1} {2}", save.Text(0), save.Text(1), save.Integer(2)));
    EXPECT_THAT(saves, testing::UnorderedElementsAre("900_game7 old 100", "server_900_game7 old 100", "900_played newer 101",
                                                     "900_stale old 100"));
    // Migration copies, so the old save can still be read.
    EXPECT_TRUE(ReadWebGlGameData("7_game7"));
}
