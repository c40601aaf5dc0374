/*
 * Ties the fields of the account records to their JSON names, with one list per record for both
 * reading and writing. Members are written in the order of the calls. Describe is not virtual
 * here, so a derived record calls its base's by name, and without that call the base's members
 * would silently drop out of the JSON.
 */
#include "app/wire/AccountRecords.h"

using namespace engine;

namespace app {

void UserBaseRequest::Describe(JsonMembers& members) {
    members("Phone", Phone);
    members("TimezoneOffset", TimezoneOffset);
}

void UserCreateRequest::Describe(JsonMembers& members) {
    members("IdToken", IdToken);
    members("Country", Country);
    members("Language", Language);
    members("Child", Child);
    // Comes last, so that Phone and TimezoneOffset follow the record's own members in the text.
    UserBaseRequest::Describe(members);
}

void UserViewResponse::Describe(JsonMembers& members) {
    members("Id", Id);
    members("Email", Email);
    members("Uuid", Uuid);
    members("Name", Name);
    members("Phone", Phone);
    members("TimezoneOffset", TimezoneOffset);
    members("IsUpdateDevice", IsUpdateDevice);
    members("Language", Language);
    members("AcceptTermsOfUse", AcceptTermsOfUse);
    members("Country", Country);
    BaseResponse::Describe(members);
}

void UserParentBaseRequest::Describe(JsonMembers& members) {
    members("Email", Email);
    members("Name", Name);
    members("Phone", Phone);
    members("TimezoneOffset", TimezoneOffset);
    members("Country", Country);
}

void UserParentCreateRequest::Describe(JsonMembers& members) {
    members("Uuid", Uuid);
    members("Udid", Udid);
    members("Platform", Platform);
    members("Language", Language);
    members("IdToken", IdToken);
    members("Version", Version);
    UserParentBaseRequest::Describe(members);
}

void UserParentUpdateRequest::Describe(JsonMembers& members) {
    members("AcceptTermsOfUse", AcceptTermsOfUse);
    UserParentBaseRequest::Describe(members);
}

void UserParentUpdateDebugMaskRequest::Describe(JsonMembers& members) {
    members("Id", Id);
    members("DebugMask", DebugMask);
}

void UserParentDebugMaskVewResponse::Describe(JsonMembers& members) {
    members("DebugMask", DebugMask);
    BaseResponse::Describe(members);
}

void UserParentViewResponse::Describe(JsonMembers& members) {
    members("DefaultChildId", DefaultChildId);
    members("Children", Children);
    // Two steps up: this adds the user's members, and UserViewResponse in turn adds those of
    // BaseResponse.
    UserViewResponse::Describe(members);
}

void LoginResponse::Describe(JsonMembers& members) {
    members("access_token", access_token);
    members("accept_terms_of_use", accept_terms_of_use);
    members("expires_in", expires_in);
    members("token_type", token_type);
    // Shares its letters with Error of BaseResponse, though names are otherwise matched in any
    // case. The exact spelling tells them apart, so an answer with both fills both.
    members("error", error);
    members("error_description", error_description);
    BaseResponse::Describe(members);
}

void MiroskAuthRequest::Describe(JsonMembers& members) {
    members("access_token", access_token);
    members("token_type", token_type);
    members("expires_in", expires_in);
}

}
