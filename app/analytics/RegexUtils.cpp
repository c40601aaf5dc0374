// By hand: the library's regular expressions know no Cyrillic, and overflow the stack on long input.
#include "app/analytics/RegexUtils.h"
#include "common/text/StringUtilities.h"
#include "engine/base/Strings.h"
#include <algorithm>

using namespace engine;
using common::StringUtilities::IsWordCharacter;

namespace app::RegexUtils {

namespace {

using Text = std::u32string_view;

bool IsDigit(char32_t character) {
    return character >= '0' && character <= '9';
}

bool IsOfDomain(char32_t character) {
    return IsWordCharacter(character) || character == '-';
}

bool IsOfName(char32_t character) {
    return IsOfDomain(character) || character == '.' || character == '+';
}

// Counts from the start of the text: 0 if the first character does not belong or the text is
// empty, the full length if no character breaks the run.
std::size_t RunLength(Text text, bool (*belongs)(char32_t)) {
    return std::ranges::find_if_not(text, belongs) - text.begin();
}

// These two answer the length of what the text begins with, or 0.
std::size_t PhoneLength(Text text) {
    constexpr std::size_t digits = 11;
    if (!text.starts_with(U"+7")) return 0;
    // Leaves out the plus sign but keeps the 7, which is why eleven digits are expected and not
    // ten.
    const Text number = text.substr(1);
    // The digits must end after exactly eleven, and no other word character may follow:
    // "+790012345678" has twelve, and in "+79001234567x" the second run is longer than the first.
    // The 1 added is the plus sign.
    return RunLength(number, IsDigit) == digits && RunLength(number, IsWordCharacter) == digits ? digits + 1 : 0;
}

// "@label" and all the labels that follow it after dots: at least one.
std::size_t DomainLength(Text text) {
    if (!text.starts_with('@')) return 0;
    const std::size_t labelEnd = 1 + RunLength(text.substr(1), IsOfDomain);
    std::size_t end = labelEnd;
    // Takes a dot only together with a label after it, so the full stop in "@почта.рф." stays
    // outside. For "@mail-x.co.uk!" the end moves from 7 to 10 and then to 13.
    while (text.substr(end).starts_with('.')) {
        const std::size_t ending = RunLength(text.substr(end + 1), IsOfDomain);
        if (!ending) break;
        end += 1 + ending;
    }
    // Refuses "@.ru", where the first label is empty, and "@b", where no label follows a dot.
    return labelEnd > 1 && end > labelEnd ? end : 0;
}

std::u32string WithoutPhones(Text text) {
    std::u32string kept;
    while (!text.empty()) {
        // A phone may not begin right after a word character, so the number in "x+79001234567"
        // stays.
        const std::size_t phone = kept.empty() || !IsWordCharacter(kept.back()) ? PhoneLength(text) : 0;
        if (!phone) kept += text.front();
        text.remove_prefix(phone ? phone : 1);
    }
    return kept;
}

std::u32string WithoutEmails(Text text) {
    std::u32string kept;
    while (!text.empty()) {
        const std::size_t name = RunLength(text, IsOfName);
        const std::size_t domain = name ? DomainLength(text.substr(name)) : 0;
        // At least 1, or a space would hold the loop in place for good. A name without a domain is
        // kept and passed in one go. In "mum.b-c@mail-x.co.uk!" the name takes 7 and the domain
        // 13, so 20 characters go.
        const std::size_t length = std::max<std::size_t>(name + domain, 1);
        if (!domain) kept += text.substr(0, length);
        text.remove_prefix(length);
    }
    return kept;
}

// Builds a scrubbed copy and calls itself for nested values. Numbers, booleans and nulls come back
// as they are.
Json Scrubbed(const Json& value) {
    if (value.IsText()) return FindAndReplaceEmailOrPhoneWithEmpty(value.AsText());
    if (value.IsObject()) {
        Json::Members members = value.Entries();
        TryToReplaceEmailOrPhoneFromDictValues(members);
        return members;
    }
    if (!value.IsList()) return value;
    Json::List items;
    for (const Json& item : value.Items()) items.push_back(Scrubbed(item));
    return items;
}

}

std::string FindAndReplaceEmailOrPhoneWithEmpty(std::string_view text) {
    // Works on code points and not on bytes, so a Cyrillic letter is one character to the checks
    // above.
    return EncodeUtf8(WithoutEmails(WithoutPhones(DecodeUtf8(text))));
}

void TryToReplaceEmailOrPhoneFromDictValues(common::EventParameters& parameters) {
    // Names are left as they are, also in nested objects, which come back here through Scrubbed.
    for (auto& [name, value] : parameters) value = Scrubbed(value);
}

}
