// Texts whose words follow a count: "{0} {0:apple|apples}".
// Only their test uses them today.
#pragma once
#include "app/records/Language.h"
#include "engine/base/Result.h"
#include "engine/storage/Json.h"
#include <functional>

namespace app::PluralLocalizer {

// From a count to the place of its form.
using PluralFunction = std::function<int(int)>;

int GetPluralFormsIndex(Language lang, int n);
PluralFunction GetPluralFactory(Language lang);
// Fails if a count is no whole number, or its form is not listed. A count that is not given is 0.
engine::Result<std::string> Localize(std::string pattern, const PluralFunction& plural, const engine::Json::List& args);

}
