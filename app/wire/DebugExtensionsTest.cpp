/*
 * Checks the exact debug text of a parent read from JSON, with one child inside, and that of a
 * plain map.
 */
#include "app/wire/DebugExtensions.h"

using namespace app;
using DebugExtensions::ToDebugString;

TEST(DebugExtensions, ShowsAParentWithItsChildren) {
    // The input leaves out many members on purpose, to show how defaults print. The blank Name
    // must become null, and the child's numbers 14 and 2 must become Age_4_5 and Female.
    const auto parent =
        engine::FromJsonText<UserParentViewResponse>(R"({"Id": 1, "Email": "a@b.ru", "Name": " ", "Language": "Rus",
        "Children": [{"Id": 7, "AgeCategory": 14, "Gender": 2, "BirthDate": "2020-05-01", "Tags": ["a", "b"], "IsActive": true}]})");
    EXPECT_EQ(ToDebugString(*parent),
              R"({"Id": 1, "Email": "a@b.ru", "Uuid": null, "Name": null, "Phone": null, "TimezoneOffset": 0, )"
              R"("IsUpdateDevice": false, "Language": 2, "AcceptTermsOfUse": false, "DefaultChildId": null, "Children": [)"
              R"({"Id": 7, "Name": null, "AgeCategory": Age_4_5, "Gender": Female, "CreatedDate": 0001-01-01 00:00:00, )"
              R"("BirthDate": 2020-05-01 00:00:00, "Tags": [ a, b], "IsActive": true, "Messages": null, "Error": null})"
              R"(], "Country": null, "Messages": null, "Error": null})");
    // A map goes to the template overload, which quotes the values too and puts no space after the
    // comma.
    EXPECT_EQ(ToDebugString(std::map<std::string, int>{{"a", 1}, {"b", 2}}), R"({"a": "1","b": "2"})");
}
