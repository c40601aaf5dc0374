#include "app/onboarding/windows/ParentControlPopup.h"
#include "app/accounts/TwoLocalsLabel.h"
#include "engine/base/Strings.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/touch/Input.h"

using namespace engine;

namespace app {

static std::string Colored(const std::string& color, const std::string& text) {
    return "<color=" + color + ">" + text + "</color>";
}

void ParentControlPopup::Ask(common::IWindowManager& windows, Owner& asker, std::function<void(bool)> answer) {
    const auto popup = windows.Show<ParentControlPopup>();
    for (const bool passed : {true, false})
        (passed ? popup->Success : popup->CloseClicked).Subscribe(asker, [&windows, popup, answer, passed] {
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
    Engine::Current().Get<Input>().typed.Subscribe(*this, [this](const std::string& text) {
        for (const char one : text)
            if (one >= '1' && one <= '9') EnterDigit(one - '0');
    });
    service.GeneratePassword();
    UpdateView();
}

Task<> ParentControlPopup::EnterDigit(int digit) {
    if (service.Complete()) co_return;
    service.EnterDigit(digit);
    UpdateView();
    if (!service.Complete()) co_return;
    co_await RealSeconds(DELAY_MILLISECONDS / 1000.0);
    if (service.CheckPassword()) {
        AnimatedClose(&Success);
    } else {
        service.GeneratePassword();
        UpdateView();
    }
}

void ParentControlPopup::UpdateView() {
    const Language language = AppLanguage();
    UIDocument()
        .Named("QuestionLabel")
        .SetText(Format("{0} <b>{1}</b>", language == Language::Rus ? "Введите" : "Enter",
                        Colored(_textColor, service.TextCode(language))));
    const auto shown = [this](int digit) {
        if (!service.Complete()) return digit ? ToText(digit) : "";
        return Colored(service.CheckPassword() ? _successColor : _errorColor, ToText(digit));
    };
    UIDocument().Named("CodeDisplay1").SetText(shown(service.Num1));
    UIDocument().Named("CodeDisplay2").SetText(shown(service.Num2));
}

}
