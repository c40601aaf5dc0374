// The money pig, with the amount on its side. In the restaurant it counts the level's coins, elsewhere the savings.
#pragma once
#include "engine/scene/Object.h"
#include "engine/touch/Touch.h"

namespace engine {
class Figure;
class Text;
}

namespace diner {

class MoneyPig : public engine::Component, public engine::Touchable {
public:
    void Settings(engine::SettingList& list) override;
    void LateUpdate() override;
    bool Pressed(engine::Touch&) override;

    int Amount() const { return amount; }
    void SetAmount(int coins);
    void AddCoin();
    void AnimateTap() { Animate("Tap", 0.75f); }

    engine::Ref<engine::Figure> anim;

private:
    void Animate(std::string_view name, float speed);

    engine::Ref<engine::Text> money;
    std::optional<engine::Vector> fromCorner; // it keeps this place from the screen's lower right
    int amount = 0;
};

}
