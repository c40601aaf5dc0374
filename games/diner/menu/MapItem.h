// One dish in the menu's row, on a sign with its price.
#pragma once
#include "engine/scene/Object.h"
#include "games/diner/Config.h"

namespace engine {
class Figure;
class SpriteRenderer;
class Text;
}

namespace diner {

class MapItem : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // A dish that is bought stands there without its sign.
    void Configure(const DishConfig& dish);
    // After the savings have changed.
    void ShowPrice();
    bool Affordable() const;

    void Sell();
    void Refuse();
    void Nod();

    DishConfig dishConfig;
    engine::Ref<engine::SpriteRenderer> picture;

private:
    engine::Ref<engine::Figure> face;
    engine::Ref<engine::Text> priceText;
    engine::Tween nodding;
};

}
