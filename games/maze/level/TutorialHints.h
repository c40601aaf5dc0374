// The first level's lesson: swim to three spots, bump into a wall, and swim round it.
#pragma once
#include "engine/scene/Object.h"
#include <map>

namespace engine {
class Drawable;
}
namespace shared {
class Hand;
}

namespace maze {

class ClickHandler;
class TutorialManager;

class TutorialHints : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Points 0 to 2 are the spots, and 3 lies behind the wall. Five triggers end the steps: one for each, and one at the wall.
    engine::Task<> Teach(std::map<int, engine::Vector> points);
    // At once, wherever it is.
    void Stop();

private:
    engine::Task<> GoToFirstPoint(engine::Vector point);
    engine::Task<> GoToPoint(engine::Vector point);
    engine::Task<> HitTheWall(engine::Vector rock);
    engine::Task<> BypassTheWall(engine::Vector point);
    engine::Task<> NextTrigger();
    void Spotlight(engine::Vector at);
    void HoldHandAt(engine::Vector point);
    void Shade(float alpha, float seconds);

    engine::Ref<engine::Object> player, hole, cross, pointer;
    engine::Ref<engine::Drawable> veil;
    engine::Ref<shared::Hand> hand;
    engine::Ref<ClickHandler> clickHandler;
    engine::Ref<TutorialManager> triggers;
    // Seen from the point behind the wall: the wall itself, and the hand's way round it.
    engine::Vector wall;
    std::vector<engine::Vector> detour;

    int stepsDone = 0;
};

}
