/*
 * Gives the hero his life beside the graph and sets up the graph of a level. Hero listens to his
 * figure and his traveler for sounds and particles, sniffs when he has rested long enough, and can
 * leave the graph on a straight move. LevelGraph builds the graph when it is created, puts the
 * scope's newest hero on its start node and passes his finish on. A new hero or level takes the
 * place of the earlier one in its scope.
 */
#include "games/shared/graph/Hero.h"
#include "engine/base/Random.h"
#include "engine/figures/Figure.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Components.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace shared::graph {

namespace {

// The one T of a scope.
template <class T> struct Newest : System {
    using System::System;
    Ref<T> one;
};

template <class T> void ReplaceEarlier(T& component) {
    // The new one is entered before the old object is destroyed, so whoever asks meanwhile finds
    // the new one.
    if (const Ref<T> earlier = std::exchange(component.GetScope().template Get<Newest<T>>().one, component))
        earlier->object->Destroy();
}

}

void Hero::Settings(SettingList& list) {
    list("jumpingParticles", jumpingParticles)("landingParticles", landingParticles)("KickParticles", KickParticles);
    list("footstepEmitters", footstepEmitters);
}

void Hero::Created() {
    ReplaceEarlier(*this);
    ResetIdleTimer();
    Controller().GetFigure().eventReached.Subscribe(*this, [this](const FigureNotice& notice) { OnFigureEvent(notice.event); });
    Traveler().tookOff.Subscribe(*this, &Hero::OnTakeOff);
    Traveler().landed.Subscribe(*this, [this] { Puff(landingParticles); });
}

void Hero::ResetIdleTimer() {
    idleTimer = Random(5, 10);
}

void Hero::Update() {
    const bool rests = Controller().ActionType == HeroActionType::NodeAction && !Sleeping() && !isGrabbed;
    // A break in his rest starts the wait anew, so a full 5 to 10 seconds follow it.
    if (!rests || !Traveler().userControlled) return ResetIdleTimer();
    if ((idleTimer -= FrameTime()) > 0) return;
    ResetIdleTimer();
    if (!locked) Controller().Sniff();
}

void Hero::StartMoveToGraphPosition(GraphPosition target) {
    const Ref<Node> node = target.GetBaseNode();
    // The end of a one-way edge is also a place on the ground beside it. Aiming at the ground lets
    // him come by another way than over that very edge.
    if (Edge* ground = node ? node->GetFreeWalkEdge() : nullptr; ground && !(target.edge && target.edge->IsFreeMove()))
        target = {ground, *node, 0};
    Traveler().MoveTo(target);
}

void Hero::StartMove(const Object& target, float speed) {
    StopMove();
    if (speed <= 0) return;
    // Set before SetGraphPosition, whose Update would otherwise put a hero caught in mid-flight
    // back where he jumped off.
    Traveler().userControlled = false;
    Traveler().SetGraphPosition(Traveler().Position()); // ends its walk now, not in the next frame
    Controller().Face(target.WorldPosition().x < object->WorldPosition().x ? TurnAroundType::Left : TurnAroundType::Right);
    Controller().Walk(speed);
    const float seconds = Distance(object->WorldPosition(), target.WorldPosition()) / speed;
    straightMove = object->MoveInWorldTo(target.WorldPosition(), seconds, Ease::Linear).OnComplete([this] {
        Controller().Idle();
        OnReachTarget.Raise();
    });
}

void Hero::StopMove() {
    // A stop without a straight move leaves his animation alone.
    if (!straightMove.Running()) return;
    straightMove.Stop();
    Controller().Idle();
}

void Hero::GetGrabbed() {
    isGrabbed = true;
    Controller().Fall();
}

void Hero::GetDropped() {
    if (std::exchange(isGrabbed, false)) Controller().Idle();
}

void Hero::Sleep() {
    if (Controller().ActionType != HeroActionType::TransitionAction && !straightMove.Running()) Controller().Sleep();
}

bool Hero::Sleeping() const {
    const std::string playing = Controller().GetFigure().Playing();
    return playing == "doze" || playing == "sleep";
}

void Hero::WakeUp() {
    if (Sleeping()) Controller().Gesture("wake");
}

void Hero::OnFigureEvent(const std::string& event) {
    if (event == "Footstep")
        for (const Ref<ParticleSystem>& emitter : footstepEmitters) emitter->Emit(2);
    if (event != "Kick") return;
    Sounds::Of(*this).Play("fx_gravik_kick");
    Puff(KickParticles, {0.7f, 0.3f});
}

void Hero::OnTakeOff(const Transition& jump) {
    if (!jump.noJumpParticles) Puff(jump.customJumpParticles ? jump.customJumpParticles : jumpingParticles);
}

// It stays where it is made, mirrored as he is.
void Hero::Puff(const Template<>& effect, Vector local) {
    if (effect) object->Add(effect, local).SetParent(*object->Parent());
}

void LevelGraph::Settings(SettingList& list) {
    list("startNode", startNode)("finishNode", finishNode)("goToNextNode", goToNextNode);
}

void LevelGraph::Created() {
    ReplaceEarlier(*this);
    graph.BuildGraph(object->Scene());
    playerGraph.BuildGraph(graph);
}

void LevelGraph::Destroyed() {
    // The traveler keeps a pointer to playerGraph and to an edge, and must let go before they are
    // gone with this component.
    if (hero) hero->Traveler().Leave(playerGraph);
}

void LevelGraph::PositionGravikOnStartNode(bool andGoOn) {
    hero = GetScope().Get<Newest<Hero>>().one;
    if (!hero || !startNode) return;
    GraphTraveler& traveler = hero->Traveler();
    // Taken off first, so a second call does not report the finish twice. ManualStart comes after
    // both, because a start on a finishing node can raise the event at once.
    traveler.finished.Unsubscribe(*this);
    traveler.finished.Subscribe(*this, [this] { OnLevelFinish.Raise(); });
    traveler.ManualStart(playerGraph, *startNode, startNode->direction);
    if (const Ref<Node> next = startNode->GetNextDefaultStage(); next && andGoOn) MovePlayerToNode(*next);
}

void LevelGraph::GoToPostFinishNode() {
    if (const Ref<Node> next = finishNode->GetNextDefaultStage()) MovePlayerToNode(*next);
}

void AddGraphComponents(Components& components) {
    components.Add<Node, LevelGraph, GraphTraveler, Hero>();
}

}
