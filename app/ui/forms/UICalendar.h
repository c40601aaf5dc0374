// A wheel of numbers or names that snaps to a mark, and a date picker made of three.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/ScrollView.h"

namespace app {

// Its content is a column that holds the inactive `element`; the mark stands beside the content.
class UIScrollSnap : public engine::ScrollView {
public:
    // With the value on which a drag ended.
    engine::Event<int> OnValueChanged;

    void Settings(engine::SettingList& list) override;
    bool DragBegins(engine::Touch& touch) override;
    void DragEnded(engine::Touch& touch) override;
    bool WheelTurned(engine::Vector notches) override;

    // Makes the items, and goes to the first.
    void Set(int minValue, int maxValue);
    void SetValue(int value, bool animated = false) { MoveTo(value - start, animated); }
    const std::vector<engine::Ref<engine::Label>>& Elements() const { return elements; }

private:
    float DistanceToCentre(int index) const;
    void Choose(int index);
    engine::Task<> MoveTo(int index, bool animated);

    engine::Ref<engine::Label> element;
    engine::Ref<engine::Object> center;
    float lerpTime = 1;
    std::vector<std::string> names; // in place of the numbers
    std::vector<engine::Ref<engine::Label>> elements;
    int start = 0, chosen = 0;
};

class UICalendar : public engine::Component {
public:
    engine::Event<> OnValueChanged;

    void Settings(engine::SettingList& list) override;
    // It begins with today.
    void Created() override;

    void Set(const engine::DateTime& date);
    engine::DateTime SelectedDate() const { return engine::DateTime::From(year, month, day).value(); }

private:
    void Change(int& field, int value);
    void FitDaysToMonth();

    engine::Ref<UIScrollSnap> yearScroll, monthScroll, dayScroll;
    int minYear = 1900;
    int year = 1, month = 1, day = 1, daysInMonth = 0;
};

}
