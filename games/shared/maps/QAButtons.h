// A tester's panel: buttons, and the saved state as text. Games add it only if the start record says `dev`.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Button;
class Label;
}

namespace shared {

class QAButtons : public engine::Component {
public:
    // `state` is asked once a second. Above it stands the result that the map was started with.
    static QAButtons& AddTo(engine::Object& parent, std::function<std::string()> state);

    void Settings(engine::SettingList& list) override;
    engine::Label& Add(const std::string& title, std::function<void()> action);

private:
    engine::Task<> ShowState(std::function<std::string()> state);
    void SetDebugModeEnabled(bool enabled);

    engine::Ref<engine::Object> panel, row;
    engine::Ref<engine::Label> text;
    engine::Template<engine::Button> button;
};

}
