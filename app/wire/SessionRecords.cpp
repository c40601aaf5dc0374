/*
 * Names the JSON keys of the session, map and difficulty records. The response types list their
 * own members and then call BaseResponse::Describe, which adds those of the envelope. Records
 * nested in others, such as IslandObject, have a Describe of their own and carry no envelope.
 */
#include "app/wire/SessionRecords.h"

using namespace engine;

namespace app {

void GameSessionResponse::Describe(JsonMembers& members) {
    members("Duration", Duration);
    members("CompletedLevelCount", CompletedLevelCount);
    members("CurrentIsland", CurrentIsland);
    members("IsComplete", IsComplete);
    members("TotalContent", TotalContent);
    members("DayNumber", DayNumber);
    members("IslandState", IslandState);
    members("IsGemClaimed", IsGemClaimed);
    members("ChestState", ChestState);
    // A Describe in a derived type takes the place of the inherited one, so without this call the
    // envelope's members would be left out.
    BaseResponse::Describe(members);
}

// Shares its four keys with GameSessionResponse; rename a key in both places or the two stop
// matching.
void SessionUpdateRequest::Describe(JsonMembers& members) {
    members("Duration", Duration);
    members("CompletedLevelCount", CompletedLevelCount);
    members("IsComplete", IsComplete);
    members("IsGemClaimed", IsGemClaimed);
}

void IslandObject::Describe(JsonMembers& members) {
    members("Type", Type);
    members("Level", Level);
}

void GameMapUpdateRequest::Describe(JsonMembers& members) {
    members("Iteration", Iteration);
    members("IsComplete", IsComplete);
    // The same key and element type as in GameMapViewResponse, so a map can go back in the form in
    // which it came.
    members("ConstructedObjects", ConstructedObjects);
}

void GameMapViewResponse::Describe(JsonMembers& members) {
    members("Iteration", Iteration);
    members("IsComplete", IsComplete);
    members("ConstructedObjects", ConstructedObjects);
    BaseResponse::Describe(members);
}

void MapScreenData::Describe(JsonMembers& members) {
    members("IslandIds", IslandIds);
}

void IslandVisualContent::Describe(JsonMembers& members) {
    members("IslandId", IslandId);
    members("MountainId", MountainId);
    members("IslandObjectIds", IslandObjectIds);
    members("GemId", GemId);
}

void GameInfoUpdateRequest::Describe(JsonMembers& members) {
    members("MapScreenData", MapScreenData);
    members("IslandVisualContent", IslandVisualContent);
    members("Gems", Gems);
    members("TutorialMask", TutorialMask);
}

void GameInfoViewResponse::Describe(JsonMembers& members) {
    members("MapScreenData", MapScreenData);
    members("IslandVisualContent", IslandVisualContent);
    members("Gems", Gems);
    members("TutorialMask", TutorialMask);
    BaseResponse::Describe(members);
}

void GameDifficultyEntry::Describe(JsonMembers& members) {
    members("Difficulty", Difficulty);
    members("GameId", GameId);
}

void AllGamesDifficultyResponse::Describe(JsonMembers& members) {
    // These two keys begin with a small letter, unlike the others in this file, and have to be
    // kept that way.
    members("userChild", UserChild);
    members("gamesDifficultyResponse", GamesDifficultyResponse);
    BaseResponse::Describe(members);
}

void DifficultyUpdateRequest::Describe(JsonMembers& members) {
    // The one member here that is marked as required. The field is a plain string, which could not
    // tell a missing difficulty from an empty one.
    members("Difficulty", Difficulty).Required();
    BaseResponse::Describe(members);
}

void DifficultyViewResponse::Describe(JsonMembers& members) {
    members("VentrelId", VentrelId);
    members("Difficulty", Difficulty);
    members("GameId", GameId);
    BaseResponse::Describe(members);
}

}
