/*
 * Runs the loop of the game: take a level from the course, build it, then fill, close and leave
 * its parts one by one. Run drives this as a coroutine and PlayPart handles one part, while the
 * camera, the voice and the tutorial are told when to act. The order within a part matters, since
 * the bubbles are placed in the view that the camera has settled on.
 */
#include "games/bridges/BridgesGameManager.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"
#include "games/bridges/BridgesAudioView.h"
#include "games/bridges/BridgesCamera.h"
#include "games/bridges/BridgesTutorialController.h"
#include "games/shared/report/Report.h"

using namespace engine;
using namespace shared;

namespace bridges {

void BridgesGameManager::Settings(SettingList& list) {
    list("crossing", crossing)("camera", camera)("audioView", audioView)("tutorial", tutorial);
    list("onCompletePartHintDelay", onCompletePartHintDelay)("cameraDelay", cameraDelay);
}

Task<> BridgesGameManager::Run(BridgesCourse played) {
    // Moved into the member first, because the tutorial keeps a pointer to the course, and the
    // config handed to the voice lives in it as well.
    course.emplace(std::move(played));
    audioView->Initialize(*crossing, course->Config());
    tutorial->Initialize(*course);
    crossing->BubbleClicked.Subscribe(*this, [this](const ReadingBubbleInfo&) { OnBubbleClicked(); });
    // The flag has to be read before the first ChangeProgress, which sets it for good.
    audioView->PlayStartPhrases(!course->data.TutorialLevelCompleted);

    for (bool first = true; const std::optional<BridgesLevel> next = course->NextLevel(); first = false) {
        LevelLoaded.Raise(*next);
        crossing->Build(next->level);
        if (!first) co_await WalkOn();
        co_await PlayPart();
        while (!crossing->LevelDone()) {
            co_await WalkOn();
            co_await PlayPart();
        }
        // Not awaited, so the next level is built and the walk towards it begins while the phrase
        // may still be playing.
        audioView->PlayWinPhrase();
    }
}

Task<> BridgesGameManager::PlayPart() {
    // Must finish before the bubbles are spawned, as their cells are worked out from the bounds of
    // the view.
    co_await camera->ScaleToViewTargets({crossing->NearNode(), crossing->FarNode()});
    SpawnBubbles();
    co_await crossing->FillPart();
    co_await crossing->AwaitSwipe(onCompletePartHintDelay, [this] { audioView->PlaySwipeHelp(); });
    Report::Of(*this).Reach("Swipe");
    if (crossing->OnLastPart()) { // a win counts before its show
        course->ChangeProgress();
        Report::Of(*this).Reach("GameEnd");
    }
    // From here the view may narrow again, as the nodes and bubbles no longer hold it open.
    camera->EndScaling();
    audioView->SayPhrase(crossing->Part().Phrase());
    co_await crossing->ClosePart();
}

Task<> BridgesGameManager::WalkOn() {
    // The walk is already under way during the delay and the slide; awaiting it last covers the
    // case where it takes longer than both.
    const Task<> walk = crossing->Walk();
    co_await Seconds(cameraDelay);
    co_await camera->MoveTo((crossing->NearNode().WorldPosition().x + crossing->FarNode().WorldPosition().x) / 2);
    co_await walk;
}

// Over the upper right quarter of the view, and further to the left only if they are many.
void BridgesGameManager::SpawnBubbles() {
    tappedInThisPart = false;
    const Box view = camera->GetCamera().WorldBounds();
    const int count = int(crossing->Part().wanted.size() + crossing->Part().additional.size());
    // A view from (-8, -4.5) to (8, 4.5) gives the box from (0, 0) to (8, 4.5).
    const auto cells = crossing->bubbles->GenerateCells({view.Centre(), view.max}, count, crossing->NearNode().WorldPosition().x);
    crossing->SpawnBubbles(cells, course->data.TutorialCompletedShapeIds);
    // This has to come after ScaleToViewTargets, which replaces the list of targets and would drop
    // the bubbles from it.
    for (const Ref<ReadingBubble>& bubble : crossing->bubbles->GetBubbles()) camera->KeepInView(*bubble->object);
}

void BridgesGameManager::OnBubbleClicked() {
    // The exchange returns the old value, so just the first click after a spawn is reported.
    if (!std::exchange(tappedInThisPart, true)) Report::Of(*this).Reach("FirstBubbleTap");
}

}
