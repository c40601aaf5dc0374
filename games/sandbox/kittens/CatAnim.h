// A kitten's figure: the body on track 0, and on track 1 a mouth that changes by itself, with its voice.
#pragma once
#include "engine/figures/Figure.h"
#include "games/sandbox/Draggable.h"

namespace sandbox {

class CatAnim : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

    // It shows now, and stays until the next change.
    void SetMouthReaction(CatMouthReactionType type);
    // One of these every two seconds, from now on; none is a smile.
    void SetMouthReactions(std::vector<CatMouthReactionType> reactions);
    void Meow(const std::string& id) const; // if it is on the screen

    std::string body = "Stand"; // loops, unless its paws are full
    int toysInPaws = 0;
    bool mouthHeld = false;

private:
    engine::Ref<engine::Figure> face;
    std::vector<CatMouthReactionType> queued;
    float untilSwitch = 0;
    std::string lastSound;
    double lastSoundAt = 0;
};

}
