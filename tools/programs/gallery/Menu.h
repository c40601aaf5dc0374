// The gallery's first page, a tile for each exhibit, and the way back to it.
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/touch/Input.h"

namespace gallery {

class Menu : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

    // In a scope of its own, so that all that it started ends when the menu comes back.
    void Show(const std::string& name);
    void Back();

private:
    void AddTile(const std::string& name, std::size_t place);
    void OnKey(engine::Key key);

    engine::Ref<engine::Object> page, tiles, backButton;
    engine::Template<> tile;
    std::vector<engine::Sprite> pictures; // the tiles take these two in turn
    std::vector<engine::Color> colors;

    engine::Ref<engine::Scope> exhibit;
};

}
