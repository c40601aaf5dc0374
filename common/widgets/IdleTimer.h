// Tells when a child has done nothing for a while, so that a hint can be given. It counts in game time, from its first Restart.
#pragma once
#include "engine/scene/Object.h"

namespace common {

class IdleTimer : public engine::Component {
public:
    engine::Event<> due;
    // A press anywhere on the screen, whether the timer counts or not.
    engine::Event<> touched;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;

    // Counts `delay` anew.
    void Restart();
    // Until the next Restart; no press wakes it.
    void Stop();

    float delay = 5;
    std::optional<float> laterDelay; // from one `due` to the next; none: it is due once, and then waits to be reset
    bool resetByPress = true;        // also holds the count while a finger is down
    bool startsAtOnce = false;

private:
    void OnPress();

    bool stopped = true;
    std::optional<float> timeLeft;
};

}
