/*
 * Checks form entries and answers with success or with the localized message for what is wrong.
 * CheckNameAgeAndGender builds on CheckNameAndGender, and the first check that fails gives the
 * message.
 */
#include "app/ui/forms/Validator.h"
#include "app/texts/LocalizationUI.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace app::Validator {

static constexpr int minAgeInDays = 365;

// Takes the function, not its text, so that a text is looked up only on failure.
static Result<> Require(bool holds, std::string (&error)()) {
    return holds ? Result<>{} : Failure{error()};
}

Result<> CheckBirthDate(const DateTime& date) {
    // A date in the future fails here too.
    return Require(date.AddDays(minAgeInDays) <= DateTime::Now(), LocalizationUI::ValidatorIncorrectBirthDate);
}

Result<> CheckNameInSettings(std::string_view text) {
    return Require(!IsBlank(text), LocalizationUI::ValidatorNameError);
}

Result<> CheckName(std::string_view) {
    return {};
}

Result<> CheckNameAndGender(std::string_view text, bool genderSelected) {
    if (!IsBlank(text)) return Require(genderSelected, LocalizationUI::ValidatorIntroduceGanderError);
    // The name is missing in both cases; the message also asks for the gender if none is selected.
    return Failure{genderSelected ? LocalizationUI::ValidatorIntroduceNameError()
                                  : LocalizationUI::ValidatorIntroduceNameGanderError()};
}

Result<> CheckNameAgeAndGender(std::string_view text, bool genderSelected, bool hasBirthDate, int interestCount) {
    if (const Result<> named = CheckNameAndGender(text, genderSelected); !named) return named;
    if (!hasBirthDate) return Failure{LocalizationUI::ValidatorIncorrectBirthDate()};
    return Require(interestCount > 0, LocalizationUI::InterestSlideScreenNoInteresError);
}

Result<> CheckEmail(std::string_view text) {
    const std::vector<std::string> halves = Split(text, "@"), labels = Split(halves.back(), ".");
    const bool plausible = halves.size() == 2 && !halves.front().empty() && labels.size() >= 2 && !std::ranges::count(labels, "");
    return Require(plausible, LocalizationUI::ValidatorEmailError);
}

}
