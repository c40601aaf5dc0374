/*
 * Keeps the titles, glow and placeholders of form fields in step with focus and value, and checks
 * digits as they are typed. Both kinds of field build on KidsUIField, whose Settings, Update and
 * Localize their own versions call first. The validators put the typed character into the text
 * themselves, then keep or replace the result.
 */
#include "app/onboarding/windows/FormControls.h"
#include "common/services/ILocalizer.h"
#include "engine/base/DateTime.h"
#include "engine/base/Strings.h"
#include "engine/canvas/Label.h"
#include "engine/scene/Settings.h"

using namespace engine;
using common::ILocalizer;

namespace app {

// Answers the number that the text then is, or 0.
static int Insert(std::string& text, int& caret, char32_t typed) {
    // The caret counts characters while insert wants bytes, so the size of what stands before the
    // caret gives the place.
    text.insert(Substring(text, 0, caret++).size(), EncodeUtf8(typed));
    return ParseInt(text).value_or(0);
}

void KidsUIField::Settings(SettingList& list) {
    list("_title", _title)("_glow", _glow)("_titleL10NKey", _titleL10NKey)("_placeholderL10NKey", _placeholderL10NKey);
}

void KidsUIField::Update() {
    _glow->SetActive(HasFocus());
    _title->object->SetActive(HasFocus() || IsValid());
}

void KidsUIField::Localize(ILocalizer& localizer) {
    Translate(localizer, _titleL10NKey, _title->text);
}

void KidsUIField::Translate(ILocalizer& localizer, const std::string& key, std::string& text) {
    if (key.empty()) return;
    if (std::string found = localizer.Localize(key); !found.empty()) text = std::move(found);
}

void KidsUITextInputField::Settings(SettingList& list) {
    KidsUIField::Settings(list);
    list("_inputField", _inputField)("_defaultValueL10NKey", _defaultValueL10NKey);
}

void KidsUITextInputField::Update() {
    KidsUIField::Update();
    // The field keeps its own copy of the placeholder, since the control's is blanked during the
    // focus.
    _inputField->placeholder = HasFocus() ? "" : placeholder;
}

void KidsUITextInputField::Localize(ILocalizer& localizer) {
    KidsUIField::Localize(localizer);
    Translate(localizer, _defaultValueL10NKey, _inputField->text);
    Translate(localizer, _placeholderL10NKey, placeholder);
}

void KidsUIDropdownField::Settings(SettingList& list) {
    KidsUIField::Settings(list);
    list("_dropdown", _dropdown);
}

void KidsUIDropdownField::Localize(ILocalizer& localizer) {
    KidsUIField::Localize(localizer);
    Translate(localizer, _placeholderL10NKey, _dropdown->placeholder);
}

void KidsUIDropdownField::Configure(std::vector<std::string> data, int defaultOptionIdx) {
    _dropdown->options = std::move(data);
    // With -1 nothing is chosen: IsValid fails and Text is empty.
    _dropdown->index = defaultOptionIdx;
}

void BirthDateDayValidator::operator()(std::string& text, int& caret, char32_t typed) const {
    // With 3 in the field, a typed 1 gives 31 and stays; a typed 5 would give 35, so the field
    // becomes 5. A lone 0 is replaced by itself, so 05 can still be typed.
    if (const int day = Insert(text, caret, typed); day >= 1 && day <= max) return;
    text = EncodeUtf8(typed);
    caret = 1;
}

void BirthDateYearValidator::operator()(std::string& text, int& caret, char32_t typed) const {
    const int age = DateTime::Now().Year() - Insert(text, caret, typed);
    // Fewer than four characters are no year yet and stay. In 2025, with ages 0 to 17, 2008 stays
    // and 2007 is cleared.
    if (CharacterCount(text) < 4 || (age >= minAge && age <= maxAge)) return;
    text.clear();
    caret = 0;
}

}
