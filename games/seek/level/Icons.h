// The figures that are to be found, as a row of icons: large at the start, and small above the level while the child searches.
#pragma once
#include "engine/drawing/SpriteRenderer.h"

namespace seek {

class Character;
class GravikController;

class CharacterIconsDisplayer : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // All icons are hidden then.
    void Load(const std::vector<engine::Ref<Character>>& characters);
    // One after the other.
    engine::Task<> SetShown(bool shown);
    // Those that were found meanwhile get their colours.
    void ShowFinds();

protected:
    struct Icon {
        engine::Ref<engine::Object> object;
        engine::Ref<Character> character;
        bool found = false;
    };
    std::vector<Icon> icons;

private:
    void Paint(Icon& icon, bool found);

    engine::Template<> iconTemplate;
    engine::Ref<engine::Object> row;
    float spacing = 1;
    bool showsAllAsFound = false;
};

class LevelProgressBar : public CharacterIconsDisplayer {
public:
    void Settings(engine::SettingList& list) override;

    // The spider comes down, gathers the icons and carries them off.
    engine::Task<> PlayLose();

private:
    engine::Task<> Steal();

    engine::Ref<engine::Object> thief, hands;
    engine::Ref<GravikController> gravik;
};

}
