/*
 * Runs wheels of items that come to rest on a mark, and joins three into a date. Drags and wheel
 * turns go through Choose, which starts MoveTo and then raises the value; SetValue uses MoveTo
 * alone, so the calendar can set its wheels without being called back. A wheel's event reaches
 * Change, which refits the days before it raises the calendar's own event.
 */
#include "app/ui/forms/UICalendar.h"
#include "common/scene/Placing.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void UIScrollSnap::Settings(SettingList& list) {
    ScrollView::Settings(list);
    list("element", element)("center", center)("lerpTime", lerpTime)("names", names);
}

void UIScrollSnap::Set(int minValue, int maxValue) {
    const std::size_t count = std::max(maxValue - minValue + 1, 1);
    start = minValue;
    for (; elements.size() > count; elements.pop_back()) elements.back()->object->Destroy();
    while (elements.size() < count) elements.push_back(common::Clone(*element));
    for (std::size_t i = 0; i < count; ++i) elements[i]->text = i < names.size() ? names[i] : ToText(minValue + int(i));
    SetValue(minValue);
}

float UIScrollSnap::DistanceToCentre(int index) const {
    content->PlaceNow();
    return center->position.y - content->object->position.y - elements.at(index)->object->position.y;
}

Task<> UIScrollSnap::MoveTo(int index, bool animated) {
    // Ends an earlier move, as two would pull the content against each other.
    EndWaitingTasks();
    // Set before the first wait, because Choose reads it as soon as MoveTo returns.
    chosen = std::clamp(index, 0, int(elements.size()) - 1);
    co_await NextFrame();
    object->Get<Rect>().ArrangeNow();
    for (float elapsed = 0; animated && elapsed < lerpTime; elapsed += FrameTime()) {
        // A growing share of what is left: with a lerpTime of 1, half of it at 0.5 s. The line
        // after the loop takes the rest, so the item ends on the mark.
        content->offset.y += DistanceToCentre(chosen) * elapsed / lerpTime;
        co_await NextFrame();
    }
    content->offset.y += DistanceToCentre(chosen);
}

bool UIScrollSnap::DragBegins(Touch& touch) {
    if (elements.empty() || !ScrollView::DragBegins(touch)) return false;
    EndWaitingTasks();
    return true;
}

void UIScrollSnap::DragEnded(Touch& touch) {
    ScrollView::DragEnded(touch);
    // The view's own coasting would work against the move to the item.
    velocity = {};
    int nearest = 0;
    for (int i = 1; i < int(elements.size()); ++i)
        if (std::abs(DistanceToCentre(i)) < std::abs(DistanceToCentre(nearest))) nearest = i;
    Choose(nearest);
}

bool UIScrollSnap::WheelTurned(Vector notches) {
    if (!elements.empty() && notches.y != 0) Choose(chosen + (notches.y > 0 ? -1 : 1));
    return true;
}

void UIScrollSnap::Choose(int index) {
    MoveTo(index, true);
    OnValueChanged.Raise(start + chosen);
}

void UICalendar::Settings(SettingList& list) {
    list("yearScroll", yearScroll)("monthScroll", monthScroll)("dayScroll", dayScroll)("minYear", minYear);
}

void UICalendar::Created() {
    yearScroll->OnValueChanged.Subscribe(*this, [this](int value) { Change(year, value); });
    monthScroll->OnValueChanged.Subscribe(*this, [this](int value) { Change(month, value); });
    dayScroll->OnValueChanged.Subscribe(*this, [this](int value) { Change(day, value); });
    Set(DateTime::Now());
}

void UICalendar::Set(const DateTime& date) {
    year = date.Year();
    month = date.Month();
    day = date.Day();
    yearScroll->Set(minYear, DateTime::Now().Year());
    yearScroll->SetValue(year);
    monthScroll->Set(1, 12);
    monthScroll->SetValue(month);
    // Makes FitDaysToMonth go on even when the new month is as long as the old one, since the day
    // wheel must still turn to the new day.
    daysInMonth = 0;
    FitDaysToMonth();
}

void UICalendar::Change(int& field, int value) {
    field = value;
    FitDaysToMonth();
    OnValueChanged.Raise();
}

void UICalendar::FitDaysToMonth() {
    // The day before the next month's first: 1 February 2023 gives 1 March, then 28.
    const int days = DateTime::From(year, month, 1)->AddMonths(1).AddDays(-1).Day();
    if (std::exchange(daysInMonth, days) == days) return;
    // SelectedDate needs a day that exists in the month.
    day = std::min(day, days);
    dayScroll->Set(1, days);
    dayScroll->SetValue(day);
}

}
