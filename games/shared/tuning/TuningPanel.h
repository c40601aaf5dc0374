// Sliders for a developer to try a game's values out, behind a button in the upper right corner.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Button;
}

namespace shared {

class TuningPanel : public engine::Component {
public:
    struct Value {
        std::string name;
        float min = 0, max = 1;
        bool whole = false;
        std::function<float()> get; // asked whenever the panel opens
        std::function<void(float)> set;
    };

    // Puts the template "tuning/Panel" below this object. Games do so only if the start record says `dev`.
    static TuningPanel& AddTo(engine::Object& parent);

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Add(Value value);
    // A button that closes the panel, and then calls this.
    void OnApply(std::function<void()> apply);

private:
    engine::Ref<engine::Button> settingsButton, applyButton;
    engine::Ref<engine::Object> settingsPanel;
    engine::Template<> row;
    engine::Event<> opened;
};

}
