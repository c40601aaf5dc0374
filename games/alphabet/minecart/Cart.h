// The minecart with the mascot in it. Whoever moves it tells it what happens.
#pragma once
#include "engine/figures/Figure.h"
#include "engine/particles/ParticleSystem.h"

namespace alphabet {

class Cart : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void SpinWheels(float distance);
    void SetSparks(bool on);
    void SetSpray(bool on);
    void SetBalloons(bool on);
    void Jump();
    void OnLanding();
    void OnGoingDown();
    // "smile", "sad" or "crystal", over whatever its body does.
    void SetMouth(const std::string& mood);

private:
    void Gesture(std::string_view animation);

    engine::Ref<engine::Figure> gravik;
    std::vector<engine::Ref<engine::Object>> wheels;
    engine::Ref<engine::ParticleSystem> wheelSparks, smokeExplosion, spray;
    engine::Ref<engine::Object> balloons;
};

}
