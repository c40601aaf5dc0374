// The age groups that content and difficulty are chosen for.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/base/Names.h"

namespace common {

NAMED_ENUM(AgeCategoryV2_0, None = 0, Age_0_3 = 10, Age_3_4 = 13, Age_4_5 = 14, Age_5_6 = 15, Age_6_7 = 16, Age_7_100 = 17);

namespace AgeCategoryUtils {

// The age that a child of this category is about to reach; -1 if it is no category.
int GetAge(AgeCategoryV2_0 category);
// By name or number. What cannot be read counts as Age_3_4.
int GetAge(std::string_view category);
// None below zero.
AgeCategoryV2_0 GetAgeCategoryFromAge(int age);
// By calendar years alone, unlike Personal::AgeCategory. A year in the future gives the oldest group.
AgeCategoryV2_0 GetAgeCategoryFromBirthDate(const engine::DateTime& birthDate);

}

}
