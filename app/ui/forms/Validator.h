// Checks what a parent typed about a child. A failure says why, in the app's language.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/base/Result.h"

namespace app::Validator {

// A year ago at least.
engine::Result<> CheckBirthDate(const engine::DateTime& date);
engine::Result<> CheckNameInSettings(std::string_view text);
// Any name will do.
engine::Result<> CheckName(std::string_view text);
engine::Result<> CheckNameAndGender(std::string_view text, bool genderSelected);
engine::Result<> CheckNameAgeAndGender(std::string_view text, bool genderSelected, bool hasBirthDate, int interestCount);
engine::Result<> CheckEmail(std::string_view text);

}
