// One level: food falls over a row of plates, a tap sends the burger to a plate, and a top finishes it. Then comes the next.
#pragma once
#include "engine/touch/Touch.h"
#include "games/chef/level/Rules.h"

namespace engine {
class Camera;
class SpriteRenderer;
}
namespace common {
class IdleTimer;
}
namespace shared {
class Hand;
}

namespace chef {

class BurgerHero;
class IndicatorPanel;
class Ingredient;
class Spider;

class GameLoop : public engine::Component, public engine::Touchable {
public:
    void Settings(engine::SettingList& list) override;
    bool Pressed(engine::Touch& touch) override;

    // Until the last burger is finished. The tuning outlives the level.
    engine::Task<> Play(Dish toCook, Tuning* withTuning);
    // Until the next catch, the hand shows the plate that food falls on.
    void LeadByHand() { leading = true; }
    engine::Task<> Celebrate();
    // Nothing more is caught, said or reported.
    void Stop();

    int BurgerIndex() const { return burgerIndex; }
    LevelConfig& Config() const { return tuning->levelConfigs.at(burgerIndex); }
    std::optional<engine::Vector> BurgerPlace() const;

private:
    void MeasureTable();
    void FollowWindow();
    void LayTable();
    void SpawnWhenDue();
    Ingredient& AddFood(const engine::Sprite& sprite, int plate);
    engine::Vector StartAbove(int plate) const;
    void LowerPieces();
    engine::Task<> Catch(engine::Ref<Ingredient> piece);
    void LoseTo(Spider& thief);
    void Serve();
    engine::Task<> PeekIn(bool toStay);
    void ShowPlate();

    engine::Ref<engine::Camera> mainCamera;
    engine::Ref<engine::SpriteRenderer> kitchen;
    engine::Ref<engine::Object> playfield, burgerAnchor, gravik;
    engine::Ref<IndicatorPanel> indicatorPanel;
    engine::Ref<common::IdleTimer> idle;
    engine::Ref<shared::Hand> hand;
    engine::Template<Ingredient> pieceTemplate;
    engine::Template<Spider> spiderTemplate;
    engine::Template<BurgerHero> burgerTemplate;
    engine::Template<> plateTemplate, confetti;

    Dish dish;
    Tuning* tuning = nullptr;
    int burgerIndex = 0;
    Plates plates;
    float measuredAspect = 0;
    std::vector<engine::Ref<engine::Object>> plateObjects;
    engine::Ref<BurgerHero> burger;                // none between two
    std::vector<engine::Ref<Ingredient>> currents; // in play: falling, or still being caught or missed
    engine::Ref<Spider> spider;                    // one at a time
    TopBunRhythm rhythm;
    float sinceSpawn = 0;
    bool leading = false;
};

}
