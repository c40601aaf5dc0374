/*
 * Builds a number's words from two lists that the constructor splits at each bar.
 */
#include "app/ui/gate/NumberToWords.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace app {

NumberToWords::NumberToWords(std::string_view digits, std::string_view tens)
    : _digits(Split(digits, "|")), _tens(Split(tens, "|")) {}

bool NumberToWords::CanConvertValue(int value) const {
    return value > 0 && value < 100 && _digits.size() >= 10 && _tens.size() >= 10;
}

std::string NumberToWords::Convert(int value, bool upperCase) const {
    if (!CanConvertValue(value)) return {};
    // With twenty entries in _digits, 15 is read whole, while 35 joins _tens[3] and _digits[5]; 20
    // gets the empty _digits[0].
    const std::string words = value < int(_digits.size()) ? _digits[value] : _tens[value / 10] + _digits[value % 10];
    return upperCase ? ToUpper(words) : words;
}

}
