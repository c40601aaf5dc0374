/*
 * Asks for a two-digit number written in words and reports whether it was entered. AskForNumber
 * draws a number and sets asks once the question is shown; EnterDigit collects two digits, clears
 * asks and lets GateKeeper judge, then closes the popup with Success or asks anew. The service
 * holds the number and the digits, and ShowDigits draws from it.
 */
#include "app/onboarding/windows/ParentControlPopup.h"
#include "app/accounts/TwoLocalsLabel.h"
#include "app/ui/gate/GateKeeper.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

static std::string Colored(const std::string& color, const std::string& text) {
    return "<color=" + color + ">" + text + "</color>";
}

void ParentControlPopup::Ask(common::IWindowManager& windows, Owner& asker, std::function<void(bool)> answer) {
    const auto popup = windows.Show<ParentControlPopup>();
    for (const bool passed : {true, false})
        (passed ? popup->Success : popup->CloseClicked).Subscribe(asker, [&windows, popup, answer, passed] {
            // Closed before the answer is given, as that may open a window of its own.
            windows.ClosePopup(popup);
            answer(passed);
        });
}

void ParentControlPopup::Settings(SettingList& list) {
    SlidingPopup::Settings(list);
    list("_textColor", _textColor)("_errorColor", _errorColor)("_successColor", _successColor);
}

// Its own texts are no keys, so they come after the window was translated.
void ParentControlPopup::Started() {
    CloseBy("CloseButton");
    for (int digit = 1; digit <= 9; ++digit)
        RegisterVisualElement("Num" + ToText(digit), [this, digit] { EnterDigit(digit); })->SetText(ToText(digit));
    GateKeeper::HearDigits(*this, [this](int digit) { EnterDigit(digit); });
    AskForNumber();
}

Task<> ParentControlPopup::AskForNumber() {
    // This also empties both digits, so ShowDigits clears the display.
    service.GeneratePassword();
    ShowDigits();
    co_await AwaitRest(*this, [this](const std::string& text) { ShowQuestion(text); });
    const Language language = AppLanguage();
    ShowQuestion(Format("{0} <b>{1}</b>", language == Language::Rus ? "Введите" : "Enter",
                        Colored(_textColor, service.TextCode(language))));
    // Only from here do digits count; during the wait above, EnterDigit hands them to GateKeeper
    // instead.
    asks = true;
}

Task<> ParentControlPopup::EnterDigit(int digit) {
    if (!asks) co_return GateKeeper::Get().Disturb(digit);
    // In the service 0 marks an empty place, and its numbers contain none.
    if (digit == 0) co_return;
    service.EnterDigit(digit);
    ShowDigits();
    if (!service.Complete()) co_return;
    // Cleared before the wait, so that further digits don't set off a second judgement of the same
    // answer.
    asks = false;
    // Judge has the last word, with the password check as one of the things it is told. The delay
    // goes in as 0.628 seconds.
    const bool opens = co_await GateKeeper::Judge(*this, service.CheckPassword(), digit, DELAY_MILLISECONDS / 1000.0);
    if (opens) AnimatedClose(&Success);
    else AskForNumber();
}

void ParentControlPopup::ShowQuestion(const std::string& text) const {
    UIDocument().Named("QuestionLabel").SetText(text);
}

void ParentControlPopup::ShowDigits() const {
    const auto shown = [this](int digit) {
        // A first digit stays plain; the colour comes with the second, when there is an answer to
        // check.
        if (!service.Complete()) return digit ? ToText(digit) : "";
        return Colored(service.CheckPassword() ? _successColor : _errorColor, ToText(digit));
    };
    UIDocument().Named("CodeDisplay1").SetText(shown(service.Num1));
    UIDocument().Named("CodeDisplay2").SetText(shown(service.Num2));
}

}
