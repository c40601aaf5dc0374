// Who uses the app: the user as the back end knows them, and the account that is signed in.
#pragma once
#include "app/records/AgeCategory.h"
#include "app/wire/UserModels.h"

namespace app {

// The child's name, birth date and gender, and what follows from them today.
struct Personal : PersonalInfoResponse {
    Personal() = default;
    // A back end that knows no birth date may send the first day of the year 1, which here is none, too.
    Personal(PersonalInfoResponse given);

    // In years of 365 days; 0 without a birth date.
    int Age() const;
    AgeCategoryV2_0 AgeCategory() const;
};

// Unlike in the back end's answers, no part is ever missing.
struct User {
    static User CreateDefault() { return {}; }
    // No answer gives the default user.
    static User CreateFrom(const std::optional<UserInfoResponse>& answer,
                           std::optional<UserInfoResponseV2Experiments> experiments);
    static User CreateFrom(const std::optional<UserInfoResponseV2>& answer);

    User WithApp(AppInfoResponse app) const;
    User WithPersonal(PersonalInfoResponse personal) const;
    UserInfoResponse ToUserResponse() const;
    UserInfoResponseV2 ToUserResponseV2() const;

    AuthInfoResponse Auth;
    AccountInfoResponse Account;
    app::Personal Personal;
    AppInfoResponse App;
    std::optional<UserInfoResponseV2Experiments> Experiments = UserInfoResponseV2Experiments{};

    void Describe(engine::JsonMembers& members);
};

// The account that is signed in. It has no JSON form and no text form, so that the token gets into no file or log by accident.
struct AMCurrentVentrel {
    static AMCurrentVentrel CreateDefault() { return {}; }
    bool operator==(const AMCurrentVentrel&) const = default;

    bool Exists = false;
    std::int64_t Uid = -1;
    std::optional<std::string> Token;
};

}
