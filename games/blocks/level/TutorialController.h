// Teaches the square and the slope on their two levels; on all others a waiting block shakes now and then.
#pragma once
#include "engine/scene/Object.h"
#include "games/blocks/rules/Field.h"

namespace common {
class IdleTimer;
}
namespace shared {
class Hand;
}

namespace blocks {

class Block;
class GameCycleController;

enum class Lesson { None, Square, Triangle };

Lesson LessonOf(int levelIdx, const std::string& difficulty);

class TutorialController : public engine::Component {
public:
    engine::Event<> lessonCompleted;

    void Settings(engine::SettingList& list) override;
    void Created() override;

    // At each attempt.
    void Init(Lesson taught);
    // Until the blocks are checked, or the next attempt.
    void Stop();
    void OnBlocksChecked();
    void OnWalking();

    // The move that the hand shows; there is no block without a lesson. A lesson's level must be won by this one move.
    engine::Ref<Block> LessonBlock() const;
    Cell Target() const { return Cell::Under(lesson == Lesson::Square ? squareCellPos : triangleCellPos); }

private:
    void Hint();
    void ShowDrag();
    void ShakeWaitingBlock();
    void Complete();

    engine::Ref<GameCycleController> cycle;
    engine::Ref<shared::Hand> hand;
    engine::Ref<common::IdleTimer> idle;
    engine::Vector squareCellPos, triangleCellPos;
    float delayBeforeTutorial = 5, delayBeforeShapeShake = 5;

    Lesson lesson = Lesson::None;
    bool begun = false; // the hand has shown the lesson's drag
};

}
