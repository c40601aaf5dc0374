/*
 * Maps the content records to JSON, for reading and writing alike. Both update requests mark their
 * members Required, while the views mostly leave theirs optional and add the shared answer members
 * through BaseResponse::Describe.
 */
#include "app/wire/ContentRecords.h"

using namespace engine;

namespace app {

void RewardPlace::Describe(JsonMembers& members) {
    members("Id", Id);
    members("Place", Place);
}

void ContentViewResponse::Describe(JsonMembers& members) {
    // Each game's member has its own progress type, and the ContentType inside the JSON must agree
    // with it: Cats progress under "Math" makes the whole view unreadable.
    members("Reading", Reading);
    members("Math", Math);
    members("Smile", Smile);
    members("Syntax", Syntax);
    members("Cats", Cats);
    members("Cats2", Cats2);
    members("Sorvenhalki", Sorvenhalki);
    members("Pellun", Pellun);
    members("Reward", Reward);
    members("Fairytales", Fairytales);
    BaseResponse::Describe(members);
}

void ContentProgressViewResponse::Describe(JsonMembers& members) {
    members("Progress", Progress);
    BaseResponse::Describe(members);
}

void ContentUpdateRequest::Describe(JsonMembers& members) {
    members("Progress", Progress).Required();
}

// The one answer here whose own members are Required, so Id and Type are not left to their
// defaults.
void ContentRewardViewResponse::Describe(JsonMembers& members) {
    members("Id", Id).Required();
    members("Type", Type).Required();
    BaseResponse::Describe(members);
}

void GameProgressUpdateRequest::Describe(JsonMembers& members) {
    members("GameId", GameId).Required();
    members("Data", Data).Required();
    members("SaveDate", SaveDate).Required();
}

void GameProgressViewResponse::Describe(JsonMembers& members) {
    // The same three names as in the update request, but not Required here.
    members("GameId", GameId);
    members("Data", Data);
    members("SaveDate", SaveDate);
    BaseResponse::Describe(members);
}

}
