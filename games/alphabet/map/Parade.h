// All letters are known: they fly out of the chest and are called by their names, while the mascot dances.
// A letter that is touched meanwhile jumps and says its sound.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"
#include "games/alphabet/parts/Surface.h"

namespace alphabet {

class Parade : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    engine::Task<> March(engine::Ref<Surface> surface);

private:
    struct Letter {
        std::string id;
        engine::Ref<engine::SpriteRenderer> picture;
    };

    engine::Task<> FlyOut();
    engine::Task<> CallNames();
    engine::Task<> Fireworks();
    void OnPress(engine::Vector at);
    engine::Vector PlaceOf(int index) const;

    engine::Ref<engine::SpriteRenderer> veil;
    engine::Ref<engine::Object> stage, lettersContainer;
    engine::Ref<engine::Figure> chest, gravik;
    engine::Template<engine::SpriteRenderer> letterTemplate;
    engine::Box area; // the letters fill it in rows
    int columns = 11;

    std::vector<Letter> letters;
};

}
