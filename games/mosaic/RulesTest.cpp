/*
 * Checks the rules that decide what a child gets to see: which map slots are open, which stars are
 * kept, which photos may stand together and how a lesson orders its pieces. The tests call these
 * rules directly, without a scene. Progress is partly read from JSON text, which also pins the
 * member names and what null or absent members mean.
 */
#include "engine/storage/JsonRecord.h"
#include "games/mosaic/Database.h"
#include "games/mosaic/UserProgress.h"
#include "games/mosaic/level/MosaicFigure.h"
#include <gmock/gmock.h>

using namespace mosaic;

TEST(MosaicProgress, TheFirstFigureThatIsNotCompletedIsTheOpenOne) {
    const Names figures{"A", "B", "C"};
    // In the third case B is open between two completed figures, and C's 0 stars show as 1. "Gone"
    // stands for a figure that the map no longer has: it takes no slot, and as the last one played
    // it sends the map to the first.
    const std::tuple<const char*, const char*, int> cases[] = {
        // o open, x locked, or the stars; and where the map opens
        {"{}", "oxx", 0},
        {R"({ "CompletedLevels": null })", "oxx", 0},
        {R"({ "CompletedLevels": [{ "Name": "A", "Stars": 2 }, { "Name": "C", "Stars": 0 }] })", "2o1", 1},
        {R"({ "CompletedLevels": [{ "Name": "Gone", "Stars": 3 }, { "Name": "B", "Stars": 3 }] })", "o3x", 0},
        {R"({ "CompletedLevels": [{ "Name": "A" }, { "Name": "B" }, { "Name": "C" }], "LastPlayedLevelName": "C" })", "111", 2},
        {R"({ "CompletedLevels": [{ "Name": "A" }, { "Name": "B" }, { "Name": "C" }], "LastPlayedLevelName": "Gone" })", "111",
         0}};
    for (const auto& [text, expected, current] : cases) {
        const UserProgress progress = *engine::FromJsonText<UserProgress>(text);
        std::string states;
        for (const SlotState& state : progress.SlotStates(figures))
            states += state.kind == SlotState::Opened ? 'o' : state.kind == SlotState::Locked ? 'x' : char('0' + state.stars);
        EXPECT_EQ(states, expected) << text;
        EXPECT_EQ(progress.CurrentSlot(figures), current) << text;
    }
}

TEST(MosaicProgress, KeepsTheBestStars) {
    UserProgress progress;
    for (const int stars : {2, 3, 1}) progress.Complete("Hat", stars);
    ASSERT_EQ(progress.CompletedLevels.size(), 1u);
    EXPECT_EQ(progress.CompletedLevels[0].Stars, 3);
}

TEST(MosaicPhotos, NeverShowASimilarOrHiddenFigure) {
    // Tree and Boat are each paired with Hat, once in either order, and Cat is hidden, so Car and
    // Fish are left to join it, although they are similar to each other.
    const Database database{{"Hat", "Tree", "Car", "Boat", "Cat", "Fish"}, {{"Hat", "Tree"}, {"Boat", "Hat"}, {"Car", "Fish"}}};
    for (int round = 0; round < 20; ++round)
        EXPECT_THAT(database.GetPhotoNames("Hat", database.Visible({.HideLevels = {"Cat"}})),
                    testing::UnorderedElementsAre("Hat", "Car", "Fish"));
}

TEST(MosaicLesson, BeginsWithTheSecondPiece) {
    EXPECT_THAT(HandOutOrder(4, true), testing::ElementsAre(1, 3, 2, 0));
}
