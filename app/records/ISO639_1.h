// The two-letter codes of languages, as web pages take them. A language that the app lacks is warned of, and gives English.
#pragma once
#include "app/records/Language.h"

namespace app {

// The language that the device is set to.
NAMED_ENUM(SystemLanguage, Unknown, English, Russian);

namespace ISO639_1 {

inline constexpr char Ru[] = "ru", En[] = "en", Fr[] = "fr", De[] = "de", It[] = "it";
inline constexpr const char* DefaultCode = En;

std::string LanguageToISOCode(Language language);
// These two ignore letter case and blanks around the text.
std::string LanguageNameToISOCode(std::string_view languageName);
bool IsISOCode(std::string_view text);
std::string SystemLanguageToISOCode(SystemLanguage language);

}

}
