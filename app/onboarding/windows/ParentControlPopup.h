// The parental gate: it lets through whoever can read a number. A wrong answer brings a new one.
#pragma once
#include "app/onboarding/windows/ParentControlService.h"
#include "app/onboarding/windows/SlidingPopup.h"

namespace app {

class ParentControlPopup : public SlidingPopup {
public:
    static constexpr int DELAY_MILLISECONDS = 628; // for which an answer stays

    // Shows one, closes it, and tells whether it was passed.
    static void Ask(common::IWindowManager& windows, engine::Owner& asker, std::function<void(bool passed)> answer);

    engine::Event<> Success;

    void Settings(engine::SettingList& list) override;
    void Started() override;
    const ParentControlService& Service() const { return service; }

private:
    engine::Task<> AskForNumber();
    engine::Task<> EnterDigit(int digit);
    void ShowQuestion(const std::string& text) const;
    void ShowDigits() const;

    std::string _textColor, _errorColor, _successColor; // "#RRGGBB"
    ParentControlService service;
    bool asks = false; // a number is shown, and not answered yet
};

}
