/*
 * Turns the app's language, a language's name or the device's language into a two-letter code. The
 * three converters test for the two known languages and leave the rest to one helper, which logs a
 * warning and returns the default code. IsISOCode answers false instead.
 */
#include "app/records/ISO639_1.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app::ISO639_1 {

namespace {

std::string DefaultAfter(const std::string& warning) {
    DebugTarv::LogWarning(DebugTag::Client, warning);
    return DefaultCode;
}

}

std::string LanguageToISOCode(Language language) {
    if (language == Language::Eng) return En;
    if (language == Language::Rus) return Ru;
    return DefaultAfter("[ISO639_1.LanguageToISOCode] Unhandled Language. language = " + NameOf(language));
}

std::string LanguageNameToISOCode(std::string_view languageName) {
    if (languageName.empty()) return DefaultAfter("[ISO639_1.LanguageNameToISOCode] languageName is null or empty string!");
    // " rus " becomes "RUS" here and gives "ru".
    const std::string name = ToUpper(Trim(languageName));
    if (name == "ENG") return En;
    if (name == "RUS") return Ru;
    return DefaultAfter(Format("[ISO639_1.LanguageNameToISOCode] Unhandled languageName. languageName = {0}", languageName));
}

std::string SystemLanguageToISOCode(SystemLanguage language) {
    if (language == SystemLanguage::English) return En;
    if (language == SystemLanguage::Russian) return Ru;
    return DefaultAfter("[ISO639_1.SystemLanguageToISOCode] Unhandled language. language = " + NameOf(language));
}

bool IsISOCode(std::string_view text) {
    const std::string code = ToLower(Trim(text));
    if (code == Ru || code == En) return true;
    // Empty text is refused silently. This looks at the untrimmed text, so a single blank is
    // refused with a warning, and so is "fr".
    if (!text.empty()) DebugTarv::LogWarningFormat(DebugTag::Client, "[ISO639_1.IsISOCode] Unhandled str. str = {0}", text);
    return false;
}

}
