// The windows that the mascot presents. A tap on one chooses it, a tap beside them closes them.
#pragma once
#include "engine/scene/Object.h"
#include "games/island/Rules.h"

namespace engine {
class Button;
class Figure;
class SpriteRenderer;
}

namespace island {

class BuildingPoint;
class ChoiceWindow;

class ChoiceManager : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

    // The offers stay the same however often the windows are opened.
    void Preload(const BuildingPoint& point, bool afterBuild);
    // None if the child closes the windows.
    engine::Task<std::optional<Style>> CreateChoice();
    bool IsOpen() const { return answer && !answer->Done(); }
    // The time that the chosen window takes to leave.
    engine::Task<> SendChoice();

private:
    engine::Task<> LetTheWindowsRise();
    void Answer(engine::Ref<ChoiceWindow> chosen);
    void Veil(bool on);

    std::vector<engine::Ref<ChoiceWindow>> windows;
    engine::Ref<engine::Button> closer;
    engine::Ref<engine::SpriteRenderer> veil;
    engine::Ref<engine::Figure> gravik;

    std::optional<engine::Completion<std::optional<Style>>> answer;
};

}
