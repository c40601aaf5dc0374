// Numbers from 1 to 99 in words.
#pragma once
#include <string>
#include <vector>

namespace app {

class NumberToWords {
public:
    // Two lists such as "|one |two …|nineteen " and "|ten |twenty …": the first entry is empty, each word ends in a blank.
    NumberToWords(std::string_view digits, std::string_view tens);

    bool CanConvertValue(int value) const;
    // Empty if it cannot.
    std::string Convert(int value, bool upperCase) const;

private:
    std::vector<std::string> _digits, _tens;
};

}
