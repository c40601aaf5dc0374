// An in-app game, as its host sees it. Unlike a built-in game it sends no messages: its root scene holds one MiniGameBase, and
// the host calls TakeRecord, PrepareToRun, PreloadSounds and Run, one after another. The host has the back button, the pause
// and the win screen.
//
// Its id in the list of games is that of the catalog: "mg:Math", "mg:Read", "mg:Syntax".
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Object.h"

namespace kit {

class IProgressProvider;
struct InitializeDto;

class IMiniGame {
public:
    virtual ~IMiniGame() = default;

    // Whether it was won, and the reward's picture, if it has one.
    engine::Event<bool, const engine::Sprite&> GameEnded;

    // False, or a failure, leads back to the catalog.
    virtual engine::Task<bool> PrepareToRun(std::shared_ptr<IProgressProvider> provider) = 0;
    virtual engine::Task<> PreloadSounds() = 0;
    virtual void Run() = 0;
    virtual void Win() = 0;
    // Also what the host calls when the child leaves.
    virtual void Lose() = 0;
};

// For a game that tells analytics where the child is.
class IMiniGameProgressAnalytic {
public:
    virtual ~IMiniGameProgressAnalytic() = default;
    virtual int GetAnalyticsLevelId() const = 0;
};

class MiniGameBase : public engine::Component, public IMiniGame {
public:
    // The child has asked for help, in whichever game.
    static inline engine::Event<> QuestionClicked;

    // Of a start record only the game's id, the language and the parent's sound levels are filled in.
    virtual void TakeRecord(const InitializeDto&) {}
    // The host holds the game's clock and touches itself; its sounds are the game's matter.
    virtual void SetPaused(bool) {}
    void Win() override { RaiseGameEnded(true); }
    void Lose() override { RaiseGameEnded(false); }
    virtual void QuestionButtonAction() { QuestionClicked.Raise(); }

protected:
    void RaiseGameEnded(bool win, const engine::Sprite& rewardSprite = {}) { GameEnded.Raise(win, rewardSprite); }
};

}
