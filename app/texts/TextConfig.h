// A table from keys to texts in one language. In a file it is one flat object.
#pragma once
#include <map>
#include <optional>
#include <string>

namespace app {

using TextConfig = std::map<std::string, std::string>;

// None for what is no such object.
std::optional<TextConfig> ReadTextConfig(std::string_view json);
std::string WriteTextConfig(const TextConfig& table);

}
