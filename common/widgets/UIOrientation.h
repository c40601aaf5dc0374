// Which of its two layouts a window shows: "vertical" or "horizontal".
#pragma once
#include "engine/device/ScreenOrientation.h"
#include <optional>
#include <string>

namespace common {

class UIOrientation {
public:
    static const UIOrientation Vertical, Horizontal;

    UIOrientation() = default;
    // Taken as it is written.
    explicit UIOrientation(std::string value) : _value(std::move(value)) {}
    explicit UIOrientation(engine::ScreenOrientation screen);

    bool IsHorizontal() const { return *this == Horizontal; }
    // Vertical for all that is not vertical, also for a misspelt or unset one.
    UIOrientation Other() const { return *this == Vertical ? Horizontal : Vertical; }

    bool operator==(const UIOrientation&) const = default;
    bool Equals(const UIOrientation& other) const { return *this == other; }
    // The name may be written in any case. No name equals an orientation that is not set.
    bool Equals(const std::optional<std::string>& name) const;
    std::size_t GetHashCode() const { return std::hash<std::optional<std::string>>()(_value); }

    std::string ToString() const { return _value.value_or(""); }
    operator std::string() const { return ToString(); }

private:
    std::optional<std::string> _value;
};

inline const UIOrientation UIOrientation::Vertical{"vertical"};
inline const UIOrientation UIOrientation::Horizontal{"horizontal"};

}

template <> struct std::hash<common::UIOrientation> {
    std::size_t operator()(const common::UIOrientation& orientation) const { return orientation.GetHashCode(); }
};
