// A text field and a drop-down list with a title that comes with their value, and a glow while they have the focus.
#pragma once
#include "engine/canvas/DropDown.h"
#include "engine/canvas/TextField.h"

namespace common {
class ILocalizer;
}

namespace app {

class KidsUIField : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

    virtual void Localize(common::ILocalizer& localizer);
    virtual bool IsValid() const = 0;
    virtual bool HasFocus() const = 0;
    virtual void Focus() = 0;
    virtual std::string Text() const = 0;

protected:
    // The text stays if there is no key, or none for it.
    static void Translate(common::ILocalizer& localizer, const std::string& key, std::string& text);

    std::string _placeholderL10NKey;

private:
    engine::Ref<engine::Label> _title;
    engine::Ref<engine::Object> _glow;
    std::string _titleL10NKey;
};

class KidsUITextInputField : public KidsUIField {
public:
    engine::Ref<engine::TextField> _inputField;

    void Settings(engine::SettingList& list) override;
    void Update() override;
    void Localize(common::ILocalizer& localizer) override;
    bool IsValid() const override { return !Text().empty(); }
    bool HasFocus() const override { return _inputField->Editing(); }
    void Focus() override { _inputField->SetEditing(true); }
    std::string Text() const override { return _inputField->text; }

private:
    std::string _defaultValueL10NKey, placeholder;
};

class KidsUIDropdownField : public KidsUIField {
public:
    engine::Ref<engine::DropDown> _dropdown;

    void Settings(engine::SettingList& list) override;
    void Localize(common::ILocalizer& localizer) override;
    void Configure(std::vector<std::string> data, int defaultOptionIdx = -1);
    bool IsValid() const override { return Value() >= 0 && Value() < std::ssize(_dropdown->options); }
    bool HasFocus() const override { return bool(_dropdown->List()); }
    void Focus() override { _dropdown->Open(); }
    std::string Text() const override { return IsValid() ? _dropdown->options[Value()] : ""; }
    int Value() const { return _dropdown->index; }
};

// Both are for TextField::insert. A digit that makes the day impossible begins a new one.
struct BirthDateDayValidator {
    int max = 31;
    void operator()(std::string& text, int& caret, char32_t typed) const;
};

// A fourth digit that makes a year outside these ages clears the field.
struct BirthDateYearValidator {
    int minAge = 0, maxAge = 0;
    void operator()(std::string& text, int& caret, char32_t typed) const;
};

}
