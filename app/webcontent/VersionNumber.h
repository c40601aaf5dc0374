// A version of two to four whole numbers. A part that is left out is not 0: "1.2" and "1.2.0" differ.
#pragma once
#include <optional>
#include <string>
#include <vector>

namespace app {

struct VersionNumber {
    static std::optional<VersionNumber> Parse(std::string_view text);

    std::string ToString() const;
    bool operator==(const VersionNumber&) const = default;

    std::vector<int> parts;
};

}
