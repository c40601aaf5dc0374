// Turns swipes and taps on the road into lane changes. One that comes while the tractor is busy is kept for a moment.
#pragma once
#include "engine/scene/Object.h"
#include "engine/touch/Touch.h"

namespace tractor {

class RunnerInputController : public engine::Component, public engine::Touchable {
public:
    engine::Event<int> swiped; // -1 is upwards, to the lane before
    engine::Event<int> laneTapped;
    bool IsInputActive = false;

    void Settings(engine::SettingList& list) override;
    void Update() override;
    bool Pressed(engine::Touch& touch) override;
    void Released(engine::Touch& touch) override;

    void ClearInputs() { buffered = nullptr; }

private:
    // Whether the finger has come far enough to be no tap.
    bool TrySwipe();
    void Offer(std::function<void()> input);

    float minSwipeDistance = 0.05f; // in shares of the screen
    float tapTime = 0.5f, bufferTime = 0.3f;
    std::vector<float> laneEdges; // the heights between the lanes, from the top

    std::shared_ptr<const engine::Touch> finger;
    std::function<void()> buffered;
    float heldFor = 0, bufferedFor = 0;
};

}
