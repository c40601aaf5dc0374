// The round of rounds that the three mini-games share: ask, wait for the right answer, free a firefly.
#pragma once
#include "games/math/GameProgress.h"
#include "games/math/level/Stage.h"

namespace math {

class FrameController;
class GravikController;
class HintLamp;

class MathGame : public Stage {
public:
    void Settings(engine::SettingList& list) override;

    bool HasWork() const override { return RoundCount() > 0; }
    engine::Task<> Play() override;
    engine::Task<> Show() override;
    void Stop() override;

protected:
    struct Kind {
        int phase; // for analytics; its checkpoints count on from a thousand times this
        const char* name;
        Tutorial tutorial;
        const char* tutorialPhrase;
    };
    explicit MathGame(Kind kind) : kind(kind) {}

    virtual int RoundCount() const = 0;
    virtual void CreateRound(int round) = 0;
    virtual engine::Task<> ShowHint() = 0;

    // The tutorial, if the child has never heard it; else this phrase.
    void Greet(const std::string& startPhrase);
    void SayNumber(int number);
    // Between the rounds and during a hint it does not.
    bool TakesAnswers() const { return !won.Done() && hint.Done(); }
    void CountAnswer(bool right);
    void WinRound();

    engine::Ref<FrameController> frame;
    engine::Ref<GravikController> gravik;

private:
    engine::Task<> GiveHint();
    engine::Task<> CelebrateRound();
    void AchievedNewCheckpoint();

    const Kind kind;
    engine::Ref<HintLamp> lamp;

    int checkpoint = 0;
    bool answeredAny = false;
    engine::Completion<> won;
    engine::Task<> hint;
};

}
