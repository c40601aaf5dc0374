// The header lines of a request or an answer, in their order. Names match without case and may repeat.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class HttpHeaders {
public:
    using Line = std::pair<std::string, std::string>;

    HttpHeaders() = default;
    HttpHeaders(std::initializer_list<Line> lines) : lines(lines) {}

    void Add(std::string name, std::string value) { lines.emplace_back(std::move(name), std::move(value)); }
    // "Name: value" as it came over the wire; false if it is no header.
    bool AddLine(std::string_view line);
    // The first value of that name.
    std::optional<std::string> Find(std::string_view name) const;
    // False if a name or a value could break out of its line.
    bool AreWellFormed() const;

    bool empty() const { return lines.empty(); }
    auto begin() const { return lines.begin(); }
    auto end() const { return lines.end(); }

private:
    std::vector<Line> lines;
};

// Whether the text may stand as a method or a header's name.
bool IsHttpToken(std::string_view text);

}
