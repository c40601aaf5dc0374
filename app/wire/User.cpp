/*
 * Builds a User from either version of the back end's answer and turns it back into one. Missing
 * parts become default values on the way in, and the With functions return a changed copy and
 * leave the original as it was.
 */
#include "app/wire/User.h"

using namespace engine;

namespace app {

namespace {

// One template serves both answer types, as their four shared parts have the same names.
// Experiments come separately because the older answer has none.
template <class Answer> User FromParts(const Answer& answer, std::optional<UserInfoResponseV2Experiments> experiments) {
    return {.Auth = answer.Auth.value_or(AuthInfoResponse{}),
            .Account = answer.Account.value_or(AccountInfoResponse{}),
            .Personal = answer.Personal.value_or(PersonalInfoResponse{}),
            .App = answer.App.value_or(AppInfoResponse{}),
            .Experiments = std::move(experiments)};
}

}

Personal::Personal(PersonalInfoResponse given) : PersonalInfoResponse(std::move(given)) {
    // Dropping the placeholder here means that Age and AgeCategory need to test just for a missing
    // date.
    if (BirthDate && BirthDate->Year() == 1) BirthDate.reset();
}

int Personal::Age() const {
    if (!BirthDate) return 0;
    // Leap days are not counted, so a birthday comes slightly early: born on 1 March 2020, a child
    // counts as 4 on 29 February 2024, after 1460 days.
    return int((DateTime::Now() - *BirthDate) / std::chrono::days(365));
}

AgeCategoryV2_0 Personal::AgeCategory() const {
    return BirthDate ? AgeCategoryUtils::GetAgeCategoryFromAge(Age()) : AgeCategoryV2_0::None;
}

User User::CreateFrom(const std::optional<UserInfoResponse>& answer, std::optional<UserInfoResponseV2Experiments> experiments) {
    // Without an answer the given experiments are dropped as well, and the default user has an
    // empty set of them.
    return answer ? FromParts(*answer, std::move(experiments)) : CreateDefault();
}

User User::CreateFrom(const std::optional<UserInfoResponseV2>& answer) {
    return answer ? FromParts(*answer, answer->Experiments) : CreateDefault();
}

User User::WithApp(AppInfoResponse app) const {
    User changed = *this;
    changed.App = std::move(app);
    return changed;
}

User User::WithPersonal(PersonalInfoResponse personal) const {
    User changed = *this;
    // The assignment goes through Personal's constructor, so a birth date in year 1 is removed
    // here too.
    changed.Personal = std::move(personal);
    return changed;
}

UserInfoResponse User::ToUserResponse() const {
    return {.Auth = Auth, .Account = Account, .Personal = Personal, .App = App};
}

UserInfoResponseV2 User::ToUserResponseV2() const {
    return {.Auth = Auth, .Account = Account, .Personal = Personal, .App = App, .Experiments = Experiments};
}

void User::Describe(JsonMembers& members) {
    members("auth", Auth);
    members("account", Account);
    members("personal", Personal);
    members("app", App);
    members("experiments", Experiments);
}

}
