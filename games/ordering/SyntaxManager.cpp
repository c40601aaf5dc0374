#include "games/ordering/SyntaxManager.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include "games/shared/scenery/TintController.h"

using namespace engine;
using namespace shared;
using kit::ProviderType;

namespace ordering {

static constexpr float pauseAfterDeveloper = 2;

void SyntaxManager::Settings(SettingList& list) {
    MiniGameManager::Settings(list);
    list("constellation", constellation)("tutorial", tutorial)("audio", audio)("hero", hero)("path", path)("keySpawn", keySpawn);
    list("landscapes", landscapes)("nightSky", nightSky)("sun", sun)("sunRisesTo", sunRisesTo);
    list("winScreenShowDelay", winScreenShowDelay);
}

void SyntaxManager::Created() {
    landscape = object->Add(Random(landscapes));
    landscape->object->Get<TintController>().Tint(1);
}

Task<bool> SyntaxManager::PrepareToRun(std::shared_ptr<kit::IProgressProvider> provider) {
    co_await MiniGameManager::PrepareToRun(provider);
    const std::optional<SyntaxConfig> config = co_await GetConfig<SyntaxConfig>();
    if (!config || !course.Load(*config)) co_return false;
    if (const auto saved = GetProgress<kit::SyntaxProgress>()) course.progress = *saved;
    else course.StartAfresh(provider->ChildAge());
    co_return true;
}

void SyntaxManager::BeginNight() {
    landscape->PlaySounds();
    audio->Startup(*constellation);
    tutorial->Initialize();
    constellation->CompleteWithMistake.Subscribe(*this, [this] { course.CountMistake(); });
    constellation->StartHighlight.Subscribe(*this, [this] { hero->Rejoice(); });
    hero->SetTint(false);
    path->Init(*hero, false);
    path->SetTrigger(PsTransitionActionType::Walk);
    if (ProgressProvider->Type() != ProviderType::User) return;
    StartSession(course.progress);
    if (key.IsGemAvailable(*ProgressProvider)) key.SpawnKey(*keySpawn, "Default");
}

Task<> SyntaxManager::Play() {
    BeginNight();
    for (bool opening = true; !session.IsSessionEnded() || opening; opening = false) {
        const StarInfos stars = course.DrawLevel();
        if (stars.empty()) break;
        const Task<> level = constellation->Play(stars);
        Greet(opening);
        RaiseLevelIndexForTest(course.progress.LastLevelIndex + 1);
        if (!co_await level) {
            co_await Seconds(pauseAfterDeveloper);
            continue;
        }
        if (ProgressProvider->Type() == ProviderType::TutorialDay) co_return;
        if (course.Advance() && session.IsSessionEnded()) ++course.progress.SessionCount;
    }
    co_await Morning();
}

// A new kind of level is introduced whenever it is reached, for every visit opens with the tutorial.
void SyntaxManager::Greet(bool opening) {
    tutorial->BeginLevel(course.LevelNumber());
    audio->reminds = course.progress.FirstLevelTutorialCompleted;
    if (!course.progress.FirstLevelTutorialCompleted) tutorial->PlayTutorial();
    else if (tutorial->PlayRegularTutorial()) return;
    else if (opening) audio->PlayUniversalStartPhrases(course.LevelNumber());
    else audio->OnNextLevelStarted();
}

Task<> SyntaxManager::Morning() {
    SaveMiniGameComplete(std::make_shared<kit::SyntaxProgress>(course.progress));
    key.CollectKey();
    audio->OnLastConstellationCompleted();
    hero->Highlight();
    TintController& tint = landscape->object->Get<TintController>();
    Animate(*nightSky, nightSky->Get<Opacity>().alpha, 0, tint.highlightTime, Ease::InOutSine);
    sun->SetActive(true);
    sun->MoveTo(sunRisesTo, tint.highlightTime + 1, Ease::OutSine);
    co_await tint.Highlight();
    path->SetTrigger(PsTransitionActionType::Walk);
    co_await Seconds(winScreenShowDelay);
    QuitScene(true, key.KeySprite);
}

// The scene stays for a while, behind the win screen or a fade. Nothing more is said or won there.
void SyntaxManager::QuitScene(bool isWin, const Sprite& rewardSprite) {
    EndWaitingTasks();
    if (tutorial) tutorial->Destroy();
    if (audio) audio->Destroy();
    MiniGameManager::QuitScene(isWin, rewardSprite);
}

void SyntaxManager::QuestionButtonAction() {
    MiniGameManager::QuestionButtonAction();
    if (tutorial) tutorial->HintButtonAction();
}

void SyntaxManager::SaveSession() {
    SaveMiniGameIntermediateInfo(session.SessionDuration(), 0, std::make_shared<kit::SyntaxProgress>(course.progress), false);
}

void SyntaxManager::LoadLevel(int number) {
    course.progress.LastLevelIndex = number - 1;
    course.progress.FirstLevelTutorialCompleted = true;
    RestartLevel();
}

}
