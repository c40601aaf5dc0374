/*
 * Plays several runs of the data tool on one folder: some records are stored, then read, listed
 * and wiped. Each call returns what the run printed, or its reason after "failed: ".
 */
#include "tools/programs/data/DataTool.h"
#include "app/data/testing/TestDataFolder.h"

TEST(DataTool, PutsGetsListsAndWipesOverSeveralRuns) {
    const app::TestDataFolder folder;
    const auto run = [&](data::Words words) {
        words.insert(words.begin(), {"--data", folder / "chosen"});
        std::ostringstream out;
        const engine::Result<> done = data::Run(words, out);
        // Closes the database, so the next call has to find the records in the folder as a new
        // process would.
        app::RealmDatabase::Dispose();
        return done ? out.str() : "failed: " + done.Why();
    };
    EXPECT_EQ(run({"put", "text", "name", "Мила"}), "");
    EXPECT_EQ(run({"put", "flag", "seen", "false"}), "");
    EXPECT_EQ(run({"put", "text", app::RealmDatabase::ACCESS_TOKEN_KEY, "token"}), "");
    EXPECT_THAT(run({"put", "int", "runs", "many"}), testing::StartsWith("failed"));
    EXPECT_THAT(run({"put", "text"}), testing::HasSubstr("Usage"));

    EXPECT_EQ(run({"get", "text", "name"}), "Мила\n");
    // Kinds come in the order of their table, and keys are sorted within a kind. The int that was
    // refused above left no line.
    EXPECT_EQ(run({"list"}), "text  hkqjdx_xjaai_oju = (secret)\ntext  name = Мила\nflag  seen = false\n");
    EXPECT_EQ(run({"wipe"}), "");
    EXPECT_EQ(run({"get", "text", "name"}), "failed: There is no text name.");
}
