// What stands beside the rails. As the cart comes by it hops, swings, lights up or plays its note, as its template says.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "engine/particles/ParticleSystem.h"

namespace alphabet {

class Wayside : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    // `number` counts those of its kind along the track: each has the next colour and the next note.
    void Stand(int number);
    void Greet();

    std::string word; // said as it is passed; may be empty
    float reach = 2;  // how far before it the cart is noticed

private:
    engine::Ref<engine::Object> part, lights; // what moves, and what is switched on
    engine::Ref<engine::SpriteRenderer> tinted;
    engine::Ref<engine::ParticleSystem> burst;
    std::vector<engine::Color> colors;
    std::string sound;
    bool tuneful = false;
    float turn = 0, swing = 0, hop = 0, squash = 0, seconds = 0.8f;

    int number = 0;
};

}
