/*
 * Decodes Base64 and XORs the result with a key that repeats over the text's UTF-16 units.
 * DecodeAndXor refuses an empty key, decodes, replaces the bytes beyond ASCII and hands the rest
 * to Xor.
 */
#include "app/secrets/Security.h"
#include "common/log/DebugTarv.h"
#include "common/text/Utf16.h"
#include <algorithm>
#include <openssl/evp.h>

using namespace engine;
using namespace common;

namespace app::Security {

namespace {

std::optional<std::string> DecodeBase64(std::string text) {
    std::erase_if(text, [](char character) { return IsSpace(character); });
    // Counts from the first '=' to the end, or 0 without one. "a=cd" gives 3 and is refused;
    // "ab=c" gives 2 but does not end in "==", so it is refused too.
    const std::size_t padding = text.size() - std::min(text.find('='), text.size());
    if (padding > 2 || !text.ends_with(std::string(padding, '='))) return std::nullopt;
    std::vector<unsigned char> bytes(text.size() + 1);
    const int length = EVP_DecodeBlock(bytes.data(), reinterpret_cast<const unsigned char*>(text.data()), int(text.size()));
    // EVP_DecodeBlock returns -1 for bad input and counts padding as zero bytes: "bm4=" gives 3,
    // of which one is cut off below.
    if (length < int(padding)) return std::nullopt;
    return std::string(bytes.begin(), bytes.begin() + length - padding);
}

std::nullopt_t Failed(std::string_view type, std::string_view message) {
    DebugTarv::LogErrorFormat(DebugTag::Client, "[Security.DecodeAndXor] exception caught: {0}, {1}", type, message);
    return std::nullopt;
}

}

std::optional<std::string> Xor(std::string_view input, std::string_view key) {
    if (key.empty()) return std::nullopt;
    const std::u16string keyUnits = ToUtf16(key);
    std::u16string units = ToUtf16(input);
    for (std::size_t at = 0; at < units.size(); at++) units[at] ^= keyUnits[at % keyUnits.size()];
    return FromUtf16(units);
}

std::optional<std::string> DecodeAndXor(std::string_view base64, std::string_view key) {
    if (key.empty()) return Failed("ArgumentException", "the key is empty");
    std::optional<std::string> text = DecodeBase64(std::string(base64));
    if (!text) return Failed("FormatException", "the text is not Base64");
    const auto isBeyondAscii = [](unsigned char byte) { return byte > 127; };
    // One '?' for each such byte keeps the text pure ASCII, so that bytes and UTF-16 units match
    // one to one under the key.
    std::ranges::replace_if(*text, isBeyondAscii, '?');
    return Xor(*text, key);
}

}
