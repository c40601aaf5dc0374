/*
 * Fills a pattern in two passes. Localize first puts the arguments in place of plain marks such as
 * {0}, then finds marks that list forms, such as {0:apple|apples}, and lets FormFor choose one by
 * the count and the language's plural function. The first form that cannot be chosen ends the work
 * with its Failure.
 */
#include "app/texts/PluralLocalizer.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace app::PluralLocalizer {

int GetPluralFormsIndex(Language lang, int n) {
    if (lang == Language::Eng) return n == 1 ? 0 : 1;
    if (lang != Language::Rus) return 0;
    // The tens digit is tested first, because 11 to 19 take the third form whatever their last
    // digit: 112 % 100 / 10 is 1, so 112 gives 2, though it ends in 2.
    if (n % 100 / 10 == 1) return 2;
    if (n % 10 == 1) return 0;
    // The remainder of a negative count is negative or 0, so -1 gives the third form.
    return n % 10 >= 2 && n % 10 <= 4 ? 1 : 2;
}

PluralFunction GetPluralFactory(Language lang) {
    return [lang](int n) { return GetPluralFormsIndex(lang, n); };
}

static Result<std::string> FormFor(const Json& count, std::string_view forms, const PluralFunction& plural) {
    if (!count.IsInteger() || !std::in_range<int>(count.AsInteger())) return Failure{"not a count: " + count.Compact()};
    const std::vector<std::string> listed = Split(forms, "|");
    // A negative place would turn into a huge unsigned one here, and so fail the range test below.
    const std::size_t place = plural(int(count.AsInteger()));
    if (place >= listed.size()) return Failure{Format("no form {0} in {1}", place, forms)};
    return listed[place];
}

Result<std::string> Localize(std::string pattern, const PluralFunction& plural, const Json::List& args) {
    // The closing brace belongs to the searched mark, so {0:...} is left for the second pass.
    for (std::size_t i = 0; i < args.size(); ++i) pattern = Replace(pattern, "{" + ToText(i) + "}", args[i].Plain());
    for (std::size_t open = 0; (open = pattern.find('{', open)) != pattern.npos;) {
        const std::size_t colon = pattern.find_first_not_of("0123456789", open + 1), close = pattern.find('}', open);
        // The test of close must come first: once there is a closing brace, the search for a
        // character that is no digit ends there at the latest, so colon is a valid place. Braces
        // without digits, colon or forms stay in the text as they are.
        if (close == pattern.npos || colon == open + 1 || pattern[colon] != ':' || close == colon + 1) {
            ++open;
            continue;
        }
        // A number too big to parse counts as an argument that is not given, and so as the count
        // 0.
        const std::size_t index = ParseInteger(pattern.substr(open + 1, colon - open - 1)).value_or(args.size());
        const auto form =
            FormFor(index < args.size() ? args[index] : Json(0), pattern.substr(colon + 1, close - colon - 1), plural);
        if (!form) return form;
        pattern.replace(open, close + 1 - open, *form);
        // Goes on behind the inserted form, so braces within it are not read as marks.
        open += form->size();
    }
    return pattern;
}

}
