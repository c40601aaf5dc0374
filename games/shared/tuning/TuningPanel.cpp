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
    return parent.Add(parent.GetScope().LoadTemplate<TuningPanel>("tuning/Panel"));
}

void TuningPanel::Settings(SettingList& list) {
    list("settingsButton", settingsButton)("applyButton", applyButton)("settingsPanel", settingsPanel)("row", row);
}

void TuningPanel::Created() {
    settingsButton->clicked.Subscribe(*this, [this] {
        settingsPanel->SetActive(!settingsPanel->ActiveSelf());
        if (settingsPanel->ActiveSelf()) opened.Raise();
    });
}

void TuningPanel::Add(Value value) {
    Object& line = settingsPanel->Add(row);
    line.name = value.name;
    line.SetSiblingIndex(applyButton->object->SiblingIndex());
    Slider& slider = line.At("Slider")->Get<Slider>();
    slider.min = value.min;
    slider.max = value.max;
    slider.wholeNumbers = value.whole;
    const auto show = [&slider, &label = line.At("Label")->Get<Label>(), value] {
        slider.value = value.get();
        label.text = Format("{0}: {1:0.##}", value.name, slider.value);
    };
    opened.Subscribe(slider, show);
    slider.changed.Subscribe(slider, [show, set = value.set](float now) {
        set(now);
        show();
    });
}

void TuningPanel::OnApply(std::function<void()> apply) {
    applyButton->object->SetActive(true);
    applyButton->clicked.Subscribe(*this, [this, apply] {
        settingsPanel->SetActive(false);
        apply();
    });
}

}
