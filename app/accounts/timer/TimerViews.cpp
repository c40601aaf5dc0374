/*
 * Shows the countdown and the activities, and hands the parent's choices to the controller. The
 * views are not told of changes: each finds the TimerController above it and reads its state anew
 * in every Update. Clicks go the other way, by starting the countdown or by setting
 * CurrentActivity, and show up at the next Update. The settings panel itself remembers only which
 * kind of activity is open. CurrentActivity is also what the panel at the end of play shows.
 */
#include "app/accounts/timer/TimerViews.h"
#include "app/accounts/TwoLocalsLabel.h"
#include "app/accounts/timer/MinutesScroller.h"
#include "engine/base/DateTime.h"
#include "engine/base/Strings.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Panel.h"
#include "engine/scene/Settings.h"
#include <cmath>

using namespace engine;

namespace app {

// The language is asked for at each call, so a text set in Update follows a change of language by
// the next frame.
static const std::string& Said(const TwoLocalsData& text) {
    return text.GetLocalizedItem(AppLanguage());
}

void TimerPlateView::Settings(SettingList& list) {
    list("ring", ring);
}

void TimerPlateView::Update() {
    ring->fillAmount = object->FindAbove<TimerController>()->Time().Progress();
}

void TimerSettingsPanel::Settings(SettingList& list) {
    list("scroller", scroller)("ring", ring)("ringMarker", ringMarker)("timeLeft", timeLeft);
    list("finishLabel", finishLabel)("finishPrefix", finishPrefix)("startPart", startPart)("cancelPart", cancelPart);
    list("activityToggles", activityToggles)("subtitle", subtitle)("activityItems", activityItems);
    list("chosenColor", chosenColor)("plainColor", plainColor);
    // The wheel is read at the click, so the minutes are those it shows at that moment.
    list.Operation("Start", [this] { timer->Start(scroller->Value()); });
}

void TimerSettingsPanel::Created() {
    timer = object->FindAbove<TimerController>();
    for (std::size_t i = 0; i < activityToggles.size(); ++i)
        activityToggles[i]->clicked.Subscribe(*this, [this, i] { activityId = i; });
    // CurrentActivity points into the controller's own list, so that list must stay in place while
    // an element is chosen. Opening another kind afterwards changes activityId alone and leaves
    // the chosen element as it was.
    for (std::size_t i = 0; i < activityItems.size(); ++i)
        activityItems[i]->clicked.Subscribe(
            *this, [this, i] { timer->CurrentActivity = &timer->Activities().at(activityId).ActivityElements.at(i); });
}

void TimerSettingsPanel::Update() {
    ShowTime();
    ShowActivities();
}

void TimerSettingsPanel::ShowTime() {
    const Countdown& time = timer->Time();
    startPart->SetActive(!time.IsActive());
    cancelPart->SetActive(time.IsActive());
    ring->fillAmount = time.Progress();
    // A full turn is 360 degrees, so a progress of 0.25 gives -90.
    ringMarker->rotation = -360 * time.Progress();

    // Rounding up keeps 00:00 for the very end: 59.2 seconds left show as 01:00, and 0.3 as 00:01.
    // With no countdown the wheel's minutes stand in, so 20 gives 1200 seconds and 20:00.
    const int seconds = time.IsActive() ? int(std::ceil(time.TimeLeft())) : 60 * scroller->Value();
    timeLeft->text = Format("{0:00}:{1:00}", seconds / 60, seconds % 60);
    // A running countdown adds the unrounded rest, since now plus the time left stays the same
    // while both move. The rounded seconds could push the finish into the next minute.
    finishLabel->text =
        Said(finishPrefix) + DateTime::Now().AddSeconds(time.IsActive() ? time.TimeLeft() : seconds).ToString("H:mm");
}

void TimerSettingsPanel::ShowActivities() {
    const std::vector<Activity>& activities = timer->Activities();
    // The number of toggles is fixed by the panel and the number of activities by the data. A
    // spare toggle is hidden before the loop skips it, so nothing is read beyond the list.
    for (std::size_t i = 0; i < activityToggles.size(); ++i) {
        Object& toggle = *activityToggles[i]->object;
        toggle.SetActive(i < activities.size());
        if (i >= activities.size()) continue;
        toggle.Get<Label>().text = Said(activities[i].Title);
        toggle.Get<Panel>().fill = i == activityId ? chosenColor : plainColor;
    }
    // Here at() throws if the index is out of range, so there must be at least one activity. The
    // unchecked access on the next line relies on this.
    subtitle->text = Said(activities.at(activityId).Subtitle);
    ShowElements(activities[activityId].ActivityElements);
}

void TimerSettingsPanel::ShowElements(const std::vector<ActivityElement>& elements) {
    for (std::size_t i = 0; i < activityItems.size(); ++i) {
        Object& item = *activityItems[i]->object;
        item.SetActive(i < elements.size());
        if (i >= elements.size()) continue;
        item.FindBelow<Label>()->text = Said(elements[i].Name);
        item.At("Picture")->Get<Image>().sprite = elements[i].Sprite;
        // Compared by address and not by name, so two elements with the same text are still told
        // apart.
        item.Get<Panel>().fill = &elements[i] == timer->CurrentActivity ? chosenColor : plainColor;
    }
}

void TimeIsOverPanel::Settings(SettingList& list) {
    list("picture", picture)("caption", caption)("otherwise", otherwise);
}

void TimeIsOverPanel::Update() {
    // Null when the parent chose nothing; then both picture and caption come from the fallback,
    // never one from each.
    const ActivityElement* chosen = object->FindAbove<TimerController>()->CurrentActivity;
    picture->sprite = (chosen ? *chosen : otherwise).Sprite;
    caption->text = Said((chosen ? *chosen : otherwise).Name);
}

}
