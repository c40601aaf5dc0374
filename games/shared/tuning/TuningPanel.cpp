#include "games/shared/tuning/TuningPanel.h"
#include "engine/base/Strings.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Slider.h"
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared {

TuningPanel& TuningPanel::AddTo(Object& parent) {
    TuningPanel& panel = parent.Add(parent.GetScope().LoadTemplate<TuningPanel>("tuning/Panel"));
    panel.object->name = "Tuning";
    return panel;
}

void TuningPanel::Settings(SettingList& list) {
    list("settingsButton", settingsButton)("applyButton", applyButton)("settingsPanel", settingsPanel)("row", row);
}

void TuningPanel::Created() {
    settingsButton->clicked.Subscribe(*this, [this] { settingsPanel->SetActive(!settingsPanel->ActiveSelf()); });
}

void TuningPanel::AddSlider(const std::string& name, float min, float max, bool whole, std::function<float()> get,
                            std::function<void(float)> set) {
    Object& line = settingsPanel->Add(row);
    line.name = name;
    line.SetSiblingIndex(applyButton->object->SiblingIndex());
    Slider& slider = line.At("Slider")->Get<Slider>();
    slider.min = min;
    slider.max = max;
    slider.wholeNumbers = whole;
    slider.changed.Subscribe(slider, std::move(set));
    refreshing.Subscribe(slider, [&slider, &label = line.At("Label")->Get<Label>(), name, get] {
        slider.value = get();
        label.text = Format("{0}: {1:0.##}", name, slider.value);
    });
}

void TuningPanel::SetTitle(std::function<std::string()> title) {
    Object& line = *settingsPanel->At("Title");
    line.SetActive(true);
    refreshing.Subscribe(line, [&line, title] { line.Get<Label>().text = title(); });
}

void TuningPanel::OnApply(std::function<void()> apply) {
    applyButton->object->SetActive(true);
    applyButton->clicked.Subscribe(*this, [this, apply] {
        settingsPanel->SetActive(false);
        apply();
    });
}

}
