// A child's profile, as the account API takes and gives it. The server checks the values; we don't.
#pragma once
#include "app/records/AgeCategory.h"
#include "app/records/Language.h"
#include "app/wire/BaseResponse.h"
#include "engine/base/DateTime.h"

namespace app {

NAMED_ENUM(Gender, None, Male, Female);

struct ChildBaseRequest {
    std::optional<std::string> Name;
    std::optional<AgeCategoryV2_0> AgeCategory;
    std::optional<app::Gender> Gender;
    std::optional<std::vector<std::string>> Tags;
    void Describe(engine::JsonMembers& members);
};

// The child that is created together with a user.
struct ChildCreateRequest : ChildBaseRequest {
    std::optional<std::string> Udid;
    void Describe(engine::JsonMembers& members);
};

struct UserChildBaseRequest : ChildBaseRequest {
    std::optional<engine::DateTime> BirthDate;
    void Describe(engine::JsonMembers& members);
};

struct UserChildCreateRequest : UserChildBaseRequest {
    std::optional<std::string> Udid;
    void Describe(engine::JsonMembers& members);
};

struct UserChildUpdateRequest : UserChildBaseRequest {};

// One child as seen in its parent's record.
struct UserChildParentViewResponse : BaseResponse {
    int Id = 0;
    std::optional<std::string> Name;
    AgeCategoryV2_0 AgeCategory{};
    app::Gender Gender{};
    engine::DateTime CreatedDate;
    std::optional<std::vector<std::string>> Tags;
    bool IsActive = false;
    engine::DateTime BirthDate;
    std::optional<std::string> TotalGamesDifficulty;
    void Describe(engine::JsonMembers& members);
};

// UserId is the parent's.
struct UserChildViewResponse : BaseResponse {
    int Id = 0;
    std::optional<std::string> Name;
    AgeCategoryV2_0 AgeCategory{};
    app::Language Language{};
    int UserId = 0;
    app::Gender Gender{};
    engine::DateTime BirthDate;
    std::optional<std::vector<std::string>> Tags;
    void Describe(engine::JsonMembers& members);
};

struct GameProfile {
    int DayNumber = 0;
    void Describe(engine::JsonMembers& members);
};

}
