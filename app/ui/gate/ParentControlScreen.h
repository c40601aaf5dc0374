// Stands between a child and what is meant for a parent: it shows a number in words, and wants its two digits.
#pragma once
#include "app/ui/gate/SlideKeyboard.h"
#include "app/ui/screens/BaseScreen.h"

namespace app {

class ParentControlScreen : public BaseScreen {
public:
    // With its name: true when it is shown, false when it goes.
    static inline engine::Event<const std::string&, bool> AnalyticsShow;

    // Gets the result of every attempt; after the right one the screen is gone. Cancelling raises CloseButtonClicked instead.
    std::function<void(bool)> Answer;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Show() override;
    void Close() override;

private:
    void Subscribe() override;
    void ChooseLayout();
    engine::Task<> Generate();
    void OnKeyPress(int value);
    engine::Task<> WaitAndCheck();
    void BlockKeyboards(bool blocked);

    // Each list has a member for either layout, and both show the same.
    engine::Ref<engine::Object> _verticalLayout, _horizontalLayout, _rateAppObject;
    std::vector<engine::Ref<engine::Label>> _titleTaskTexts, _taskTexts, _cancelButtonTexts;
    std::vector<engine::Ref<SlideKeyboard>> _keyboards;
    std::vector<engine::Ref<ParentControlInput>> _inputs;
    std::vector<engine::Ref<engine::Button>> _cancelButtons;
    int _tempValue = -1, _sample = 0;
};

}
