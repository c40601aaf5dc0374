// The parental gate's question: a number of two digits, written out in words.
#pragma once
#include "app/records/Language.h"

namespace app {

class ParentControlService {
public:
    // From 21 to 99, of two different digits and without a zero.
    void GeneratePassword();
    // Ignores the first digit if it comes twice, as a key may be held or clicked twice, and whatever comes after the second.
    void EnterDigit(int digit);

    int Password() const { return password; }
    std::string TextCode(Language language) const;
    bool Complete() const { return Num2 != 0; }
    bool CheckPassword() const { return Num1 * 10 + Num2 == password; }

    int Num1 = 0, Num2 = 0; // 0 until it is entered

private:
    int password = 0;
};

}
