// A child's play on the island map, as the content API takes and gives it: the day's session, the map, the difficulty.
// No request of today's app uses them.
#pragma once
#include "app/wire/ChildRecords.h"

namespace app {

// The numbers are set by hand and leave gaps, so a new state needs its own explicit value. None of
// them is 0.
NAMED_ENUM(SessionIslandState, Initial = 1, InProgress = 10, Final = 20);
NAMED_ENUM(ChestState, Available = 1, Received = 2, UnAvailable = 3);

// The member types are plain, not optional, so a member that was not set reads as 0 or false. The
// two uint8_t counts and CurrentIsland hold 0 to 255.
struct GameSessionResponse : BaseResponse {
    int Duration = 0;
    std::uint8_t CompletedLevelCount = 0, CurrentIsland = 0;
    bool IsComplete = false;
    std::uint8_t TotalContent = 0;
    int DayNumber = 0;
    // Starts as 0, which is none of the named states; code that switches over the state has to
    // expect it until a value is set.
    SessionIslandState IslandState{};
    bool IsGemClaimed = false;
    // The app:: prefix is needed because the member has the same name as its type. It too starts
    // as 0, outside the named values.
    app::ChestState ChestState{};
    void Describe(engine::JsonMembers& members);
};

// The part of a session that the client reports.
struct SessionUpdateRequest {
    int Duration = 0;
    std::uint8_t CompletedLevelCount = 0;
    bool IsComplete = false, IsGemClaimed = false;
    void Describe(engine::JsonMembers& members);
};

struct IslandObject {
    int Type = 0;
    std::uint8_t Level = 0;
    void Describe(engine::JsonMembers& members);
};

// Optional members let an update say "not given" apart from 0, false or an empty list. The view
// response holds Iteration and IsComplete as plain values instead.
struct GameMapUpdateRequest {
    std::optional<int> Iteration;
    std::optional<bool> IsComplete;
    std::optional<std::vector<IslandObject>> ConstructedObjects;
    void Describe(engine::JsonMembers& members);
};

struct GameMapViewResponse : BaseResponse {
    int Iteration = 0;
    bool IsComplete = false;
    // No value means that there is no list, which differs from a list with nothing in it.
    std::optional<std::vector<IslandObject>> ConstructedObjects;
    void Describe(engine::JsonMembers& members);
};

struct MapScreenData {
    std::optional<std::vector<int>> IslandIds;
    void Describe(engine::JsonMembers& members);
};

struct IslandVisualContent {
    int IslandId = 0, MountainId = 0;
    std::optional<std::vector<int>> IslandObjectIds;
    int GemId = 0;
    void Describe(engine::JsonMembers& members);
};

// As in GameMapUpdateRequest, a part without a value is distinct from an empty one: Gems without a
// value is not the same as a Gems list of length 0.
struct GameInfoUpdateRequest {
    std::optional<app::MapScreenData> MapScreenData;
    std::optional<std::vector<app::IslandVisualContent>> IslandVisualContent;
    std::optional<std::vector<int>> Gems;
    std::optional<int> TutorialMask;
    void Describe(engine::JsonMembers& members);
};

struct GameInfoViewResponse : BaseResponse {
    std::optional<app::MapScreenData> MapScreenData;
    std::optional<std::vector<app::IslandVisualContent>> IslandVisualContent;
    std::optional<std::vector<int>> Gems;
    // Plain here but optional in the request, so a 0 in an answer does not show whether the mask
    // was given.
    int TutorialMask = 0;
    void Describe(engine::JsonMembers& members);
};

// The API calls it GamesDifficultyResponse, which here is the app's own record of all games.
struct GameDifficultyEntry {
    std::optional<std::string> Difficulty, GameId;
    void Describe(engine::JsonMembers& members);
};

// Joins one child's record with a list of difficulties, one entry for a game. Both parts may be
// missing, so check them before use.
struct AllGamesDifficultyResponse : BaseResponse {
    std::optional<UserChildParentViewResponse> UserChild;
    std::optional<std::vector<GameDifficultyEntry>> GamesDifficultyResponse;
    void Describe(engine::JsonMembers& members);
};

// Although a request, it derives from BaseResponse and so carries the envelope's members, unlike
// the other update requests here.
struct DifficultyUpdateRequest : BaseResponse {
    std::string Difficulty;
    void Describe(engine::JsonMembers& members);
};

struct DifficultyViewResponse : BaseResponse {
    int VentrelId = 0;
    std::optional<std::string> Difficulty, GameId;
    void Describe(engine::JsonMembers& members);
};

}
