/*
 * Checks the scrubbing of phone numbers and e-mail addresses, first on single texts and then on
 * parameters with nested values. The texts come as pairs of input and expected rest, followed by
 * near misses that must come back unchanged.
 */
#include "app/analytics/RegexUtils.h"
#include <gtest/gtest.h>

using namespace engine;
using namespace app;

TEST(RegexUtils, RemovesPhonesAndAddressesAndKeepsWhatIsAround) {
    const std::pair<const char*, const char*> cases[] = {
        {"call +79001234567 now", "call  now"}, {"+79001234567", ""},         {"+79001234567,+79007654321", ","},
        {"to mum.b-c@mail-x.co.uk!", "to !"},   {"мама@почта.рф.", "."},      {"a@b.ru c@d.ru", " "},
        {"<a@mail.example.com>", "<>"},         {"a+kids@b.info;c@d.e", ";"},
    };
    for (const auto& [text, scrubbed] : cases) EXPECT_EQ(RegexUtils::FindAndReplaceEmailOrPhoneWithEmpty(text), scrubbed);
    // Too few and too many digits, a word character touching the number on either side, and
    // addresses that lack the name, the first label or the dot.
    for (const char* text : {"+7900123456", "+790012345678", "x+79001234567", "+79001234567x", "@b.ru", "a@.ru", "a@b"})
        EXPECT_EQ(RegexUtils::FindAndReplaceEmailOrPhoneWithEmpty(text), text);
}

TEST(RegexUtils, ScrubsTextsAndListsAmongParameters) {
    common::EventParameters parameters =
        Json::Parse(R"({"a":null,"b":"x@y.ru!","c":["+79001234567",null],"d":{"e":"x@y.ru","f":7}})")->Entries();
    RegexUtils::TryToReplaceEmailOrPhoneFromDictValues(parameters);
    // Comparing the whole compact text also shows that nulls, the number 7, the names and the
    // order survive.
    EXPECT_EQ(Json(parameters).Compact(), R"({"a":null,"b":"!","c":["",null],"d":{"e":"","f":7}})");
}
