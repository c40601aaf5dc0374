// The texts of the start record that games decide by, each brought to one of its few known values.
#pragma once
#include <string>

namespace kit {

struct InitializeDto;

template <class Self> class KnownText {
public:
    const std::string& ToString() const { return value; }
    operator const std::string&() const { return value; }
    bool operator==(const KnownText&) const = default;
    // In any letter case, but without other spellings: "ru" is not "rus".
    bool operator==(std::string_view text) const;

protected:
    std::string value;
};

struct Language : KnownText<Language> {
    static constexpr std::string_view Rus = "rus", Eng = "eng";

    // Also takes "ru" and "en"; throws for any other.
    explicit Language(std::string_view text);
};

struct LaunchType : KnownText<LaunchType> {
    static constexpr std::string_view Catalog = "catalog", Map = "map", Undefined = "undefined";

    explicit LaunchType(std::string_view text);
    static LaunchType FromDto(const InitializeDto* dto);
    bool FromMap() const { return value == Map; }
};

struct Difficulty : KnownText<Difficulty> {
    static constexpr std::string_view Easy = "easy", Medium = "medium", Hard = "hard", Auto = "auto", Undefined = "undefined";

    explicit Difficulty(std::string_view text);
    static Difficulty FromDto(const InitializeDto* dto);
};

}
