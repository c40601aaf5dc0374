/*
 * Drives the rounds of a mini-game: Play creates a round and then sleeps on `won`. The subclass's
 * tap handler checks TakesAnswers, reports to CountAnswer and at last calls WinRound, which wakes
 * Play. The celebration runs only between rounds here; the one after the last round is left to
 * Show.
 */
#include "games/math/level/MathGame.h"
#include "common/scene/TouchLock.h"
#include "engine/scene/Settings.h"
#include "games/math/MathAnalytics.h"
#include "games/math/level/FrameController.h"
#include "games/math/level/GravikController.h"
#include "games/math/level/HintLamp.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using shared::Voice;

namespace math {

void MathGame::Settings(SettingList& list) {
    list("frame", frame)("gravik", gravik)("lamp", lamp);
}

Task<> MathGame::Play() {
    context->analytics->Properties.Phase = kind.phase;
    context->analytics->Properties.Stage = kind.name;
    // In phase 2 the first answer reports 2100 and each won round 100 more, so a first tap that is
    // right and wins the round reports 2100 and 2200.
    checkpoint = kind.phase * 1000;
    // The task is kept in `hint` because TakesAnswers looks there to see whether a hint is still
    // running.
    const Subscription listening = lamp->asked.Subscribe([this] { hint = GiveHint(); });
    for (int round = 0; round < RoundCount(); ++round) {
        if (round > 0) co_await CelebrateRound();
        // Renewed before the round is created, since a completed `won` would make TakesAnswers
        // refuse every tap and let the wait below pass at once.
        won = {};
        lamp->locked = false;
        CreateRound(round);
        common::TouchLock::Of(*this).Settle(0.5f); // who taps on through the show has not seen the new task
        co_await won;
    }
}

Task<> MathGame::Show() {
    return CelebrateRound();
}

void MathGame::Stop() {
    Stage::Stop();
    lamp->locked = true;
    won.Cancel();
}

Task<> MathGame::CelebrateRound() {
    co_await Seconds(0.8);
    gravik->StartCelebrate();
    co_await frame->FreeFly();
    co_await Seconds(0.6);
}

Task<> MathGame::GiveHint() {
    ++context->hintCount;
    gravik->SetHintReaction();
    co_await ShowHint();
    // Not awaited: the hint ends here, and answers are taken again while the lamp is still
    // filling.
    lamp->FillLamp();
}

void MathGame::Greet(const std::string& startPhrase) {
    Voice::Of(*this).Say(context->progress->TakeTutorial(kind.tutorial) ? kind.tutorialPhrase : startPhrase);
}

void MathGame::SayNumber(int number) {
    Voice::Of(*this).Say("math_count_" + std::to_string(number));
}

void MathGame::CountAnswer(bool right) {
    if (!std::exchange(answeredAny, true)) AchievedNewCheckpoint();
    if (right) return;
    context->analytics->Properties.Errors = ++context->errorCount;
    gravik->SetNegativeReaction();
}

void MathGame::WinRound() {
    AchievedNewCheckpoint();
    ++context->FliesCount;
    lamp->locked = true;
    won.Complete();
}

void MathGame::AchievedNewCheckpoint() {
    context->analytics->Achieved(checkpoint += 100, true);
}

}
