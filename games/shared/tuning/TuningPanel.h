// Sliders for a developer to try a game's values out, behind a button in the upper right corner.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Button;
}

namespace shared {

class TuningPanel : public engine::Component {
public:
    // Puts the template "tuning/Panel" below this object. Games do so only if the start record says `dev`.
    static TuningPanel& AddTo(engine::Object& parent);

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override { refreshing.Raise(); }
    // A slider for a number that lives as long as the panel does.
    template <class Number> void Add(const std::string& name, Number& value, float min, float max) {
        AddSlider(
            name, min, max, std::is_integral_v<Number>, [&value] { return float(value); },
            [&value](float to) { value = Number(to); });
    }
    // The same for one that is now here, now there.
    void AddSlider(const std::string& name, float min, float max, bool whole, std::function<float()> get,
                   std::function<void(float)> set);
    void SetTitle(std::function<std::string()> title);
    // A button that closes the panel, and then calls this.
    void OnApply(std::function<void()> apply);

private:
    engine::Ref<engine::Button> settingsButton, applyButton;
    engine::Ref<engine::Object> settingsPanel;
    engine::Template<> row;
    engine::Event<> refreshing; // the game may change a value too
};

}
