/*
 * Ties the fields of the client, device and settings records to their JSON names. Each Describe
 * passes pairs of name and field, and the one list serves both reading and writing, so changing a
 * string changes both directions. Answers finish with BaseResponse::Describe for the members they
 * share; requests and the nested ScreenEmail have no base and list only their own.
 */
#include "app/wire/ClientRecords.h"

using namespace engine;

namespace app {

void ClientVersionRequest::Describe(JsonMembers& members) {
    members("Version", Version);
}

void ClientVersionResponse::Describe(JsonMembers& members) {
    members("IsAvailable", IsAvailable);
    members("ApiVersion", ApiVersion);
    members("ServerUrl", ServerUrl);
    members("IdentityServerUrl", IdentityServerUrl);
    // Coming last puts the base's members after these four in the written JSON; without the call
    // they would be neither read nor written.
    BaseResponse::Describe(members);
}

void ClientVersionInfoResponse::Describe(JsonMembers& members) {
    members("Latest", Latest);
    members("SupportedList", SupportedList);
    BaseResponse::Describe(members);
}

void DeviceUpdateRequest::Describe(JsonMembers& members) {
    members("Model", Model);
    members("OsVersion", OsVersion);
    members("Graphic", Graphic);
}

void DeviceViewResponse::Describe(JsonMembers& members) {
    members("Id", Id);
    members("Udid", Udid);
    members("OsVersion", OsVersion);
    members("Model", Model);
    members("Graphic", Graphic);
    BaseResponse::Describe(members);
}

void AppsflyerUpdateRequest::Describe(JsonMembers& members) {
    members("AppsflyerId", AppsflyerId);
    members("AdvertisingId", AdvertisingId);
    members("OsVersion", OsVersion);
}

void EventRequest::Describe(JsonMembers& members) {
    // Values holds raw JSON members, so this record does not fix the keys of an event.
    members("Values", Values);
}

void ScreenEmail::Describe(JsonMembers& members) {
    members("ShowEmailInfoTextTop", ShowEmailInfoTextTop);
    members("ShowEmailInfoTextBottom", ShowEmailInfoTextBottom);
}

void ClientSettingsResponse::Describe(JsonMembers& members) {
    members("ScreenEmail", ScreenEmail);
    BaseResponse::Describe(members);
}

void SettingsResponse::Describe(JsonMembers& members) {
    members("CountUsers", CountUsers);
    BaseResponse::Describe(members);
}

void ClientConfigResponse::Describe(JsonMembers& members) {
    // Within this method Json is the string field, which hides engine::Json.
    members("Json", Json);
    BaseResponse::Describe(members);
}

}
