/*
 * Draws a two-digit number, spells it in Russian or English, and collects the digits entered. The
 * number has two different digits, neither of them 0, and EnterDigit relies on that.
 */
#include "app/onboarding/windows/ParentControlService.h"
#include "engine/base/Random.h"

namespace app {

namespace {

struct Words {
    const char *tens[8], *between, *units[9];
};

constexpr Words russian{{"двадцать", "тридцать", "сорок", "пятьдесят", "шестьдесят", "семьдесят", "восемьдесят", "девяносто"},
                        " ",
                        {"один", "два", "три", "четыре", "пять", "шесть", "семь", "восемь", "девять"}};
constexpr Words english{{"twenty", "thirty", "forty", "fifty", "sixty", "seventy", "eighty", "ninety"},
                        "-",
                        {"one", "two", "three", "four", "five", "six", "seven", "eight", "nine"}};

}

void ParentControlService::GeneratePassword() {
    Num1 = Num2 = 0;
    // The word tables cover tens 2 to 9 and units 1 to 9, so RandomInteger must leave out its
    // upper bound. Multiples of 11 are drawn again: 44 could not be entered, as EnterDigit drops a
    // second digit equal to the first.
    do password = engine::RandomInteger(2, 10) * 10 + engine::RandomInteger(1, 10);
    while (password % 11 == 0);
}

void ParentControlService::EnterDigit(int digit) {
    // A double tap on the first digit thus counts once, and a third digit is ignored.
    if (!Num1) Num1 = digit;
    else if (!Num2 && digit != Num1) Num2 = digit;
}

std::string ParentControlService::TextCode(Language language) const {
    const Words& words = language == Language::Rus ? russian : english;
    // For 47 these are tens[2] and units[6], which make forty-seven.
    return std::string(words.tens[password / 10 - 2]) + words.between + words.units[password % 10 - 1];
}

}
