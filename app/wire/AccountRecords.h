// Users, parents and their login, as the account API takes and gives them. The server checks the values; we don't.
// No request of today's app uses them.
#pragma once
#include "app/wire/ChildRecords.h"
#include "app/wire/OsType.h"

namespace app {

struct UserBaseRequest {
    std::optional<std::string> Phone;
    // Not optional, so under JsonSerializerSettings an offset of 0 is left out of the request.
    std::int16_t TimezoneOffset = 0;
    void Describe(engine::JsonMembers& members);
};

struct UserCreateRequest : UserBaseRequest {
    std::optional<std::string> IdToken, Country;
    // Written app::Language because the member of the same name hides the type in here. As an
    // optional it leaves out an unset value but writes a chosen one, even if that is zero.
    std::optional<app::Language> Language;
    std::optional<ChildCreateRequest> Child;
    void Describe(engine::JsonMembers& members);
};

struct UserViewResponse : BaseResponse {
    int Id = 0;
    std::optional<std::string> Email, Uuid, Name, Phone;
    std::int16_t TimezoneOffset = 0;
    bool IsUpdateDevice = false;
    app::Language Language{};
    bool AcceptTermsOfUse = false;
    std::optional<std::string> Country;
    void Describe(engine::JsonMembers& members);
};

struct UserParentBaseRequest {
    std::optional<std::string> Email, Name, Phone;
    std::int16_t TimezoneOffset = 0;
    std::optional<std::string> Country;
    void Describe(engine::JsonMembers& members);
};

struct UserParentCreateRequest : UserParentBaseRequest {
    std::optional<std::string> Uuid, Udid;
    // The zero value is left out under the API's rules, while OsType::Any, which is -1, is
    // written.
    OsType Platform{};
    std::optional<app::Language> Language;
    std::optional<std::string> IdToken, Version;
    void Describe(engine::JsonMembers& members);
};

struct UserParentUpdateRequest : UserParentBaseRequest {
    bool AcceptTermsOfUse = false;
    void Describe(engine::JsonMembers& members);
};

struct UserParentUpdateDebugMaskRequest {
    int Id = 0, DebugMask = 0;
    void Describe(engine::JsonMembers& members);
};

struct UserParentDebugMaskVewResponse : BaseResponse {
    // Tells an answer without a mask from a mask of 0.
    std::optional<int> DebugMask;
    void Describe(engine::JsonMembers& members);
};

struct UserParentViewResponse : UserViewResponse {
    std::optional<int> DefaultChildId;
    // Stays unset if the answer has no such member, so test it before going through the list.
    std::optional<std::vector<UserChildParentViewResponse>> Children;
    void Describe(engine::JsonMembers& members);
};

struct LoginResponse : BaseResponse {
    std::optional<std::string> access_token;
    bool accept_terms_of_use = false;
    int expires_in = 0;
    // The lower-case error is the login's own text; Error, from BaseResponse, is the envelope's
    // object. One answer can have both.
    std::optional<std::string> token_type, error, error_description;
    void Describe(engine::JsonMembers& members);
};

// Hands the parent company's account token over.
struct MiroskAuthRequest {
    // expires_in is text here but an int in LoginResponse, so it has to be converted on the way.
    std::optional<std::string> access_token, token_type, expires_in;
    void Describe(engine::JsonMembers& members);
};

}
