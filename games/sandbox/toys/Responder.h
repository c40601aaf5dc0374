// Scenery that only answers, with a wobble and a sound: lantern, flag, tent, trampoline. What it does is written in its file.
#pragma once
#include "engine/figures/Figure.h"
#include "games/sandbox/Attachable.h"

namespace sandbox {

class Responder : public engine::Component, public engine::ContactListener {
public:
    struct Cue {
        void Settings(engine::SettingList& list);

        float after = 0;  // real seconds
        std::string play; // once, on top of the rest; or else:
        std::string loop; // from now on
        std::string sound, stopsSound, meow;
    };
    using Cues = std::vector<Cue>;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void CollisionEntered(const engine::Contact&) override { Perform(bumped); }

private:
    engine::Task<> Perform(Cues cues);

    engine::Ref<engine::Figure> figure;
    Cues tapped;      // through its TapHandler, or any press if it can be carried
    Cues tappedAgain; // if there are any, the two take turns
    Cues bumped;
    engine::Ref<Attachable> point;
    Cues attached, detached;
    bool onlyKittens = false; // count as attached

    bool again = false;
};

}
