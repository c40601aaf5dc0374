// The user as the game back end sends and takes it.
#pragma once
#include "app/wire/ApiModel.h"

namespace app {

// The account part of the user. Texts are optional and may be missing, while the id and the two
// flags are plain and read as 0 or false when not set. Describe is a template, so it works with
// any visitor that can be called with a key and a member.
struct AuthInfoResponse : ApiModel<AuthInfoResponse> {
    std::int64_t Puid = 0; // the id under which all of this user's data is kept
    std::optional<std::string> Login;
    std::optional<std::string> DisplayName;
    std::optional<std::string> DefaultAvatarId;
    // Becomes UserIcon in the record for older web pages.
    std::optional<std::string> AvatarUrl;
    std::optional<std::string> FirstName;
    std::optional<std::string> LastName;
    bool IsAvatarEmpty = false;
    bool IsChild = false;
    std::optional<std::string> RealName;
    std::optional<std::string> AppId;
    // Becomes DefaultEmail in the record for older web pages; that record's list of emails is not
    // filled from it.
    std::optional<std::string> Email;

    // The keys are in camel case and are the contract with the back end. Fields can be renamed
    // freely, but the quoted keys cannot.
    template <class Members> void Describe(Members& members) {
        members("puid", Puid);
        members("login", Login);
        members("displayName", DisplayName);
        members("defaultAvatarId", DefaultAvatarId);
        members("avatarUrl", AvatarUrl);
        members("firstName", FirstName);
        members("lastName", LastName);
        members("isAvatarEmpty", IsAvatarEmpty);
        members("isChild", IsChild);
        members("realName", RealName);
        members("appId", AppId);
        members("email", Email);
    }
};

// Holds the country of registration apart from the current location; both may be missing, and
// neither stands in for the other.
struct AccountInfoResponse : ApiModel<AccountInfoResponse> {
    std::optional<std::string> RegistrationCountry;
    std::optional<std::string> CurrentLocation;

    template <class Members> void Describe(Members& members) {
        members("registrationCountry", RegistrationCountry);
        members("currentLocation", CurrentLocation);
    }
};

// The plain wire form, which keeps a birth date as it came. Personal derives from it and adds the
// age and the check for a date in year 1, so use that type for anything that depends on the age.
struct PersonalInfoResponse : ApiModel<PersonalInfoResponse> {
    std::optional<std::string> Name;
    std::optional<engine::DateTime> BirthDate;
    std::optional<std::string> Gender;

    template <class Members> void Describe(Members& members) {
        members("name", Name);
        members("birthDate", BirthDate);
        members("gender", Gender);
    }
};
using PersonalInfoRequest = PersonalInfoResponse; // the back end takes what it gives

// A part of its own with a single member; User::WithApp replaces it as a whole.
struct AppInfoResponse : ApiModel<AppInfoResponse> {
    std::optional<std::string> Language;

    template <class Members> void Describe(Members& members) { members("language", Language); }
};

// One entry of TestIds, which pairs a test with the bucket number given for it.
struct UserInfoResponseV2ExperimentsTestIdsInner : ApiModel<UserInfoResponseV2ExperimentsTestIdsInner> {
    std::optional<std::string> TestId;
    std::int64_t BucketId = 0;

    template <class Members> void Describe(Members& members) {
        members("testId", TestId);
        members("bucketId", BucketId);
    }
};

// Flags and TestIds are independent and may each be missing. A missing TestIds differs from an
// empty list, so test it before looping over it.
struct UserInfoResponseV2Experiments : ApiModel<UserInfoResponseV2Experiments> {
    std::optional<std::string> Flags; // all feature flags in one text
    std::optional<std::vector<UserInfoResponseV2ExperimentsTestIdsInner>> TestIds;

    template <class Members> void Describe(Members& members) {
        members("flags", Flags);
        members("testIds", TestIds);
    }
};

// Any of the four parts may be missing. User::CreateFrom fills such gaps with default parts, so
// code that works on a User is spared these checks.
struct UserInfoResponse : ApiModel<UserInfoResponse> {
    std::optional<AuthInfoResponse> Auth;
    std::optional<AccountInfoResponse> Account;
    std::optional<PersonalInfoResponse> Personal;
    std::optional<AppInfoResponse> App;

    template <class Members> void Describe(Members& members) {
        members("auth", Auth);
        members("account", Account);
        members("personal", Personal);
        members("app", App);
    }
};

// The parts of UserInfoResponse and the experiments. Keep the names of the four shared parts equal
// in both types, since FromParts in User.cpp reads them through one template.
struct UserInfoResponseV2 : ApiModel<UserInfoResponseV2> {
    std::optional<AuthInfoResponse> Auth;
    std::optional<AccountInfoResponse> Account;
    std::optional<PersonalInfoResponse> Personal;
    std::optional<AppInfoResponse> App;
    // Passed on to User as it is: when it is missing from an answer, the User has no experiments
    // either, and no default is put in its place.
    std::optional<UserInfoResponseV2Experiments> Experiments;

    template <class Members> void Describe(Members& members) {
        members("auth", Auth);
        members("account", Account);
        members("personal", Personal);
        members("app", App);
        members("experiments", Experiments);
    }
};

}
