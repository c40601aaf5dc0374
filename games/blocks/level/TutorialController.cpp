/*
 * Chooses what to suggest when the player is idle, and carries a lesson from its first hint to its
 * end. The timer's `due` event runs Hint, which looks at the lesson and at whether the target cell
 * is filled, then shows the drag, a tap on the hero or a shaking block. Init has to come first at
 * each attempt, as it sets the lesson and the timer's delay; OnBlocksChecked and OnWalking then
 * move the lesson on.
 */
#include "games/blocks/level/TutorialController.h"
#include "common/widgets/IdleTimer.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "games/blocks/level/Block.h"
#include "games/blocks/level/GameCycleController.h"
#include "games/blocks/level/Hero.h"
#include "games/shared/hint/Hand.h"

using namespace engine;
using shared::Busy;

namespace blocks {

Lesson LessonOf(int levelIdx, const std::string& difficulty) {
    if (levelIdx == 0) return Lesson::Square;
    return levelIdx == 4 && (difficulty == "easy" || difficulty == "undefined") ? Lesson::Triangle : Lesson::None;
}

void TutorialController::Settings(SettingList& list) {
    list("cycle", cycle)("hand", hand)("idle", idle)("squareCellPos", squareCellPos)("triangleCellPos", triangleCellPos);
    list("delayBeforeTutorial", delayBeforeTutorial)("delayBeforeShapeShake", delayBeforeShapeShake);
}

void TutorialController::Created() {
    idle->due.Subscribe(*this, &TutorialController::Hint);
}

void TutorialController::Init(Lesson taught) {
    lesson = taught;
    begun = false;
    idle->delay = lesson == Lesson::None ? delayBeforeShapeShake : delayBeforeTutorial;
    idle->Restart();
}

void TutorialController::Stop() {
    idle->Stop();
    hand->Hide();
}

void TutorialController::OnBlocksChecked() {
    const bool filled = !cycle->CurrentField().IsEmpty(Target());
    // `begun` is asked last, so a check that finds the target still empty does not clear it. The
    // tap on the hero comes at once only if the hand has shown the drag; a player who fills the
    // cell unprompted gets it when the timer is due.
    if (lesson == Lesson::Square && filled && std::exchange(begun, false)) return Hint();
    if (lesson == Lesson::Triangle && filled) Complete();
    idle->Restart();
}

void TutorialController::OnWalking() {
    // Complete restarts the timer through Init, so Stop has to come after it.
    if (lesson == Lesson::Square) Complete();
    Stop();
}

void TutorialController::Complete() {
    // The reset comes first, so that whoever hears lessonCompleted already finds no LessonBlock.
    Init(Lesson::None);
    lessonCompleted.Raise();
}

void TutorialController::Hint() {
    const bool filled = !cycle->CurrentField().IsEmpty(Target());
    if (lesson == Lesson::Square && filled) {
        cycle->GetHero().Say("Tutorial_02", Busy::Wait);
        hand->Tap(*cycle->GetHero().object);
    } else if (lesson == Lesson::None || filled) ShakeWaitingBlock();
    else ShowDrag();
}

Ref<Block> TutorialController::LessonBlock() const {
    if (lesson == Lesson::None) return nullptr;
    for (const Ref<Block>& block : cycle->Blocks())
        if (block->CellTypes().front() == (lesson == Lesson::Square ? CellType::Full : CellType::TriangleSW)) return block;
    return nullptr;
}

void TutorialController::ShowDrag() {
    const Ref<Block> block = LessonBlock();
    if (!block) return LogError("[Blocks] Can't get block for tutorial");
    begun = true;
    cycle->GetHero().Say(lesson == Lesson::Square ? "Tutorial_01" : "Tutorial_03", Busy::Wait);
    hand->Drag({block->object->position, block->MiddleAt(Target())});
}

void TutorialController::ShakeWaitingBlock() {
    std::vector<Ref<Block>> waiting = cycle->Blocks();
    std::erase_if(waiting, [](const Ref<Block>& block) { return block->Place().has_value(); });
    if (!waiting.empty()) Random(waiting)->Shake();
    // Restarted even if no block is waiting, so that hints go on.
    idle->Restart();
}

}
