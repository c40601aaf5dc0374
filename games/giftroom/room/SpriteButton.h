// What answers a press in the room.
#pragma once
#include "engine/scene/Object.h"
#include "engine/touch/Touch.h"

namespace engine {
class AudioSource;
}

namespace giftroom {

// It springs or swings, sounds, and calls an operation of the nearest object, from its own upwards, that has it.
class SpriteButton : public engine::Component, public engine::Touchable {
public:
    engine::Event<> pressed;

    void Settings(engine::SettingList& list) override;
    bool Pressed(engine::Touch&) override;
    void Wobble();

private:
    float spring = 0.1f, swing = 0; // a share of its size; degrees
    std::string sound, calls;
    engine::Tween wobbling;
};

class FanAnimator : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

private:
    engine::Ref<engine::Object> blades;
    engine::Ref<engine::AudioSource> noise;
    bool running = false;
    float speed = 0;
};

}
