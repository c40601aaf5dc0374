// The checkpoints of a game as "Content-Game" events: its start, the first tap, the first success, its end.
#pragma once
#include "common/services/IAnalyticsDelegate.h"
#include "engine/flow/SharedEvent.h"
#include "kit/minigame/MathTrigger.h"

namespace app {

class ContentGameEvents {
public:
    using Parameters = common::EventParameters;
    using Text = const std::string&;
    // How far the child has come.
    struct Place {
        // Turned into text when the parameters are built. For the start of the math game 0 is sent
        // instead of it.
        int Step = 0;
        std::string Level, Stage;
    };

    // The name is the same for each checkpoint, so a report has to tell them apart by Action,
    // CheckPoint and Comment.
    static constexpr char EVENT_NAME[] = "Content-Game";

    // OnMathTriggerPerformed passes parameters that live only until the raise returns, so a
    // handler that needs them later has to copy them.
    engine::SharedEvent<Text, const Parameters&> RequestSendContentGame;

    static Parameters ContentGame(Text action, Text checkPoint, Text gameName, Text gameType, Text comment, const Place& at);
    static Parameters GetEventArgsOfGameStartedEvent(Text gameId, const Place& at);
    static Parameters GetEventArgsOfFirstEntityTappedEvent(Text gameId, const Place& at, Text comment);
    static Parameters GetEventArgsOfFirstEntityPinnedEvent(Text gameId, const Place& at, Text comment);
    static Parameters GetEventArgsOfLastEntityTappedEvent(Text gameId, const Place& at, Text comment);
    static Parameters GetEventArgsOfGameFinishedEvent(Text gameId, const Place& at);
    static Parameters GetMathLevelStartedArgs(const Place& at);
    static Parameters GetMathFirstPlatformBalancedArgs(const Place& at);
    static Parameters GetMathLevelFinishedArgs(const Place& at);

    // Changes nothing in the object and remembers no earlier trigger: the same trigger performed
    // twice raises two events.
    void OnMathTriggerPerformed(const Place& at, kit::MathTriggerType type) const;
};

}
