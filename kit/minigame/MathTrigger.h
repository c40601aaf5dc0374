// The checkpoints of the balance game, for the host's analytics.
#pragma once
#include "engine/flow/Event.h"
#include <string>

namespace kit {

enum class MathTriggerType {
    GameStarted,
    GameFinished,
    LevelStarted,
    LevelFinished,
    FirstBubbleTapOnLevel,
    FirstBubblePinOnLevel,
    FirstPlatformBalanceOnLevel,
};

struct MathTrigger {
    static inline engine::Event<const MathTrigger&> TriggerPerformed;

    MathTriggerType Type{};
    int Step = 0;             // which level of this visit, from 1
    std::string Level, Stage; // numbers, or "Tutorial"
};

}
