/*
 * Gathers a day, a month and a year from three fields and sends them as one date. When a field is
 * finished, FocusNextField leads to the first one still unfilled. Update asks Date on each frame
 * whether the three make a real date, and sets the button and the warning by it.
 */
#include "app/onboarding/windows/BirthDateWindow.h"
#include "engine/base/Strings.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include <algorithm>

using namespace engine;

namespace app {

std::vector<std::string> BirthDateWindow::GetYearsListForAges(int minAge, int maxAge) {
    constexpr int oldest = 150; // the ages come from a server
    std::vector<std::string> years;
    // An age goes by the calendar year alone: in 2025 the ages 3 to 5 give 2022, 2021, 2020. If
    // the least age is above the greatest, the list is empty.
    for (int age = std::max(minAge, 0); age <= std::min(maxAge, oldest); ++age)
        years.push_back(ToText(DateTime::Now().Year() - age));
    return years;
}

void BirthDateWindow::Settings(SettingList& list) {
    UIWindowBase::Settings(list);
    list("_dayInput", _dayInput)("_monthDropdown", _monthDropdown)("_yearDropdown", _yearDropdown);
}

void BirthDateWindow::RegisterElements() {
    continueButton = RegisterButton("ContinueButton", [this] {
        // Asked again here, since the button's state is from the last Update.
        if (const auto date = Date()) ContinueClicked.Raise(*date);
    });
    continueButton->interactable = false;
    RegisterButton("Games", [this] { GamesClicked.Raise(); });
    noSuchDate = RegisterElement("NoSuchDate");
    _dayInput->Focus();
    _dayInput->_inputField->editingChanged.Subscribe(*this, [this](bool editing) {
        if (!editing && _dayInput && _dayInput->IsValid()) FocusNextField();
    });
    for (const auto& list : {_monthDropdown, _yearDropdown})
        list->_dropdown->changed.Subscribe(*this, [this](int) { FocusNextField(); });
}

void BirthDateWindow::LocalizeElements() {
    UIWindowBase::LocalizeElements();
    if (!_localizer) return;
    for (KidsUIField* field : Fields()) field->Localize(*_localizer);
    const Json names = _localizer->LocalizeValue("birthdate.months");
    std::vector<std::string> months;
    for (const Json& name : names.Items()) months.push_back(name.Plain());
    _monthDropdown->Configure(std::move(months));
}

void BirthDateWindow::Configure(const BirthDateConfig& config) {
    // It is 31 whatever the month; Date finds out the days that a month lacks.
    _dayInput->_inputField->insert = BirthDateDayValidator{31};
    _yearDropdown->Configure(GetYearsListForAges(config.MinAge, config.MaxAge));
}

void BirthDateWindow::Started() {
    // Whoever wants the button must therefore subscribe before the window starts.
    UIDocument().Named("Games").style.display = GamesClicked.HasSubscribers();
}

void BirthDateWindow::Update() {
    continueButton->interactable = Date().has_value();
    // Three filled fields may still make no date, such as 31 February. While one is unfilled the
    // warning stays away.
    if (noSuchDate) noSuchDate->style.opacity = std::ranges::all_of(Fields(), &KidsUIField::IsValid) && !Date() ? 1 : 0;
}

Task<> BirthDateWindow::FocusNextField() {
    // The finger that left a field may be choosing the next one itself.
    co_await Until([] { return Engine::Current().Get<Input>().Fingers().empty(); });
    const auto fields = Fields();
    if (std::ranges::any_of(fields, &KidsUIField::HasFocus)) co_return;
    if (const auto next = std::ranges::find_if_not(fields, &KidsUIField::IsValid); next != fields.end()) (*next)->Focus();
}

std::optional<DateTime> BirthDateWindow::Date() const {
    // The list counts months from 0, the calendar from 1. With none chosen, -1 becomes month 0,
    // and an empty day becomes 0: neither is in the calendar.
    return DateTime::From(ParseInt(_yearDropdown->Text()).value_or(0), _monthDropdown->Value() + 1,
                          ParseInt(_dayInput->Text()).value_or(0));
}

}
