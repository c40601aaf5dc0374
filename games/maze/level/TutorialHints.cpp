/*
 * Runs the first lesson as one chain of coroutines: Teach awaits the steps in order, and a step
 * opens input, shows the hand's gesture and waits in NextTrigger. That wait compares the count
 * kept by TutorialManager with stepsDone, so the swimmer's progress, not a clock, moves the lesson
 * on. The steps before the last close input when they end, which keeps the child from swimming on
 * while the next is set up; the last leaves it open for play. Stop ends the waiting tasks and
 * hides the lesson.
 */
#include "games/maze/level/TutorialHints.h"
#include "engine/drawing/Drawable.h"
#include "engine/scene/Settings.h"
#include "games/maze/level/ClickHandler.h"
#include "games/maze/level/TutorialManager.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace maze {

void TutorialHints::Settings(SettingList& list) {
    list("player", player)("hole", hole)("cross", cross)("pointer", pointer)("veil", veil)("hand", hand);
    list("clickHandler", clickHandler)("triggers", triggers)("wall", wall)("detour", detour);
}

// Throws if a point from 0 to 3 is lacking; Config::Level refuses level 0 without them. The wall's
// own spot is reckoned back from point 3, by the offset in wall.
Task<> TutorialHints::Teach(std::map<int, Vector> points) {
    object->SetActive(true);
    co_await GoToFirstPoint(points.at(0));
    co_await GoToPoint(points.at(1));
    co_await GoToPoint(points.at(2));
    co_await HitTheWall(points.at(3) + wall);
    co_await BypassTheWall(points.at(3));
    Stop();
}

void TutorialHints::Stop() {
    EndWaitingTasks();
    object->SetActive(false);
}

Task<> TutorialHints::GoToFirstPoint(Vector point) {
    clickHandler->StopHandlingInput();
    co_await Seconds(0.5);
    clickHandler->StartHandlingInput(point);
    Spotlight(point);
    HoldHandAt(point);
    Visit::Of(*this).BackButton()->SetActive(true);
    Voice::Of(*this).Say("swam_forward", Busy::Wait);
    co_await NextTrigger();
    clickHandler->StopHandlingInput();
}

Task<> TutorialHints::GoToPoint(Vector point) {
    co_await Seconds(1);
    clickHandler->StartHandlingInput();
    HoldHandAt(point);
    co_await NextTrigger();
    clickHandler->StopHandlingInput();
}

Task<> TutorialHints::HitTheWall(Vector rock) {
    clickHandler->StartHandlingInput();
    hand->Drag({player->position + Vector{1, 0}, player->position + Vector{3.5f, 0}});
    co_await NextTrigger();
    co_await Seconds(0.5);
    clickHandler->StopHandlingInput();
    cross->position = rock; // not beside the swimmer, who may have slipped past by now
    cross->SetActive(true);
    Spotlight(cross->position);
    co_await Voice::Of(*this).Say("hit_the_wall");
    cross->SetActive(false);
}

Task<> TutorialHints::BypassTheWall(Vector point) {
    hole->MoveTo(point, 1);
    hole->TurnTo(90, 1);
    pointer->position = player->position;
    pointer->rotation = (point - player->position).Angle();
    pointer->SetActive(true);
    co_await Voice::Of(*this).Say("let's_go_around_the_wall");
    pointer->SetActive(false);

    std::vector<Vector> way;
    for (const Vector offset : detour) way.push_back(point + offset);
    hand->Drag(way);
    // The veil is still half dark from HitTheWall, so a touch clears it, ahead of the trigger that
    // would otherwise do so.
    const Subscription touched = clickHandler->pressed.Subscribe([this] { Shade(0, 0.3f); });
    clickHandler->StartHandlingInput();
    co_await NextTrigger();
}

// A trigger that was reached before its step began still counts.
Task<> TutorialHints::NextTrigger() {
    co_await Until([this] { return triggers->pointsReached > stepsDone; });
    // One step uses up one trigger: with pointsReached 3 and stepsDone 1, neither this step nor
    // the next has to wait for another.
    ++stepsDone;
    hand->Hide();
    Shade(0, 0.5f);
    co_await Seconds(0.5);
}

void TutorialHints::Spotlight(Vector at) {
    hole->position = at;
    Shade(0.5f, 0.1f);
}

// A tap would teach the wrong thing: the swimmer stops when the finger lifts.
void TutorialHints::HoldHandAt(Vector point) {
    hand->Drag({point, point + Vector{0.05f, 0}});
}

void TutorialHints::Shade(float alpha, float seconds) {
    // An older fade must not go on beside the new one: NextTrigger's lasts 0.5 s, and a press may
    // start another meanwhile.
    veil->StopTweens();
    veil->FadeTo(alpha, seconds);
}

}
