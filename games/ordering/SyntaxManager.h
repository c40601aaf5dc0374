// The constellations: one after another through the night, until the session's time is over and morning comes.
#pragma once
#include "games/ordering/Landscape.h"
#include "games/ordering/SyntaxTutorialController.h"
#include "games/ordering/rules/Course.h"
#include "games/shared/hero/PathSystem.h"
#include "games/shared/lessons/KeyCollector.h"
#include "games/shared/lessons/MiniGameManager.h"

namespace ordering {

class SyntaxManager : public shared::MiniGameManager {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    engine::Task<bool> PrepareToRun(std::shared_ptr<kit::IProgressProvider> provider) override;
    void Run() override { Play(); }
    void QuitScene(bool isWin, const engine::Sprite& rewardSprite = {}) override;
    void QuestionButtonAction() override;
    bool NeedDisableSystemGestures() const override { return true; }
    int GetAnalyticsLevelId() const override { return course.progress.CurrentStage; }
    void SaveSession() override;

    void RestartLevel() override { constellation->Clear(); }
    void NextLevel() override { LoadLevel(course.progress.LastLevelIndex + 2); }
    // From 1.
    void LoadLevel(int number) override;

private:
    void BeginNight();
    engine::Task<> Play();
    void Greet(bool opening);
    engine::Task<> Morning();

    engine::Ref<Constellation> constellation;
    engine::Ref<SyntaxTutorialController> tutorial;
    engine::Ref<SyntaxAudioView> audio;
    engine::Ref<shared::HeroController> hero;
    engine::Ref<shared::PsControllerBase> path;
    engine::Ref<engine::Object> nightSky, sun, keySpawn;
    std::vector<engine::Template<Landscape>> landscapes;
    engine::Vector sunRisesTo;
    float winScreenShowDelay = 3;

    engine::Ref<Landscape> landscape;
    Course course;
    shared::KeyCollectorInstance key;
};

}
