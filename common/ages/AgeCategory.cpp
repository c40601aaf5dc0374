#include "common/ages/AgeCategory.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace common::AgeCategoryUtils {

using enum AgeCategoryV2_0;

int GetAge(AgeCategoryV2_0 category) {
    switch (category) {
    case Age_0_3: return 3;
    case Age_3_4: return 4;
    case Age_4_5: return 5;
    case Age_5_6: return 6;
    case Age_6_7: return 7;
    case Age_7_100: return 8;
    default: return -1;
    }
}

int GetAge(std::string_view category) {
    if (const auto number = ParseInt(category)) return GetAge(AgeCategoryV2_0(*number));
    return GetAge(FromName<AgeCategoryV2_0>(category).value_or(Age_3_4));
}

AgeCategoryV2_0 GetAgeCategoryFromAge(int age) {
    if (age < 0) return None;
    for (const AgeCategoryV2_0 category : {Age_0_3, Age_3_4, Age_4_5, Age_5_6, Age_6_7})
        if (age < GetAge(category)) return category;
    return Age_7_100;
}

AgeCategoryV2_0 GetAgeCategoryFromBirthDate(const DateTime& birthDate) {
    const int years = DateTime::Now().Year() - birthDate.Year();
    return years < 0 ? Age_7_100 : GetAgeCategoryFromAge(years);
}

}
