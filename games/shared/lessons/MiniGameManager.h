// The root of an in-app game ("mg:Math", "mg:Read", "mg:Syntax"). The host has the back button, the pause and the win screen;
// Sounds and Voice work as in any game.
//
//     Task<bool> Manager::PrepareToRun(std::shared_ptr<kit::IProgressProvider> provider) {
//         co_await MiniGameManager::PrepareToRun(provider);
//         config = co_await GetConfig<Config>();
//         co_return config.has_value();
//     }
#pragma once
#include "games/shared/lessons/SessionTime.h"
#include "kit/minigame/IProgressProvider.h"
#include "kit/minigame/MiniGameBase.h"

namespace shared {

class MiniGameManager : public kit::MiniGameBase, public kit::IMiniGameProgressAnalytic {
public:
    // The level or stage that begins, for the developers' panel.
    engine::Event<int> NewLevelStart;

    // Offers "QuestionButtonAction", which the template "lessons/QuestionButton" calls when it stands below the manager.
    void Settings(engine::SettingList& list) override;
    void TakeRecord(const kit::InitializeDto& record) override;
    void SetPaused(bool paused) override;

    // Keeps the provider, and answers false: a game awaits it and gives its own answer.
    engine::Task<bool> PrepareToRun(std::shared_ptr<kit::IProgressProvider> provider) override;
    // A game's clips are packaged with it, and need no preparing.
    engine::Task<> PreloadSounds() override { return engine::Ready(); }
    void Win() override { QuitScene(true); }
    void Lose() override { QuitScene(false); }
    virtual void QuitScene(bool isWin, const engine::Sprite& rewardSprite = {}) { RaiseGameEnded(isWin, rewardSprite); }
    virtual bool NeedDisableSystemGestures() const { return false; }
    // Hands the provider the session so far.
    virtual void SaveSession() {}

    // What the developers' panel may ask for.
    virtual void RestartLevel() {}
    virtual void NextLevel() {}
    virtual void LoadLevel(int /*levelIndex*/) {}
    virtual void AddAdditional() {}
    virtual void SetError(const std::string& /*glyphName*/) {}

    std::shared_ptr<kit::IProgressProvider> ProgressProvider;

protected:
    common::AgeCategoryV2_0 AgeCategory() const { return ProgressProvider->ReducedAgeCategory(); }

    // None, and a line in the log, if it cannot be had or read.
    template <class T> engine::Task<std::optional<T>> GetConfig() {
        const std::optional<engine::Json> json = co_await ProgressProvider->GetConfig();
        if (!json) co_return NoConfig("there is none");
        auto config = engine::FromJson<T>(*json);
        if (!config) co_return NoConfig(config.Why());
        co_return std::move(*config);
    }
    // None if there is none of this kind: begin afresh.
    template <class T> std::shared_ptr<T> GetProgress() const {
        return std::dynamic_pointer_cast<T>(ProgressProvider->GetProgress());
    }

    // Starts `session` with the provider's limits.
    void StartSession(const kit::MiniGameProgress& progress);
    // Both save the progress whenever the provider says so.
    void SaveMiniGameComplete(std::shared_ptr<const kit::MiniGameProgress> progress);
    void SaveMiniGameIntermediateInfo(int sessionDuration, int completedLevelCount,
                                      std::shared_ptr<const kit::MiniGameProgress> progress, bool gemClaimedOnLevel,
                                      kit::IProgressProvider::Callback callback = {});
    void RaiseLevelIndexForTest(int level) { NewLevelStart.Raise(level); }

    MinigameSessionController session;

private:
    static std::nullopt_t NoConfig(const std::string& why);
    kit::IProgressProvider::Callback Saving(std::shared_ptr<const kit::MiniGameProgress> progress);
};

}
