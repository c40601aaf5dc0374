/*
 * Runs a session as a chain of coroutines. PrepareToRun makes the course and its first level, Run
 * starts Play, and Play takes each level through BeginLevel, PlayPart until the level is done, and
 * EndLevel, which moves the progress on and gives the next level or none. None leads to
 * EndSession. The developers' jumps change the index in the progress and start Play anew.
 */
#include "games/syllables/ReadingManager.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"
#include "games/shared/lessons/CameraController.h"
#include "games/shared/lessons/InputEventSystem.h"
#include "games/shared/lessons/KeyCollector.h"
#include "games/shared/words/Crossing.h"
#include "games/syllables/ReadingAudioView.h"
#include "games/syllables/ReadingTutorialController.h"

using namespace engine;
using namespace shared;
using enum kit::ProviderType;

namespace syllables {

void ReadingManager::Settings(SettingList& list) {
    MiniGameManager::Settings(list);
    list("crossing", crossing)("camera", camera)("audioView", audioView)("tutorial", tutorial);
    list("gridHeight", gridHeight)("viewSize", viewSize)("viewMargin", viewMargin);
}

Task<bool> ReadingManager::PrepareToRun(std::shared_ptr<kit::IProgressProvider> provider) {
    co_await MiniGameManager::PrepareToRun(provider);
    std::optional<ReadingConfig> config = co_await GetConfig<ReadingConfig>();
    if (!config) co_return false;
    course.emplace(ReadingLevelGenerator(std::move(*config), ReadingFace::ShapeIds(*this), UnfitWords(GetScope().resources)),
                   GetProgress<kit::ReadingProgress>(), AgeCategory());
    // Generated already here, so that a configuration without a workable level is refused before
    // anything runs.
    firstLevel = course->NextLevel();
    co_return firstLevel.has_value();
}

void ReadingManager::Run() {
    // Taken before the first zoom, since LookAtPart reckons each zoom from it.
    widestViewSize = camera->GetCamera().size;
    crossing->WrongBubbleClicked.Subscribe(*this, [this](const ReadingBubbleInfo& wanted) { course->CountMistake(wanted); });
    audioView->Startup(*course);
    tutorial->Initialize(*course, Is(TutorialDay));
    if (!Is(Test)) StartSession(Progress());
    Play(std::move(firstLevel));
}

Task<> ReadingManager::Play(std::optional<ReadingLevel> level) {
    for (; level; level = EndLevel()) {
        BeginLevel(std::move(*level));
        while (!crossing->LevelDone()) co_await PlayPart();
    }
    co_await EndSession();
}

void ReadingManager::BeginLevel(ReadingLevel level) {
    const bool first = !std::exchange(isContinue, true);
    if (Is(Test)) RaiseLevelIndexForTest(Progress().LastLevelIndex + 1);
    crossing->Build(std::move(level));
    tutorial->Reinitialize();
    if (!first) crossing->Walk();
    LookAtPart(first);
    SpawnBubbles();
    // The guided day's first level opens with the tutorial controller's own tips instead.
    if (!first || !Is(TutorialDay)) audioView->PlayStartPhrases();
}

Task<> ReadingManager::PlayPart() {
    co_await crossing->FillPart();
    if (Is(TutorialDay)) co_await crossing->AwaitSwipe(1.5f, [this] { audioView->PlaySwipeTutorial(); });
    else co_await crossing->AwaitSwipe(Is(User) ? tutorial->CompletePartHintDelay() : 0);

    // Spoken while the part closes. The next bubbles are spawned meanwhile, but the walk to them
    // waits for the end of the phrase.
    const Task<> phrase = audioView->SayPhrase(crossing->Part().Phrase());
    co_await crossing->ClosePart();
    if (!crossing->LevelDone()) SpawnBubbles();
    co_await phrase;
    // Ordinary play sets the flag before the index first rises. On the guided day EndLevel raises
    // the index alone, so the flag can still be unset here.
    if (!Progress().TutorialLevelCompleted && Progress().LastLevelIndex == 2) audioView->PlayFinishTutorialPhrase();
    if (crossing->LevelDone()) co_return;
    crossing->Walk();
    LookAtPart();
}

std::optional<ReadingLevel> ReadingManager::EndLevel() {
    if (Is(TutorialDay)) ++Progress().LastLevelIndex;
    else course->ChangeProgress();
    // Asked only between levels, so a level once begun is played to its end and counted.
    return !Is(Test) && session.IsSessionEnded() ? std::nullopt : course->NextLevel();
}

Task<> ReadingManager::EndSession() {
    const auto lock = InputEventSystem::Of(*this).Hold();
    tutorial->SetEnabled(false);
    if (Is(User)) {
        // Counted and saved before the walk, so that the record does not wait for the celebration.
        ++Progress().SessionCount;
        SaveMiniGameComplete(course->progress);
    }
    if (!KeyCollectorInstance::IsGemAvailable(*ProgressProvider)) audioView->PlayWinPhrase();
    co_await crossing->Walk();
    co_await crossing->Celebrate();
    Win();
}

void ReadingManager::SpawnBubbles() {
    const Box overThePart{{crossing->platforms->Head().Front(), 0}, {crossing->FarNode().WorldPosition().x, gridHeight}};
    crossing->SpawnBubbles(crossing->bubbles->GenerateCells(overThePart), Progress().TutorialCompletedShapeIds);
}

// All of a part is seen at once, so that no bubble is out of reach.
void ReadingManager::LookAtPart(bool atOnce) {
    const float left = crossing->NearNode().WorldPosition().x, right = crossing->FarNode().WorldPosition().x;
    fittedAspect = camera->GetCamera().Aspect();
    // The larger of two half heights is shown. A part 16 wide needs 8 + 1.9 = 9.9 to each side: at
    // an aspect of 4:3 that makes 7.425, which wins over 6.45; at 16:9 it makes 5.57, and 6.45
    // stays.
    camera->SetZoom(widestViewSize / std::max(viewSize, ((right - left) / 2 + viewMargin) / fittedAspect), atOnce);
    if (atOnce) camera->JumpTo({left, 0});
    camera->MoveTo({(left + right) / 2, 0});
}

void ReadingManager::Update() {
    // LookAtPart notes the aspect it fitted, so this runs once for each change of the screen's
    // shape.
    if (crossing->GetActivePlatformAnimated() && camera->GetCamera().Aspect() != fittedAspect) LookAtPart();
}

void ReadingManager::QuestionButtonAction() {
    MiniGameManager::QuestionButtonAction();
    tutorial->HintButtonAction();
}

void ReadingManager::SaveSession() {
    SaveMiniGameIntermediateInfo(session.SessionDuration(), 0, course->progress, false);
}

void ReadingManager::NextLevel() {
    // The loop in progress has to end first, or two would play side by side.
    EndWaitingTasks();
    Play(EndLevel());
}

void ReadingManager::RestartLevel() {
    --Progress().LastLevelIndex;
    NextLevel();
}

void ReadingManager::LoadLevel(int levelIndex) {
    if (!course->Config().HasLevel(levelIndex - 1)) return;
    // The number counts from 1, and EndLevel adds one when it moves on: level 46 has index 45, so
    // 44 is set.
    Progress().LastLevelIndex = levelIndex - 2;
    NextLevel();
}

}
