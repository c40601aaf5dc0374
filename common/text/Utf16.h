// Texts as UTF-16 units, for the files and ciphers that count in them.
#pragma once
#include <string>
#include <string_view>

namespace common {

std::u16string ToUtf16(std::string_view text);
// Half a pair reads as U+FFFD.
std::string FromUtf16(std::u16string_view units);

}
