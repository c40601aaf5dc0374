/*
 * Turns a drag into a path, node by node. Pressed picks the finger that counts, Dragged feeds its
 * way to MoveFinger in small pieces, and Commit adds a node that the board allows and settles
 * whether the level is won, stuck or goes on. A refused move is a mistake only in DragEnded, where
 * the finger is lifted. Initialize must come first, as it loads the level and puts the start into
 * the path that the rest reads.
 */
#include "games/tindrels/level/GameController.h"
#include "common/widgets/IdleTimer.h"
#include "engine/base/Approach.h"
#include "engine/base/Strings.h"
#include "engine/device/Haptics.h"
#include "engine/scene/Settings.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;

namespace tindrels {

static constexpr float tutorialDelay = 2, startVoiceDelay = 1;

void GameController::Settings(SettingList& list) {
    list("view", view)("hand", hand)("idle", idle)("snapDistance", snapDistance);
}

void GameController::Initialize(int number, bool withTutorial) {
    level = Level::Load(GetScope(), number);
    path = {level.board.start};
    view->Build(level);
    idle->due.Subscribe(*this, &GameController::Hint);
    idle->touched.Subscribe(*hand, &Hand::Hide);
    Teach(withTutorial);
}

Task<> GameController::Teach(bool withTutorial) {
    if (!withTutorial) {
        idle->Restart();
        co_await Seconds(startVoiceDelay);
        Voice::Of(*this).Say("levelStart");
        co_return;
    }
    co_await Seconds(tutorialDelay);
    Voice::Of(*this).Say("tutorLevel");
    // The way is empty if always taking the first candidate misses the end; then there is only the
    // voice.
    if (NodeSequence way = level.board.TutorialPath(); !way.empty()) {
        way.push_back(level.EndOutlet());
        co_await view->ShowWay(way);
    }
    idle->Restart();
}

void GameController::Hint() {
    if (const auto next = level.board.Hint(path)) hand->Drag({WorldPosition(path.back()), WorldPosition(*next)});
}

bool GameController::Pressed(Touch& touch) {
    if (stopped || stepBegun) return false; // a palm or a second finger does not take the wire away
    touch.dragsAtOnce = true;
    finger = touch.id;
    fingerPlace = touch.InWorld();
    return true;
}

bool GameController::DragBegins(Touch& touch) {
    if (touch.id != finger) return false;
    TryBeginStep(GridNode::Near(view->object->ToLocal(fingerPlace)));
    return true;
}

void GameController::Dragged(Touch& touch) {
    // In small steps, or a quick finger would jump over a node between two frames.
    const Vector goal = touch.InWorld();
    while (touch.id == finger && fingerPlace != goal) MoveFinger(MoveTowards(fingerPlace, goal, snapDistance / 2));
    // Asked again, since a dead end or a win in the loop lets go of the finger, and the band that
    // Commit hid must stay hidden.
    if (touch.id == finger) ShowBand(goal);
}

void GameController::MoveFinger(Vector world) {
    // Set even if no node is taken, or the loop in Dragged would not get to its goal.
    fingerPlace = world;
    const GridNode node = GridNode::Near(view->object->ToLocal(world));
    if (Distance(world, WorldPosition(node)) > snapDistance || !level.board.Refusal(path, node).empty()) return;
    Commit(node);
    // After a dead end the path is back at the start, so this clears stepBegun. DragEnded would
    // not, as the finger is already dropped, and Pressed would then refuse each new press.
    if (!stopped) TryBeginStep(node);
}

void GameController::ShowBand(Vector world) {
    const Vector place = view->object->ToLocal(world);
    const GridNode node = GridNode::Near(place);
    view->ShowPath(path, node);
    if (stepBegun) view->ShowBand(path.back(), place, level.board.Refusal(path, node) == NodeConnectionFailReason::BLOCKED);
}

void GameController::DragEnded(Touch& touch) {
    if (touch.id != finger) return;
    finger.reset();
    stepBegun = false;
    view->HideBand();
    view->ShowPath(path);
    if (touch.cancelled) return;
    // Here snapDistance does not count: the nearest node is taken, however far off the finger is.
    const GridNode node = GridNode::Near(touch.In(*view->object));
    const std::string_view reason = level.board.Refusal(path, node);
    if (reason.empty()) return Commit(node);
    if (reason == NodeConnectionFailReason::SAME_NODE) return;
    view->ShowMistake();
    Report::Of(*this).Set("mistake", reason);
    Tell("BadDot", node);
    Voice::Of(*this).Say("levelFail");
}

void GameController::TryBeginStep(GridNode node) {
    stepBegun = node == path.back();
    Tell(stepBegun ? "DotTap" : "BadTap", node);
}

void GameController::Commit(GridNode node) {
    path.push_back(node);
    view->HideBand();
    view->Append(path);
    Tell("FirstDot", node);
    Tell("FirstConnection", node);
    connected.Raise();
    HapticTick();
    // The end is asked about first, as it may have no candidates either and would then pass for a
    // dead end.
    if (node == level.board.end) {
        Report::Of(*this).Reach("LevelEnd");
        view->ShowWin();
        Finish();
    } else if (level.board.GetCandidates(path).empty()) {
        finger.reset();
        view->ShowDeadEnd(std::exchange(path, {level.board.start}));
        Tell("DeadEnd", node);
        Voice::Of(*this).Say("levelFail");
    }
}

void GameController::Tell(const std::string& moment, GridNode node) {
    Report& report = Report::Of(*this);
    report.Set("dot", Format("{0}:{1}", node.x, node.y));
    report.Reach(moment);
}

void GameController::Stop() {
    stopped = true;
    finger.reset();
    // Teach restarts the idle timer as its last act, so it must not outlive the stop.
    EndWaitingTasks();
    idle->Stop();
    hand->Hide();
}

void GameController::Finish() {
    Stop();
    completed.Complete();
}

}
