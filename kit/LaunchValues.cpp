/*
 * Turns free text into lower-case known values, so that later comparisons need to lower only the
 * other side. Language is strict and throws for what it does not know, while launch type and
 * difficulty fall back to "undefined". The FromDto calls accept a null record and go through the
 * same constructors.
 */
#include "kit/LaunchValues.h"
#include "common/Exception.h"
#include "engine/base/Strings.h"
#include "kit/InitializeDto.h"

using namespace engine;

namespace kit {

template <class Self> bool KnownText<Self>::operator==(std::string_view text) const {
    return value == ToLower(text);
}

// The comparison's body is visible only here, so each type built on KnownText needs its own line,
// or its users fail to link.
template class KnownText<Language>;
template class KnownText<LaunchType>;
template class KnownText<Difficulty>;

static std::string KnownOrUndefined(std::string_view text, std::initializer_list<std::string_view> known) {
    const std::string lower = ToLower(text);
    return std::ranges::count(known, lower) ? lower : "undefined";
}

static bool HasParams(const InitializeDto* dto) {
    return dto && dto->webgame && !dto->webgame->gameParams.IsNull();
}

Language::Language(std::string_view text) {
    const std::string lower = ToLower(text);
    // Both spellings end as one value: "RU" and "Rus" are stored as "rus".
    if (lower == Rus || lower == "ru") value = Rus;
    else if (lower == Eng || lower == "en") value = Eng;
    else if (text.empty()) throw common::ArgumentNullException("value");
    else throw common::ArgumentException("Language not supported " + std::string(text));
}

LaunchType::LaunchType(std::string_view text) {
    value = KnownOrUndefined(text, {Catalog, Map});
}

LaunchType LaunchType::FromDto(const InitializeDto* dto) {
    if (!HasParams(dto)) return LaunchType(Undefined);
    // A level of -1 means the game was not started from the map; any other number, 0 included,
    // gives "map".
    return LaunchType(dto->webgame->GetGameMapLevel() == -1 ? Catalog : Map);
}

Difficulty::Difficulty(std::string_view text) {
    value = KnownOrUndefined(text, {Easy, Medium, Hard, Auto});
}

Difficulty Difficulty::FromDto(const InitializeDto* dto) {
    // Absent parameters and an absent key both lead to an empty text below, which becomes
    // "undefined".
    const Json* text = HasParams(dto) ? dto->webgame->gameParams.FindExact("difficulty") : nullptr;
    if (text && !text->IsNull() && !text->IsText())
        throw common::Exception("InvalidCastException", "The game parameter difficulty: expected a text");
    return Difficulty(text ? text->AsText() : "");
}

}
