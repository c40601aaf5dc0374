/*
 * Looks a key up in the keyset for the current language and picks the form that fits a count. The
 * keyset and the language change independently, each raising its own event, so that texts on show
 * can be asked for again.
 */
#include "app/texts/BasicLocalizer.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace app {

// Judges the count by its last digits as text. It must not be empty, which GetString sees to.
static const std::string& RussianForm(const PluralForms& forms, const std::string& amount) {
    if (amount.find_first_of(",.") != amount.npos) return forms.Other;
    // The teens come before the last digit is judged: "11" and "112" take Many, while "21" takes
    // Singular, "22" Few and "25" Many.
    if (amount.size() > 1 && amount[amount.size() - 2] == '1') return forms.Many;
    if (amount.back() == '1') return forms.Singular;
    return amount.back() >= '2' && amount.back() <= '4' ? forms.Few : forms.Many;
}

Result<std::shared_ptr<BasicLocalizer>> BasicLocalizer::FromJobject(const Json& exported, const std::string& language) {
    const auto localizer = std::make_shared<BasicLocalizer>();
    if (const Result<> updated = localizer->UpdateFromJobject(exported); !updated) return Failure{updated.Why()};
    localizer->SetCurrentLanguage(language);
    return localizer;
}

Result<> BasicLocalizer::UpdateFromJobject(const Json& exported) {
    Result<Keyset> keyset = Keyset::From(exported);
    if (!keyset) return Failure{keyset.Why()};
    // Replaced only once the new one has been read whole, and before the event, so listeners find
    // the new texts.
    _keyset = std::move(*keyset);
    OnKeysetUpdated.Raise();
    return {};
}

void BasicLocalizer::SetCurrentLanguage(const std::string& language) {
    if (language == _currentLanguage) return;
    // The form in which languages are looked up: " RU " becomes "ru".
    _currentLanguage = ToLower(Trim(language));
    OnLanguageChanged.Raise();
}

std::string BasicLocalizer::GetString(const std::string& key, const std::string& forPlural) const {
    const auto item = _keyset.Items.find(key);
    if (item == _keyset.Items.end() || !item->second.Translations.contains(_currentLanguage)) return key;
    const PluralForms& forms = item->second.Translations.at(_currentLanguage).Payload;
    if (!item->second.Plural || forPlural.empty()) return forms.Singular;
    if (_currentLanguage == "ru") return RussianForm(forms, forPlural);
    // In English any count but exactly "1" takes Other, "0" included. Further languages have no
    // rule here and use Singular.
    return _currentLanguage == "en" && forPlural != "1" ? forms.Other : forms.Singular;
}

}
