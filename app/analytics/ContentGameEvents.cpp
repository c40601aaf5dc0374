/*
 * Builds the parameters of the "Content-Game" event and, for the math game, turns a trigger into
 * one such event. The builders for single checkpoints end in ContentGame, which fixes the eight
 * keys and their order; the ones that go through Achieved differ in check point, game and comment.
 * Nothing is sent from here: OnMathTriggerPerformed raises RequestSendContentGame, and its
 * subscribers take it further.
 */
#include "app/analytics/ContentGameEvents.h"

namespace app {

namespace {

using Parameters = ContentGameEvents::Parameters;
constexpr char mathGameId[] = "Math";

Parameters Achieved(const char* checkPoint, const std::string& gameId, const std::string& comment,
                    const ContentGameEvents::Place& at) {
    return ContentGameEvents::ContentGame("Achieved", checkPoint, gameId, "Game", comment, at);
}

}

Parameters ContentGameEvents::ContentGame(Text action, Text checkPoint, Text gameName, Text gameType, Text comment,
                                          const Place& at) {
    // The step goes out as text like the other values: Step 3 becomes "3".
    return {{"Action", action},   {"CheckPoint", checkPoint},        {"GameName", gameName}, {"GameType", gameType},
            {"Comment", comment}, {"Step", std::to_string(at.Step)}, {"Level", at.Level},    {"Stage", at.Stage}};
}

Parameters ContentGameEvents::GetEventArgsOfGameStartedEvent(Text gameId, const Place& at) {
    return ContentGame("Start", "100", gameId, "Game", "Начало игры", at);
}

Parameters ContentGameEvents::GetEventArgsOfFirstEntityTappedEvent(Text gameId, const Place& at, Text comment) {
    return Achieved("200", gameId, comment, at);
}

Parameters ContentGameEvents::GetEventArgsOfFirstEntityPinnedEvent(Text gameId, const Place& at, Text comment) {
    return Achieved("300", gameId, comment, at);
}

Parameters ContentGameEvents::GetEventArgsOfLastEntityTappedEvent(Text gameId, const Place& at, Text comment) {
    return Achieved("400", gameId, comment, at);
}

Parameters ContentGameEvents::GetEventArgsOfGameFinishedEvent(Text gameId, const Place& at) {
    return ContentGame("Finished", "500", gameId, "Game", "Игра пройдена", at);
}

// Shares check point "100" with the start of the game, and the action tells them apart: "Achieved"
// here, "Start" there.
Parameters ContentGameEvents::GetMathLevelStartedArgs(const Place& at) {
    return Achieved("100", mathGameId, "Начало уровня", at);
}

Parameters ContentGameEvents::GetMathFirstPlatformBalancedArgs(const Place& at) {
    return Achieved("400", mathGameId, "Любая платформа 1-ый раз поставлена на ноль внутри уровня - первый успех", at);
}

// Shares "500" with the end of the game, whose action is "Finished" and not "Achieved".
Parameters ContentGameEvents::GetMathLevelFinishedArgs(const Place& at) {
    return Achieved("500", mathGameId, "Уровень завершен", at);
}

// Each case returns after one send, so a trigger raises one event, and a value outside the cases
// raises none.
void ContentGameEvents::OnMathTriggerPerformed(const Place& at, kit::MathTriggerType type) const {
    const auto send = [&](const Parameters& parameters) { RequestSendContentGame.Raise(EVENT_NAME, parameters); };
    switch (type) {
        using enum kit::MathTriggerType;
    // The start of the game counts as step 0 whatever the place says: {3, "L2", "S1"} goes out
    // with Step "0", Level "L2" and Stage "S1". The other triggers pass the place on unchanged.
    case GameStarted: return send(GetEventArgsOfGameStartedEvent(mathGameId, {0, at.Level, at.Stage}));
    case GameFinished: return send(GetEventArgsOfGameFinishedEvent(mathGameId, at));
    case LevelStarted: return send(GetMathLevelStartedArgs(at));
    case LevelFinished: return send(GetMathLevelFinishedArgs(at));
    case FirstBubbleTapOnLevel:
        return send(GetEventArgsOfFirstEntityTappedEvent(mathGameId, at, "Зажат пальцем (тапнут) 1-ый шарик"));
    case FirstBubblePinOnLevel:
        return send(
            GetEventArgsOfFirstEntityPinnedEvent(mathGameId, at, "Вставлен 1-ый шарик внутри уровня - игрок начал действовать"));
    case FirstPlatformBalanceOnLevel: return send(GetMathFirstPlatformBalancedArgs(at));
    }
}

}
