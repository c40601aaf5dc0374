// When the hand shows where the offered piece belongs: after a while without a move, or after several that missed.
#pragma once
#include "engine/scene/Object.h"

namespace shared {
class Hand;
}

namespace mosaic {

class TutorialController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // The first hint of a lesson comes sooner, and names a triangle.
    void BeginLevel(bool lesson) { introPlayed = !lesson; }
    void Offered(engine::Vector from, engine::Vector to, bool isTriangle);
    void ReturnedToSpawn();
    // To a child who taps a piece and waits.
    void TeachDragging();
    void Stop();

private:
    engine::Task<> Wait();
    void ShowHint();

    engine::Ref<shared::Hand> hand;
    float introIdleDelay = 1, idleDelay = 4;
    int maxWrongActions = 3;

    std::vector<engine::Vector> way;
    bool introPlayed = false, triangle = false;
    int wrongActions = 0;
};

}
