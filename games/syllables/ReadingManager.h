// One session of the reading game: level after level, until one ends after the time is up.
#pragma once
#include "games/shared/lessons/MiniGameManager.h"
#include "games/syllables/ReadingCourse.h"

namespace shared {
class CameraController;
class Crossing;
}

namespace syllables {

class ReadingAudioView;
class ReadingTutorialController;

class ReadingManager : public shared::MiniGameManager {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;

    engine::Task<bool> PrepareToRun(std::shared_ptr<kit::IProgressProvider> provider) override;
    void Run() override;
    void QuestionButtonAction() override;
    bool NeedDisableSystemGestures() const override { return true; }
    int GetAnalyticsLevelId() const override { return course ? Progress().CurrentStage : 0; }
    void SaveSession() override;

    void RestartLevel() override;
    void NextLevel() override;
    void LoadLevel(int levelIndex) override;
    void AddAdditional() override { course->AddAdditional(); }
    void SetError(const std::string& glyphName) override { course->SetError(glyphName); }

    kit::ReadingProgress& Progress() const { return *course->progress; }

private:
    bool Is(kit::ProviderType type) const { return ProgressProvider->Type() == type; }
    engine::Task<> Play(std::optional<shared::ReadingLevel> level);
    void BeginLevel(shared::ReadingLevel level);
    engine::Task<> PlayPart();
    // The next one, unless the session is over.
    std::optional<shared::ReadingLevel> EndLevel();
    engine::Task<> EndSession();
    void SpawnBubbles();
    void LookAtPart(bool atOnce = false);

    engine::Ref<shared::Crossing> crossing;
    engine::Ref<shared::CameraController> camera;
    engine::Ref<ReadingAudioView> audioView;
    engine::Ref<ReadingTutorialController> tutorial;
    float gridHeight = 5.7f;
    float viewSize = 6.45f;  // half its height, unless a part needs more
    float viewMargin = 1.9f; // beside the two places where the hero stands

    std::optional<ReadingCourse> course;
    std::optional<shared::ReadingLevel> firstLevel;
    bool isContinue = false;
    float widestViewSize = 0, fittedAspect = 0;
};

}
