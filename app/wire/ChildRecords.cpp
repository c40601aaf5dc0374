/*
 * Ties the fields of a child's records to their JSON names, for reading and writing alike. The
 * request records list their own members and then call the base's Describe by name, down to
 * ChildBaseRequest; the two view responses list the child's members themselves and add the answer
 * envelope. Describe is not virtual, so a forgotten base call would lose those members without an
 * error.
 */
#include "app/wire/ChildRecords.h"

using namespace engine;

namespace app {

void ChildBaseRequest::Describe(JsonMembers& members) {
    members("Name", Name);
    members("AgeCategory", AgeCategory);
    members("Gender", Gender);
    members("Tags", Tags);
}

void ChildCreateRequest::Describe(JsonMembers& members) {
    members("Udid", Udid);
    ChildBaseRequest::Describe(members);
}

void UserChildBaseRequest::Describe(JsonMembers& members) {
    members("BirthDate", BirthDate);
    ChildBaseRequest::Describe(members);
}

void UserChildCreateRequest::Describe(JsonMembers& members) {
    members("Udid", Udid);
    UserChildBaseRequest::Describe(members);
}

void UserChildParentViewResponse::Describe(JsonMembers& members) {
    members("Id", Id);
    members("Name", Name);
    members("AgeCategory", AgeCategory);
    members("Gender", Gender);
    // Makes the zero date the declared default, so that the API's rules leave it out: a fresh
    // record is written as {}.
    members("CreatedDate", CreatedDate).Default({});
    members("Tags", Tags);
    members("IsActive", IsActive);
    members("BirthDate", BirthDate).Default({});
    members("TotalGamesDifficulty", TotalGamesDifficulty);
    BaseResponse::Describe(members);
}

void UserChildViewResponse::Describe(JsonMembers& members) {
    members("Id", Id);
    members("Name", Name);
    members("AgeCategory", AgeCategory);
    members("Language", Language);
    members("UserId", UserId);
    members("Gender", Gender);
    members("BirthDate", BirthDate).Default({});
    members("Tags", Tags);
    BaseResponse::Describe(members);
}

void GameProfile::Describe(JsonMembers& members) {
    members("DayNumber", DayNumber);
}

}
