#include "games/balance/FunnyMathManager.h"
#include "engine/scene/Settings.h"
#include "games/balance/rules/Generator.h"
#include "games/balance/rules/Stages.h"
#include "games/shared/lessons/ShapeInfo.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using namespace shared;

namespace balance {

static constexpr int levelsWithoutUser = 5, behindTheFriend = 7;

void FunnyMathManager::Settings(SettingList& list) {
    MiniGameManager::Settings(list);
    list("cave", cave)("hints", hints);
}

Task<bool> FunnyMathManager::PrepareToRun(std::shared_ptr<kit::IProgressProvider> provider) {
    co_await MiniGameManager::PrepareToRun(provider);
    const std::optional<FunnyMathConfig> loaded = co_await GetConfig<FunnyMathConfig>();
    if (!loaded || loaded->StagesConfigs.empty()) co_return false;
    config = *loaded;
    progress = GetProgress<kit::FunnyMathProgress>();
    if (!progress) progress = std::make_shared<kit::FunnyMathProgress>(NewProgress(config, AgeCategory()));
    assembleOnStart = progress->FirstStage == progress->CurrentStage || !progress->TutorialLevelCompleted;
    progress->CurrentStage = std::clamp(progress->CurrentStage, config.GetFirstStage(), config.GetLastStage());
    progress->CurrentLevel = std::max(progress->CurrentLevel, 1);
    co_return true;
}

Task<> FunnyMathManager::Play() {
    Sounds::Of(*this).Play("music_funnymath");
    Sounds::Of(*this).Play("ambient_funnymath");
    Ref<Level> level = cave->AddLevel(DrawLevel());
    if (IsUser()) StartSession(*progress);
    if (IsUser() && key.IsGemAvailable(*ProgressProvider)) key.SpawnKey(*cave->object, "Default", behindTheFriend);
    key.MoveKeyImmediately(*level->keySpawnPoint);

    while (true) {
        replay = {};
        RaiseLevelIndexForTest(progress->CurrentStage);
        co_await cave->GoOn();
        const Task<bool> play = level->Play();
        hints->OnLevelStarted(*level, *progress, config.AgesConfig);
        triggers.OnLevelStarted(*level, *progress);

        const std::optional<bool> withErrors = co_await Unless(replay, play);
        if (!withErrors) level->Stop();
        else if (!CountLevel(*withErrors)) break;
        hints->current->OnLevelFinished();
        triggers.OnLevelFinished();
        level = cave->AddLevel(DrawLevel());
        key.MoveKey(*level->keySpawnPoint);
    }
    co_await Finish();
}

LevelInfo FunnyMathManager::DrawLevel() const {
    if (!progress->TutorialLevelCompleted) return TutorialLevel();
    std::vector<int> shapeIds;
    for (const ShapeInfo& shape : ShapeInfosDatabase::Of(*this).ShapeInfos) shapeIds.push_back(shape.shapeId);
    LevelInfo level = GenerateLevel(config, progress->CurrentStage, shapeIds);
    level.AssembleOnStart = assembleOnStart;
    return level;
}

bool FunnyMathManager::CountLevel(bool withErrors) {
    Advance(*progress, config, AgeCategory(), withErrors || !IsUser()); // without a user the level stays the same
    return IsUser() ? !session.IsSessionEnded() : ++levelsPlayed < levelsWithoutUser;
}

Task<> FunnyMathManager::Finish() {
    if (IsUser()) {
        ++progress->SessionCount;
        SaveMiniGameComplete(progress);
    }
    hints->current->OnGameFinished();
    triggers.OnGameFinished();
    key.CollectKey();
    co_await cave->GoToFinish();
    QuitScene(true, key.KeySprite);
}

// The scene stays for a while, behind the win screen or a fade. Nothing more is said or won there.
void FunnyMathManager::QuitScene(bool isWin, const Sprite& rewardSprite) {
    EndWaitingTasks();
    if (hints) hints->object->Destroy();
    MiniGameManager::QuitScene(isWin, rewardSprite);
}

void FunnyMathManager::QuestionButtonAction() {
    MiniGameManager::QuestionButtonAction();
    if (hints && hints->current) hints->current->OnQuestionMarkClicked();
}

void FunnyMathManager::SaveSession() {
    SaveMiniGameIntermediateInfo(session.SessionDuration(), 0, progress, false);
}

void FunnyMathManager::RestartLevel() {
    progress->TutorialLevelCompleted = true;
    Cancellation(replay).Cancel();
}

void FunnyMathManager::NextLevel() {
    Advance(*progress, config, AgeCategory(), false);
    RestartLevel();
}

void FunnyMathManager::LoadLevel(int stage) {
    progress->CurrentStage = stage;
    progress->CurrentLevel = 1;
    RestartLevel();
}

}
