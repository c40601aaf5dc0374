// A drop-down list whose look is all in its template. The options stand in reverse order, the last one on top.
#pragma once
#include "engine/canvas/Label.h"

namespace app {

class UIDropList;

// Its button calls "ChangeValue".
class UIDropListOption : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Set(int optionIndex, const std::string& value, UIDropList& owner);

private:
    engine::Ref<engine::Label> valueText;
    engine::Ref<UIDropList> dropList;
    int index = 0;
};

// Its button calls "SwitchShowState".
class UIDropList : public engine::Component {
public:
    engine::Event<const std::string&> OnValueChange;

    void Settings(engine::SettingList& list) override;
    void Init(int initialIndex, std::vector<std::string> values);
    void ChangeValue(int index);
    void SwitchShowState() { showState->SetActive(!showState->ActiveSelf()); }

private:
    engine::Ref<engine::Label> currentResolution;
    engine::Ref<UIDropListOption> optionPrototype; // inactive; its copies stand beside it
    engine::Ref<engine::Object> showState;
    std::vector<std::string> options;
};

}
