// The balance game: level after level of platforms to bring level with bubbles, until the session's time is over.
#pragma once
#include "games/balance/Cave.h"
#include "games/balance/Triggers.h"
#include "games/balance/hints/HintManager.h"
#include "games/shared/lessons/KeyCollector.h"
#include "games/shared/lessons/MiniGameManager.h"

namespace balance {

class FunnyMathManager : public shared::MiniGameManager {
public:
    void Settings(engine::SettingList& list) override;
    engine::Task<bool> PrepareToRun(std::shared_ptr<kit::IProgressProvider> provider) override;
    void Run() override { Play(); }
    void QuitScene(bool isWin, const engine::Sprite& rewardSprite = {}) override;
    void QuestionButtonAction() override;
    bool NeedDisableSystemGestures() const override { return true; }
    int GetAnalyticsLevelId() const override { return progress->CurrentStage; }
    void SaveSession() override;

    void RestartLevel() override;
    void NextLevel() override;
    // It counts stages.
    void LoadLevel(int stage) override;

private:
    engine::Task<> Play();
    LevelInfo DrawLevel() const;
    // False if that was the last.
    bool CountLevel(bool withErrors);
    engine::Task<> Finish();
    bool IsUser() const { return ProgressProvider->Type() == kit::ProviderType::User; }

    engine::Ref<Cave> cave;
    engine::Ref<HintManager> hints;

    FunnyMathConfig config;
    std::shared_ptr<kit::FunnyMathProgress> progress;
    bool assembleOnStart = false;
    int levelsPlayed = 0;
    engine::Cancellation replay; // by a developer
    shared::KeyCollectorInstance key;
    Triggers triggers;
};

}
