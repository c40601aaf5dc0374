// The developers' panel over an in-app game: next, restart and go to a level; for reading also an extra level or a mistake.
#pragma once
#include "engine/canvas/DropDown.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/TextField.h"
#include "games/shared/lessons/MiniGameManager.h"

namespace developer {

class TestUI : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void SetManager(shared::MiniGameManager& game, kit::ContentType gameKind, engine::Json gameConfig);

private:
    void UpdateLevelIndex(int index);
    void GoTo();
    void ListMistakes();
    void SetError();

    engine::Ref<engine::Object> controls, readingControls;
    engine::Ref<engine::Label> levelText;
    engine::Ref<engine::TextField> inputField;
    engine::Ref<engine::DropDown> mistakes;

    engine::Ref<shared::MiniGameManager> manager;
    kit::ContentType kind{};
    engine::Json config;
};

}
