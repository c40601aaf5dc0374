/*
 * Drives the template report/Funnel through a test host and checks the events and properties that
 * arrive. Begin has to come before Reach, which looks up the Report in the host's scope, and once
 * more after ComeAgain.
 */
#include "games/shared/report/Report.h"
#include "games/shared/Shared.h"
#include "games/shared/testing/GameTest.h"

using namespace engine;
using namespace shared;

namespace {

struct Reports : GameTest {
    Reports()
        : GameTest(
              {"probe", {"games/shared/test-resources", "games/shared/resources"}, "Root", "mock_dto", AddSharedComponents}) {}
    void Begin() {
        host->Start();
        host->scope->AddScene(*JsonFile::Parse("Inline", R"({ "uses": "shared", "template": "report/Funnel",
            "Report": { "lasts": true }, "PlayTime": { "lasts": true } })"));
    }
    void Reach(std::initializer_list<std::string> moments) {
        for (const std::string& moment : moments) Report::Of(*host->scope).Reach(moment);
    }
};

}

TEST_F(Reports, CheckpointsComeOnceALevelAndTimeAndTheLastOneOutliveTheVisit) {
    Begin();
    // Two FirstMoves in one level give a single "Achieved 200"; the one after the next Start gives
    // another.
    Reach({"Map", "OpenTap", "Start", "FirstMove", "FirstMove"});
    game.Play(3.5f);
    Reach({"Left", "Map"});
    game.Play(5);
    Reach({"OpenTap", "Start"});
    game.Play(2.5f);
    Reach({"FirstMove"});
    EXPECT_THAT(host->Events(),
                testing::ElementsAre("GameMetaScreenStart", "LevelTap", "GameStart", "Achieved 200", "ExitToGameMetaScreen",
                                     "GameMetaScreenStart", "LevelTap", "GameStart", "Achieved 200"));
    // Play ran for 3.5, 5 and 2.5 seconds, 11 in all; the total of 5 leaves out the stretch on the
    // map.
    EXPECT_EQ(host->properties["GamePlayTime"], 2);
    EXPECT_EQ(host->properties["TotalGamePlayTime"], 5);
    EXPECT_EQ(host->properties["GameLoop"], 2);

    Reach({"Map"});
    ComeAgain();
    Begin();
    Reach({"Map"});
    EXPECT_THAT(host->messages[host->messages.size() - 2].Compact(), testing::HasSubstr("200"));
    Reach({"OpenTap"});
    EXPECT_EQ(host->properties["TotalGamePlayTime"], 5);
    // The loop count starts over with the new visit, while the total time is carried on.
    EXPECT_EQ(host->properties["GameLoop"], 1);
}
