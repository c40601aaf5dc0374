// The two who live in the room.
#pragma once
#include "games/giftroom/Collection.h"

namespace engine {
class Figure;
}

namespace giftroom {

class GravikView : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // He does not dance from here until EndUnboxing.
    engine::Task<> OpenGift();
    void EndUnboxing() { opening = false; }

private:
    engine::Task<> Dance();

    engine::Ref<engine::Figure> figure;
    engine::Ref<engine::Object> giftPoint;
    engine::Task<> dance;
    bool opening = false;
};

class RoomFlyView : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void UpdateData(const ScriptableFly& fly);
    // From point to point, for ever.
    engine::Task<> Patrol();
    // It hovers by the gift, and ignores taps until it patrols.
    engine::Task<> OpenGift();
    void Animate();

private:
    engine::Ref<engine::Figure> figure;
    engine::Vector unboxingPoint;
    std::vector<engine::Vector> flyPoints;
    float speed = 1.5f;
    bool active = true;
};

}
