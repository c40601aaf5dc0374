// A repeating-key XOR, for values that are delivered in that form. It hides from a glance, and protects nothing.
// Only its test uses it today.
#pragma once
#include <optional>
#include <string>

namespace app::Security {

// Over the texts' UTF-16 units. None for an empty key.
std::optional<std::string> Xor(std::string_view input, std::string_view key);
// None, and an error that quotes neither argument, for bad Base64 or an empty key.
std::optional<std::string> DecodeAndXor(std::string_view base64, std::string_view key);

}
