// What the account API is told and tells about this app and device: versions, ids, events and settings.
// No request of today's app uses them.
#pragma once
#include "app/wire/BaseResponse.h"

namespace app {

struct ClientVersionRequest {
    std::optional<std::string> Version;
    void Describe(engine::JsonMembers& members);
};

// IsAvailable starts as false, so an answer that lacks the member reads the same as one that says
// false. The optional texts can tell absent from empty.
struct ClientVersionResponse : BaseResponse {
    bool IsAvailable = false;
    std::optional<std::string> ApiVersion, ServerUrl, IdentityServerUrl;
    void Describe(engine::JsonMembers& members);
};

struct ClientVersionInfoResponse : BaseResponse {
    std::optional<std::string> Latest;
    // An absent list stays distinct from an empty one.
    std::optional<std::vector<std::string>> SupportedList;
    void Describe(engine::JsonMembers& members);
};

struct DeviceUpdateRequest {
    std::optional<std::string> Model, OsVersion, Graphic;
    void Describe(engine::JsonMembers& members);
};

struct DeviceViewResponse : BaseResponse {
    int Id = 0;
    std::optional<std::string> Udid, OsVersion, Model, Graphic;
    void Describe(engine::JsonMembers& members);
};

struct AppsflyerUpdateRequest {
    std::optional<std::string> AppsflyerId, AdvertisingId, OsVersion;
    void Describe(engine::JsonMembers& members);
};

struct EventRequest {
    // No value and a value without members are two different states.
    std::optional<engine::Json::Members> Values;
    void Describe(engine::JsonMembers& members);
};

struct ScreenEmail {
    // Both flags start as false, so an empty object leaves both off.
    bool ShowEmailInfoTextTop = false, ShowEmailInfoTextBottom = false;
    void Describe(engine::JsonMembers& members);
};

struct ClientSettingsResponse : BaseResponse {
    // The type is qualified because the field bears the same name: unqualified, the name would
    // change its meaning inside the struct, which compilers may reject.
    std::optional<app::ScreenEmail> ScreenEmail;
    void Describe(engine::JsonMembers& members);
};

struct SettingsResponse : BaseResponse {
    // Zero stands both for a count of zero and for a missing member.
    int CountUsers = 0;
    void Describe(engine::JsonMembers& members);
};

// The client configuration as one JSON text.
struct ClientConfigResponse : BaseResponse {
    // This is text, not a parsed value: reaching the members of the configuration takes a second
    // parse.
    std::optional<std::string> Json;
    void Describe(engine::JsonMembers& members);
};

}
