// Takes phone numbers (+7 and ten digits) and e-mail addresses out of what goes to analytics. What stands around them stays.
#pragma once
#include "common/services/IAnalyticsDelegate.h"

namespace app::RegexUtils {

std::string FindAndReplaceEmailOrPhoneWithEmpty(std::string_view text);
// In the values that are texts or lists of texts.
void TryToReplaceEmailOrPhoneFromDictValues(common::EventParameters& parameters);

}
