// Cats and narrator share one voice. Whoever finds it busy waits here, in the order of coming.
#pragma once
#include "engine/scene/Scope.h"
#include <deque>

namespace cats {

class SpeakQueue : public engine::System {
public:
    using System::System;
    static SpeakQueue& Of(const engine::Owner& owner) { return owner.GetScope().Get<SpeakQueue>(); }

    // Calls `speak` now or at its turn. A speaker has one place: coming again only changes what it will say.
    void Enter(engine::Component& speaker, std::function<void()> speak);
    // The same, but before all others, and as soon as the voice is free.
    void EnterFirst(engine::Component& speaker, std::function<void()> speak);
    // One that is destroyed need not.
    void Leave(const engine::Component& speaker);

    void FrameEnded() override;

private:
    struct Turn {
        engine::Ref<engine::Component> speaker;
        std::function<void()> speak;
        bool atOnce = false;
    };
    static constexpr float queueDelay = 0.4f; // seconds of silence between two who waited

    bool VoiceIsFree() const;

    std::deque<Turn> turns;
    float silence = 0;
};

}
