// Enumerations from texts, and as sets of bits.
#pragma once
#include "engine/base/Strings.h"

namespace common {

namespace EnumConverter {

// By a member's name, in any letter case, or by its number. None for what is no member.
template <engine::NamedEnum T> std::optional<T> TryConvertStringToEnum(std::string_view text) {
    const std::string name = engine::Trim(text);
    const std::optional<int> number = engine::ParseInt(name);
    for (const engine::EnumNames::Member& member : NamesOf(T{}).members)
        if (member.value == number || engine::EqualsIgnoringCase(member.name, name)) return T(member.value);
    return std::nullopt;
}

}

namespace FlagsHelper {

// Whether they share any bit.
template <class T> bool IsSet(T flags, T flag) {
    return (int(flags) & int(flag)) != 0;
}

template <class T> void Set(T& flags, T flag) {
    flags = T(int(flags) | int(flag));
}

template <class T> void Unset(T& flags, T flag) {
    flags = T(int(flags) & ~int(flag));
}

}

}
