/*
 * Names the keys under which the progress is saved, builds the block game's parameters and picks
 * its next level. A changed key would no longer find the value in progress that is already saved.
 */
#include "games/velmira/MapProgressData.h"
#include "engine/storage/JsonRecord.h"

using namespace engine;

namespace velmira {

void VelmiraBlocksLaunchData::Describe(JsonMembers& members) {
    members("building", Building);
    members("level", Level);
    members("zone", Zone);
}

Json VelmiraBlocksLaunchData::GameParams() const {
    // The parameters are a list of objects with one key each, not one object with three.
    const Json::List params{Json::Members{{"velmira", true}}, Json::Members{{"building", Building}},
                            Json::Members{{"zone", Zone}}};
    return Json::Members{{"difficulty", "easy"}, {"gamer", "Child"}, {"gameMapLevel", Level}, {"params", params}};
}

void MapState::Describe(JsonMembers& members) {
    members("OwnedBuildings", OwnedBuildings);
}

void MapProgressData::Describe(JsonMembers& members) {
    members("levelsCompleted", LevelsCompleted);
    members("firstStart", FirstStart);
    members("LastSelectedBuilding", LastSelectedBuilding);
    members("LastCompletedLevel", LastCompletedLevel);
    members("expectedGameCompletion", ExpectedGameCompletion);
    members("playedLevels", PlayedLevels);
    members("mapState", PlayerMapState);
    members("mapIterationPlayTime", MapIterationPlayTime);
    members("checkpoint200", Checkpoint200);
    members("checkpoint300", Checkpoint300);
    members("checkpoint500", Checkpoint500);
    members("introPlayed", IntroPlayed);
    members("onboardingTutorialPlayed", OnboardingTutorialPlayed);
}

int MapProgressData::NextLevel(int levelCount) const {
    constexpr int loopLevel = 2;
    // With 63 levels, 60 leads to 61, and 61 leads back to 2, so the last two are not reached. A
    // negative number counts as 0 and leads to 1.
    return LastCompletedLevel < levelCount - 2 ? std::max(LastCompletedLevel, 0) + 1 : loopLevel;
}

}
