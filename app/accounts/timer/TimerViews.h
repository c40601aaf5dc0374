// What the play-time timer shows: its plate, the parents' settings, and the end of play. Each stands below the controller.
#pragma once
#include "app/accounts/timer/TimerController.h"

namespace engine {
class Button;
class Image;
class Label;
}

namespace app {

class MinutesScroller;

class TimerPlateView : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

private:
    engine::Ref<engine::Image> ring;
};

class TimerSettingsPanel : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;

private:
    void ShowTime();
    void ShowActivities();
    void ShowElements(const std::vector<ActivityElement>& elements);

    engine::Ref<MinutesScroller> scroller;
    engine::Ref<engine::Image> ring;
    engine::Ref<engine::Label> timeLeft, finishLabel, subtitle;
    engine::Ref<engine::Object> ringMarker, startPart, cancelPart;
    // Each has a label; an item also has a "Picture". Those beyond the lists are hidden.
    std::vector<engine::Ref<engine::Button>> activityToggles, activityItems;
    TwoLocalsData finishPrefix;
    engine::Color chosenColor, plainColor;

    engine::Ref<TimerController> timer;
    std::size_t activityId = 0;
};

class TimeIsOverPanel : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

private:
    engine::Ref<engine::Image> picture;
    engine::Ref<engine::Label> caption;
    ActivityElement otherwise; // if the parent chose nothing
};

}
