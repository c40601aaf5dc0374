// The altar on which the words stand. After the very first letter it turns out to be a rocket, and flies up the mountain.
#pragma once
#include "engine/drawing/Camera.h"
#include "engine/particles/ParticleSystem.h"
#include "games/alphabet/parts/Gravik.h"
#include "games/alphabet/parts/Wand.h"

namespace alphabet {

class QuizRocketship : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // The stones at its ends part and close again, or shudder.
    void PlayCorrect();
    void PlayIncorrect();
    // About twenty seconds.
    engine::Task<> Fly(engine::Ref<engine::Object> trophy, engine::Ref<engine::Camera> camera);

private:
    engine::Task<> Board(engine::Ref<engine::Object> trophy);
    engine::Task<> Swerve();

    std::vector<engine::Ref<engine::Object>> altars;
    engine::Ref<Gravik> gravik;
    std::vector<engine::Ref<Wand>> wands;
    engine::Ref<engine::ParticleSystem> engines, weather; // the second: wind and falling rocks
    engine::Vector gravikAnchor, trophyAnchor;
    std::vector<engine::Vector> wandAnchors;
    float hoverHeight = 1, checkpointHeight = 28, mountainHeight = 37; // of the camera
};

}
