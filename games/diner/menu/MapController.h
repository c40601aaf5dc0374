// The menu between two levels: a row of the dishes that the savings can still buy.
#pragma once
#include "games/diner/menu/MapItem.h"

namespace shared {
class LevelStrip;
}

namespace diner {

class MoneyPig;
class Neon;

class MapController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

    engine::Task<> Open();
    // Falls silent, and takes no more taps.
    void Close();

private:
    void CountOpening();
    void FillRow();
    engine::Task<> Teach();
    void OnItemTap(int index);
    engine::Task<> Buy(int index);
    engine::Task<> PointTheWayBack();
    void ChangeSavings(const std::function<void()>& change);
    // Draws the eye to one thing at a time.
    void Bounce(engine::Object& target, float delay);
    void BounceBackButton();

    engine::Ref<shared::LevelStrip> row;
    engine::Template<MapItem> sign;
    engine::Ref<MoneyPig> moneyPig;
    engine::Ref<Neon> neonFish;
    std::vector<engine::Ref<engine::Object>> wheels;
    engine::Ref<engine::Object> developerButtons;

    std::vector<engine::Ref<MapItem>> items;
    bool isTutorial = false, toldTheWayBack = false;
    float lastRowX = 0;
    engine::Tween bounce;
};

}
