// Takes phone numbers (+7 and ten digits) and e-mail addresses out of what goes to analytics. What stands around them stays.
#pragma once
#include "common/services/IAnalyticsDelegate.h"

namespace app::RegexUtils {

std::string FindAndReplaceEmailOrPhoneWithEmpty(std::string_view text);
// In every text among the values, however deep in lists and objects.
void TryToReplaceEmailOrPhoneFromDictValues(common::EventParameters& parameters);

}
