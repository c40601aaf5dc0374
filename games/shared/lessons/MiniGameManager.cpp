/*
 * Links an in-app game to its host: the record and the pause go on to Visit, while session limits
 * and saving go through the progress provider. PrepareToRun stores that provider, so it has to run
 * before GetConfig, StartSession or either of the saving calls, which use it without a check.
 */
#include "games/shared/lessons/MiniGameManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Settings.h"
#include "games/shared/lessons/InputEventSystem.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace kit;

namespace shared {

void MiniGameManager::Settings(SettingList& list) {
    list.Operation("QuestionButtonAction", [this] { QuestionButtonAction(); });
}

void MiniGameManager::TakeRecord(const InitializeDto& record) {
    Visit::Of(*this).BeginInApp(record);
}

void MiniGameManager::SetPaused(bool paused) {
    Visit::Of(*this).SetPaused(paused);
}

Task<bool> MiniGameManager::PrepareToRun(std::shared_ptr<IProgressProvider> provider) {
    ProgressProvider = std::move(provider);
    InputEventSystem::Of(*this).EnableTapResponse();
    return Ready(false);
}

// Returns nullopt so that GetConfig can log and give its empty answer in one statement, whatever
// its type.
std::nullopt_t MiniGameManager::NoConfig(const std::string& why) {
    LogError("[MiniGameManager.GetConfig] " + why);
    return std::nullopt;
}

void MiniGameManager::StartSession(const MiniGameProgress& progress) {
    session.Initialize(GetClock(), progress, ProgressProvider->GetMiniGameSessionConfig().value_or(usualSessionConfig),
                       float(ProgressProvider->LastSessionDuration()));
}

void MiniGameManager::SaveMiniGameComplete(std::shared_ptr<const MiniGameProgress> progress) {
    ProgressProvider->SaveMiniGameComplete(Saving(std::move(progress)));
}

void MiniGameManager::SaveMiniGameIntermediateInfo(int sessionDuration, int completedLevelCount,
                                                   std::shared_ptr<const MiniGameProgress> progress, bool gemClaimedOnLevel,
                                                   IProgressProvider::Callback callback) {
    // An empty callback is replaced by one that does nothing, so the provider is handed something
    // it can call.
    ProgressProvider->SaveMiniGameIntermediateInfo(
        sessionDuration, completedLevelCount, gemClaimedOnLevel, Saving(std::move(progress)),
        callback ? std::move(callback) : [](bool) {});
}

// The provider may answer after the game's end.
IProgressProvider::Callback MiniGameManager::Saving(std::shared_ptr<const MiniGameProgress> progress) {
    // Captures no `this`, and holds the provider weakly, so a late answer neither touches a
    // manager that is gone nor keeps the provider alive. Null progress saves nothing.
    return [progress, provider = std::weak_ptr(ProgressProvider)](bool) {
        if (const auto alive = provider.lock(); alive && progress) alive->SaveProgress(*progress);
    };
}

}
