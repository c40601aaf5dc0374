// Asks for the child's date of birth. Each field that is filled leads on to the next; only a real date can be sent.
#pragma once
#include "app/onboarding/kit/OnboardingContext.h"
#include "app/onboarding/windows/FormControls.h"
#include "app/ui/windows/UIWindowBase.h"

namespace app {

class BirthDateWindow : public UIWindowBase {
public:
    engine::Event<engine::DateTime> ContinueClicked;
    engine::Event<> GamesClicked; // its button shows only if somebody listens

    // The newest first.
    static std::vector<std::string> GetYearsListForAges(int minAge, int maxAge);

    void Settings(engine::SettingList& list) override;
    void Started() override;
    void Update() override;
    void Configure(const BirthDateConfig& config);

private:
    void RegisterElements() override;
    void LocalizeElements() override;
    engine::Task<> FocusNextField();
    std::array<KidsUIField*, 3> Fields() const { return {&*_dayInput, &*_monthDropdown, &*_yearDropdown}; }
    std::optional<engine::DateTime> Date() const;

    engine::Ref<KidsUITextInputField> _dayInput;
    engine::Ref<KidsUIDropdownField> _monthDropdown, _yearDropdown;
    engine::Ref<engine::Button> continueButton;
    engine::Ref<engine::Element> noSuchDate;
};

}
