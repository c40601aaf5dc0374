// The content API's views of a child's progress, saves and rewards.
// No request of today's app uses them.
#pragma once
#include "app/wire/BaseResponse.h"
#include "engine/base/DateTime.h"
#include "kit/content/MiniGameProgress.h"

namespace app {

// Both numbers start at 0, so a missing member cannot be told from a real 0.
struct RewardPlace {
    int Id = 0, Place = 0;
    void Describe(engine::JsonMembers& members);
};

// The lists of numbers hold the ids of videos and tales.
struct ContentViewResponse : BaseResponse {
    // Pointers to the concrete progress types; one may be null, so check before use.
    std::shared_ptr<kit::ReadingProgress> Reading;
    std::shared_ptr<kit::FunnyMathProgress> Math;
    std::shared_ptr<kit::SmilesProgress> Smile;
    std::shared_ptr<kit::SyntaxProgress> Syntax;
    std::shared_ptr<kit::CatsProgress> Cats;
    std::shared_ptr<kit::Cats2Progress> Cats2;
    std::optional<std::vector<int>> Sorvenhalki, Pellun;
    std::optional<std::vector<RewardPlace>> Reward;
    std::optional<std::vector<int>> Fairytales;
    void Describe(engine::JsonMembers& members);
};

struct ContentProgressViewResponse : BaseResponse {
    // A pointer to the base type, since the kind is known only when the JSON is read: its
    // ContentType member picks the class that is created.
    std::shared_ptr<kit::MiniGameProgress> Progress;
    void Describe(engine::JsonMembers& members);
};

struct ContentUpdateRequest {
    std::shared_ptr<kit::MiniGameProgress> Progress;
    void Describe(engine::JsonMembers& members);
};

struct ContentRewardViewResponse : BaseResponse {
    int Id = 0;
    // The braces give the enumeration's zero value until a real one is read.
    kit::ContentType Type{};
    void Describe(engine::JsonMembers& members);
};

struct GameProgressUpdateRequest {
    // Plain strings, so a request cannot express a missing GameId or Data; the view below keeps
    // them optional.
    std::string GameId, Data;
    engine::DateTime SaveDate;
    void Describe(engine::JsonMembers& members);
};

struct GameProgressViewResponse : BaseResponse {
    std::optional<std::string> GameId, Data;
    // Not optional, so an unset date has no null to be recognised by.
    engine::DateTime SaveDate;
    void Describe(engine::JsonMembers& members);
};

}
