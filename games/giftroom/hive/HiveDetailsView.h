// A firefly's card: its name and three facts, shown and spoken.
#pragma once
#include "games/giftroom/Collection.h"

namespace engine {
class Figure;
class Text;
}

namespace giftroom {

class HiveDetailsView : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Until back closes it.
    engine::Task<> Show(const ScriptableFly* first);

private:
    // Breed, location and element, in this order.
    static constexpr int factCount = 3;
    struct VoiceTask {
        std::string clip;
        std::function<void()> onStart;
    };

    void Create(const ScriptableFly& shown);
    void SwitchFly(int step);
    void TapFly();
    std::string FactName(int fact) const;
    VoiceTask NameVoice();
    VoiceTask FactVoice(int fact);
    std::vector<VoiceTask> FactSentence(int fact);
    engine::Task<> PlayVoiceSequence(std::vector<VoiceTask> tasks);
    void Pulse(engine::Object& what);

    engine::Ref<engine::Figure> figure;
    engine::Ref<engine::Text> name;
    engine::Ref<engine::Object> switchButtons;
    std::vector<engine::Ref<engine::Object>> facts; // each with an "Icon" and a "Label"

    const ScriptableFly* fly = nullptr;
    engine::Tween pulse;
};

}
