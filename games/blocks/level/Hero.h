// Who walks the path. His template gives his figure and his sounds; a sound that it leaves out is silence.
#pragma once
#include "engine/scene/Object.h"
#include "games/blocks/rules/PathGenerator.h"
#include "games/shared/sound/Voice.h"

namespace engine {
class Figure;
struct FigureFile;
}

namespace blocks {

class Hero : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void Init(engine::Vector at);
    // To the path's last point.
    engine::Task<> Walk(Path path);
    // Goes on when a win or a failure has been shown long enough. `depth` is that of a hole, in cells.
    engine::Task<> ShowOutcome(HeroAnimType outcome, int depth = 0);
    void StopMove();
    void PlayAttention();
    // By its occasion: "Start", "Cheers", "Tutorial_01", …
    void Say(const std::string& occasion, shared::Busy busy = shared::Busy::Cut);

    bool speaks = true;
    std::shared_ptr<const engine::FigureFile> neighbour; // who waits for a branded hero

private:
    void SetState(HeroAnimType now);
    void PlaySound(const std::string& occasion);
    void PlayMovementSound(const std::string& occasion);

    engine::Ref<engine::Figure> figure;
    std::map<std::string, std::string> sounds, phrases;
    float GravikMoveSpeed = 2, attentionAnimCooldown = 3;
    float teeterTime = 0.92f, fallTime = 0.35f; // as in his animation "FailHole"
    int animWinLoops = 3;

    std::string movementSound;
    double attentionFrom = 0;
};

}
