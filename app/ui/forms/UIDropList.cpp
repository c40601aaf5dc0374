/*
 * Fills a drop-down list with clones of a prototype option. An option's ChangeValue operation
 * passes its index back to the list, which then shows the value, closes and raises OnValueChange.
 */
#include "app/ui/forms/UIDropList.h"
#include "common/scene/Placing.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void UIDropListOption::Settings(SettingList& list) {
    list("valueText", valueText);
    list.Operation("ChangeValue", [this] { dropList->ChangeValue(index); });
}

void UIDropListOption::Set(int optionIndex, const std::string& value, UIDropList& owner) {
    index = optionIndex;
    dropList = owner;
    object->name = valueText->text = value;
}

void UIDropList::Settings(SettingList& list) {
    list("currentResolution", currentResolution)("optionPrototype", optionPrototype)("showState", showState);
    list.Operation("SwitchShowState", [this] { SwitchShowState(); });
}

// Raises no event. `initialIndex` must lie within `values`, as at() throws otherwise.
void UIDropList::Init(int initialIndex, std::vector<std::string> values) {
    options = std::move(values);
    currentResolution->text = options.at(initialIndex);
    for (const auto& older : optionPrototype->object->Parent()->FindAllBelow<UIDropListOption>(Search::All))
        if (older != optionPrototype) older->object->Destroy();
    for (int index = 0; const std::string& value : options) {
        UIDropListOption& option = common::Clone(*optionPrototype);
        // Each clone goes to the front, so of one, two, three the last becomes the first child.
        option.object->SetSiblingIndex(0);
        option.Set(index++, value, *this);
    }
}

void UIDropList::ChangeValue(int index) {
    // A copy, so it stays valid if a listener calls Init and replaces the options.
    const std::string value = currentResolution->text = options.at(index);
    showState->SetActive(false);
    OnValueChange.Raise(value);
}

}
