// The puzzle stage: three stone doors, one behind the other, and daylight behind the last.
#pragma once
#include "games/alphabet/parts/Gravik.h"
#include "games/alphabet/parts/Stage.h"
#include "games/alphabet/puzzle/PuzzlePhase.h"

namespace alphabet {

class PuzzleController : public Stage {
public:
    void Settings(engine::SettingList& list) override;
    engine::Task<> Celebrate() override;

private:
    engine::Task<> Play() override;
    void Hint() override;
    engine::Task<> Introduce();
    void LoadDoor(int index);
    void Praise();
    engine::Task<> Unlock();
    engine::Task<> Raise(engine::Ref<PuzzlePhase> opened, std::string phrase);
    engine::Task<> WalkIntoTheLight();

    engine::Ref<engine::Object> doorway;
    engine::Ref<engine::SpriteRenderer> firstPlan;
    engine::Ref<engine::ParticleSystem> rocksFall;
    engine::Ref<Gravik> gravik;
    std::vector<engine::Vector> waypoints; // where it waits, the threshold, far outside

    engine::Ref<PuzzlePhase> door;
    int symbolIdx = 0;
    bool firstInput = false;
};

}
