// Names of types and of enumerations' members, for files, logs and errors.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

// An enumeration that knows its members' names: NAMED_ENUM(Mood, Calm, Merry = 10). In a namespace; values are plain numbers.
#define NAMED_ENUM(Name, ...)                                                                                                    \
    enum class Name { __VA_ARGS__ };                                                                                             \
    [[maybe_unused]] inline const engine::EnumNames& NamesOf(Name) {                                                             \
        static const engine::EnumNames names(#__VA_ARGS__);                                                                      \
        return names;                                                                                                            \
    }                                                                                                                            \
    static_assert(true)

namespace engine {

class EnumNames {
public:
    struct Member {
        std::string name;
        int value;
    };
    explicit EnumNames(std::string_view declaration);
    std::string Name(int value) const; // the number itself if no member has it
    std::optional<int> Value(std::string_view name) const;
    std::vector<Member> members;
};

template <class T>
concept NamedEnum = std::is_enum_v<T> && requires(T value) { NamesOf(value); };

template <NamedEnum T> std::string NameOf(T value) {
    return NamesOf(value).Name(int(value));
}

template <NamedEnum T> std::optional<T> FromName(std::string_view name) {
    if (const auto value = NamesOf(T{}).Value(name)) return T(*value);
    return std::nullopt;
}

// "memory::MatchCell"
std::string FullNameOf(const std::type_info& type);
// "MatchCell"
std::string NameOf(const std::type_info& type);

}
