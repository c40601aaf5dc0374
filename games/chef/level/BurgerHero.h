// The burger that runs from plate to plate and stacks what it catches. Its object stands where the lowest piece lies.
#pragma once
#include "games/chef/level/Ingredient.h"

namespace chef {

class BurgerHero : public engine::Component {
public:
    static constexpr float layerHeight = 0.25f;

    void Settings(engine::SettingList& list) override;
    void LateUpdate() override;

    // From where it stands, below the view. It obeys only after that.
    engine::Task<> JumpIn(const std::string& skin, engine::Vector place);
    void MoveToX(float x);
    // Whether it stands there, or is on its way.
    bool IsMovingThisWay(float x) const { return std::abs(x - goalX) < 0.1f; }
    // Where the next piece would land.
    engine::Vector DropPoint() const;
    int Stacked() const { return int(ingredients.size()); }
    bool IsCovered() const { return !ingredients.empty() && ingredients.back()->isTopBun; }

    // The piece lies on it at once; the task ends when it has stopped quivering.
    engine::Task<> Catch(engine::Ref<Ingredient> piece);
    // Gives up the top piece, if it has any.
    engine::Ref<Ingredient> Rob();
    void LeaveFor(engine::Vector place, float size);
    void JumpOutAndDance(float y, const std::string& dance);

private:
    void PlayOnce(std::string_view animation, float speed = 1);
    void DropCrumbs(const engine::Sprite& of);

    engine::Ref<engine::Figure> face;
    engine::Ref<engine::Object> stack;
    engine::Template<> sparkEffect;

    std::vector<engine::Ref<Ingredient>> ingredients; // from the bottom up
    engine::Tween moving;
    float goalX = 0;
    bool obeys = false;
    float laggingX = 0, laggingSpeed = 0; // the stack leans towards where the burger just was
};

}
