/*
 * Follows a user from the back end's answer into storage, back into both answer forms and out to
 * the pages, and checks how an age comes from a birth date. Cases that need an answer go through
 * UserOf, which parses the text and builds a User, and then compare whole JSON values or single
 * members. The age cases set the shared clock, so they have to release it again.
 */
#include "app/wire/AppModels.h"
#include "app/wire/MiroskForChildrenData.h"
#include "app/wire/User.h"
#include "common/log/LogRecorder.h"

using namespace app;
using namespace engine;
using enum AgeCategoryV2_0;

namespace {

// The puid is 2^53 + 1, which a double cannot hold: going through one would give ...992 and fail
// the id check on the page form below.
const char* const fullAnswer = R"({
    "auth": {"puid": 9007199254740993, "login": "anna", "displayName": "Аня", "defaultAvatarId": "7", "avatarUrl": "https://a/7",
             "firstName": "", "lastName": null, "isAvatarEmpty": true, "isChild": true, "realName": "Anna K", "appId": "kids",
             "email": "a@b.ru"},
    "account": {"registrationCountry": "RU", "currentLocation": "KZ"},
    "personal": {"name": "Mila", "birthDate": "2020-05-01T00:00:00", "gender": "female"},
    "app": {"language": "rus"},
    "experiments": {"flags": "{}", "testIds": [{"testId": "12", "bucketId": 3}]}
})";

User UserOf(std::string_view answer) {
    return User::CreateFrom(*FromJsonText<UserInfoResponseV2>(answer));
}

}

TEST(User, KeepsEveryMemberFromAnswerThroughStorageAndBack) {
    const Json stored = ToJson(UserOf(fullAnswer));
    EXPECT_EQ(stored, *Json::Parse(fullAnswer));

    const User loaded = *FromJson<User>(stored);
    EXPECT_EQ(ToJson(loaded.ToUserResponseV2()), stored);
    // The older form is given the experiments separately, while the V2 form above brings them
    // along.
    EXPECT_EQ(ToJson(User::CreateFrom(loaded.ToUserResponse(), loaded.Experiments)), stored);
}

TEST(User, MissingPartsBecomeDefaults) {
    EXPECT_EQ(ToJson(User::CreateFrom(std::nullopt)), ToJson(User::CreateDefault()));
    EXPECT_TRUE(User::CreateDefault().Experiments);

    const User user = UserOf(R"({"auth": null, "personal": {"birthDate": null}})");
    EXPECT_EQ(user.Auth.Puid, 0);
    // An answer without experiments keeps them null and still writes the member, whereas
    // CreateDefault fills them in.
    EXPECT_THAT(user.ToUserResponseV2().ToJson(), testing::EndsWith(R"("experiments":null})"));
}

TEST(User, HasNoAgeWithoutABirthDateHoweverTheBackEndSaysSo) {
    for (const char* date : {"null", R"("0001-01-01")", R"("0001-01-01T00:00:00Z")"}) {
        const User user = UserOf(R"({"personal": {"birthDate": )" + std::string(date) + "}}");
        EXPECT_FALSE(user.Personal.BirthDate) << date;
        EXPECT_EQ(user.Personal.Age(), 0);
        // Age 0 alone is ambiguous, as a child born two days ago has it too; the category None
        // tells a missing date apart.
        EXPECT_EQ(user.Personal.AgeCategory(), None);
    }
}

TEST(User, AgeCountsDaysForTheUserAndCalendarYearsElsewhere) {
    DateTime::SetNow(DateTime::From(2026, 1, 2, 12));
    // Age() matches whole periods of 365 days: 1094 days give 2 and 1095 give 3. The other rule
    // subtracts calendar years: 1900 days before 2 January 2026 is 20 October 2020, so it sees
    // 2026 - 2020 = 6 and answers Age_6_7, while 1900 / 365 gives 5 and Age_5_6. The negative row
    // is a birth date 400 days ahead.
    const struct {
        int daysAgo, age;
        AgeCategoryV2_0 byDays, byYears;
    } cases[] = {{2, 0, Age_0_3, Age_0_3},    {1094, 2, Age_0_3, Age_3_4},    {1095, 3, Age_3_4, Age_3_4},
                 {1460, 4, Age_4_5, Age_4_5}, {1900, 5, Age_5_6, Age_6_7},    {2554, 6, Age_6_7, Age_7_100},
                 {-400, -1, None, Age_7_100}, {2555, 7, Age_7_100, Age_7_100}};
    for (const auto& [daysAgo, age, byDays, byYears] : cases) {
        SCOPED_TRACE(daysAgo);
        const DateTime born = DateTime::Now().AddDays(-daysAgo);
        const User user = User::CreateDefault().WithPersonal({.BirthDate = born});
        EXPECT_EQ(user.Personal.Age(), age);
        EXPECT_EQ(user.Personal.AgeCategory(), byDays);
        EXPECT_EQ(AgeCategoryUtils::GetAgeCategoryFromBirthDate(born), byYears);
    }
    // EXPECT failures do not leave the test, so a failed row still gets here and the fixed time
    // does not reach later tests.
    DateTime::SetNow(std::nullopt);

    // A category's name gives the upper end of its range, None gives -1, and text that is no
    // category gives 4 instead of an error.
    for (const auto& [text, age] : {std::pair{"Age_4_5", 5}, {"17", 8}, {"None", -1}, {"toddler", 4}})
        EXPECT_EQ(AgeCategoryUtils::GetAge(text), age) << text;
}

TEST(User, PagesGetTheAccountInTheirOwnForm) {
    MiroskForChildrenData forPages = MiroskForChildrenData::CreateFromUserResponse(UserOf(fullAnswer), "secret");
    // The id becomes text, the birthday has a space in place of the T, and an empty first name
    // stays distinct from a null last name.
    EXPECT_EQ(ToJson(forPages), *Json::Parse(R"({"authorization": "authorized", "user_icon": "https://a/7", "token": "secret",
        "data": {"id": "9007199254740993", "default_avatar_id": "7", "default_email": "a@b.ru", "real_name": "Anna K",
                 "is_avatar_empty": true, "is_child": true, "login": "anna", "client_id": "", "display_name": "Аня",
                 "first_name": "", "last_name": null, "emails": [], "birthday": "2020-05-01 00:00:00", "psuid": ""}})"));
    EXPECT_EQ(forPages.GetMiroskIdAsString(), "9007199254740993");
    // A negative number, digits followed by a letter, and no text at all each give an empty id.
    for (const char* noId : {"-1", "12a", ""}) {
        forPages.Data.Id = noId;
        EXPECT_EQ(forPages.GetMiroskIdAsString(), "");
    }
}

TEST(ApiModel, DescribesItselfForDebugging) {
    EXPECT_EQ(AppVersionResponse{.Available = true}.ToString(), "class AppVersionResponse {\n  Available: True\n}\n");
    EXPECT_THAT(UserOf(fullAnswer).ToUserResponseV2().ToString(),
                testing::HasSubstr("  App: class AppInfoResponse {\n  Language: rus\n}\n"));
}
