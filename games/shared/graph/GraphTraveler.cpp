/*
 * Carries a hero along a graph as one running task that takes orders. MoveTo, StartMove, Turn and
 * StopMove just note a wish; Travel reads it, picks edge and direction, and then turns, walks,
 * flies or dances until nothing is left to do. `position` is the state they share: walking changes
 * it, and Update puts the object there, except in a flight, when Fly moves the object itself.
 * ManualStart has to come first, because it gives the graph; Leave has to come before that graph
 * goes.
 */
#include "games/shared/graph/GraphTraveler.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared::graph {

namespace {

constexpr int longestWay = 1000; // edges
constexpr float restAfterLanding = 0.35f, restBeforeFinishing = 0.5f;

TurnAroundType SideOf(GraphDirection direction) {
    return direction == GraphDirection::Left ? TurnAroundType::Left : TurnAroundType::Right;
}

// Above the straight way.
float ArcHeight(const Transition& jump, float share) {
    // The skew shifts the arc in time: with jumpParameter 0 a share of 0.25 becomes 0.25 + 5 / 100
    // = 0.3, which gives 0.3 * 0.7 * 3 = 0.63 in place of the plain 0.56.
    const float skewed =
        share * (1 - jump.jumpPathDecrease) + std::sin(2 * pi * share) * std::max(jump.jumpParameter + 5, 0.f) / 100;
    return skewed * (1 - skewed) * jump.jumpHeight;
}

}

void GraphTraveler::Settings(SettingList& list) {
    list("DefaultSpeed", DefaultSpeed)("offset", offset)("userControlled", userControlled);
}

void GraphTraveler::Created() {
    hero = object->Get<HeroController>();
    // Taken once, before Resize changes the scale; read later, the node's factor would be
    // multiplied in again and again.
    size = object->scale.y;
}

void GraphTraveler::Update() {
    if (!position.edge || !userControlled || state == State::Jump) return;
    object->SetWorldPosition(position.GetRealPosition() + offset);
    Resize(Between(position.a->scale, position.b->scale, std::clamp(position.travel, 0.f, 1.f)));
    // At the very start of a one-way edge he still stands on the node's ground, so the shadow he
    // had stays.
    if (position.edge->IsFreeMove() || position.travel > 0) hero->shadow->type = position.edge->transition.shadow;
}

void GraphTraveler::Resize(float factor) {
    object->scale = {std::copysign(size * factor, object->scale.x), size * factor};
}

void GraphTraveler::ManualStart(const PlayerGraph& walked, Node& spawn, GraphDirection direction) {
    graph = &walked;
    SetGraphPosition(graph->GetStartPosition(spawn, direction));
}

void GraphTraveler::Leave(const PlayerGraph& walked) {
    // A level that goes after another has taken him over must not pull him off the new graph.
    if (graph != &walked) return;
    target.reset();
    SetGraphPosition({});
}

void GraphTraveler::SetGraphPosition(const GraphPosition& place) {
    // The running travel ends first, so that it cannot write to the state set below. A flight that
    // was cut short has left the shadow hidden and pinned, which is why both are put right here.
    EndWaitingTasks();
    StopTweens();
    state = State::Idle;
    position = place;
    hero->ActionType = HeroActionType::NodeAction;
    hero->shadow->pinnedAt.reset();
    hero->shadow->visible = true;
    hero->Idle();
    if (!position.edge) return;
    hero->Face(SideOf(position.GetDirection()));
    Update();
    if (const Ref<Node> node = position.GetBaseNode()) Reach(*node);
}

void GraphTraveler::MoveTo(const GraphPosition& place) {
    if (IsPathToPositionExists(place)) Order(place, std::nullopt, true);
}

void GraphTraveler::StartMove(GraphDirection direction) {
    Order(std::nullopt, direction, true);
}

void GraphTraveler::Turn(GraphDirection direction) {
    Order(std::nullopt, direction, false);
}

void GraphTraveler::StopMove() {
    if (!travelling.Done()) Order(std::nullopt, std::nullopt, false);
}

void GraphTraveler::Order(PlayerGraph::Target place, std::optional<GraphDirection> direction, bool walks) {
    if (!position.edge || !userControlled) return;
    target = std::move(place);
    wantDirection = direction;
    wantsToWalk = walks;
    newOrder = true;
    // A running Travel finds newOrder by itself: Walk looks at it in the next frame, while a turn
    // or a flight is finished before.
    if (travelling.Done()) travelling = Travel();
}

bool GraphTraveler::IsPathToPositionExists(const GraphPosition& place, bool allowJumps) const {
    if (!position.edge || !place.edge) return false;
    GraphPosition at = position;
    for (int step = 0; step < longestWay; ++step) {
        if (at.edge == place.edge) return true;
        Edge* next = graph->GetNextNode(place, *at.b);
        if (!next || (!allowJumps && !next->IsFreeMove() && !next->transition.alwaysAllowJump)) return false;
        at = {next, *at.b, 0};
    }
    return false;
}

Task<> GraphTraveler::Travel() {
    hero->ActionType = HeroActionType::TransitionAction;
    for (bool goesOn = true; goesOn || newOrder;) {
        // Cleared before the wish is read, so an order that comes during a wait below brings
        // another pass, even if he was about to stop.
        newOrder = false;
        ChooseDirection();
        goesOn = wantsToWalk = wantsToWalk && StepOntoNextEdge();
        const Transition transition = position.edge->transition;
        if (NeedTurnAround()) co_await TurnAround();
        if (!goesOn || newOrder) continue;
        if (transition.IsFlown()) co_await Jump(transition);
        else if (transition.heroAnimationKind == HeroAnimationKind::Finish) co_await Finish();
        else co_await Walk();
    }
    // After Finish the state is Idle already, so the dance is not cut off.
    if (std::exchange(state, State::Idle) == State::Walk) hero->Idle();
    hero->ActionType = HeroActionType::NodeAction;
    travelling = {}; // whoever hears may send him on
    OnNodeReached.Raise(GraphPosition(position));
}

void GraphTraveler::ChooseDirection() {
    // At either end of a one-way edge he stands on the ground beside it.
    const Ref<Node> end = position.edge->twoSided ? nullptr : position.GetBaseNode();
    if (Edge* ground = end ? end->GetFreeWalkEdge() : nullptr)
        position = GraphPosition(ground, *end, 0)
                       .LookTo(hero->Facing() == TurnAroundType::Left ? GraphDirection::Left : GraphDirection::Right);
    // A wish for a direction is kept until he is on an edge that goes both ways.
    if (!position.edge->twoSided) return;
    if (wantDirection) position = position.LookTo(*std::exchange(wantDirection, std::nullopt));
    if (!target || !wantsToWalk) return;
    const GraphPosition back = position.GetInversed();
    // On the target's edge he compares travels: at 0.5 with the target at 0.25 he turns back.
    // Otherwise the shorter way decides, and a tie keeps him going as he looks.
    const bool behind = target->edge == position.edge ? target->GetAlignedTravel(position) < position.travel - Epsilon
                                                      : graph->GetDistanceToTargetGoingForward(back, *target) <
                                                            graph->GetDistanceToTargetGoingForward(position, *target);
    if (behind) position = back;
}

// At a node he takes the edge that leads on, before he decides whether to turn. False if he cannot or need not go on.
bool GraphTraveler::StepOntoNextEdge() {
    if (target && (position.IsSame(*target) || (position.GetBaseNode() && position.GetBaseNode() == target->GetBaseNode())))
        return false;
    if (position.travel > 1 - Epsilon) {
        Edge* next = graph->GetNextNode(target, *position.b);
        if (!next || !next->GetOther(*position.b).isEnabled) return false;
        position = {next, *position.b, 0};
    }
    return position.b->isEnabled;
}

bool GraphTraveler::NeedTurnAround() const {
    return !position.edge->temp && SideOf(position.GetDirection()) != hero->Facing();
}

Task<> GraphTraveler::TurnAround() {
    state = State::Turn;
    hero->Idle();
    hero->TurnAround(SideOf(position.GetDirection()));
    co_await Seconds(hero->GetFigure().Length("turn"));
}

Task<> GraphTraveler::Finish() {
    state = State::Idle;
    wantsToWalk = false;
    hero->Idle();
    co_await Seconds(restBeforeFinishing);
    hero->Rejoice();
}

// Until something has to be decided anew.
Task<> GraphTraveler::Walk() {
    // The animation starts when he was not walking before, so going from edge to edge does not
    // begin it anew. The tiny landing edge is crossed without it.
    if (!position.edge->temp && std::exchange(state, State::Walk) != State::Walk) hero->Walk(DefaultSpeed);
    const auto onNode = [this](Node& node, GraphPosition& at) {
        if (!Reach(node)) return false;
        at.travel = 1;
        return true;
    };
    const bool onLanding = position.edge->temp;
    do {
        co_await NextFrame();
        if (newOrder) co_return;
        const float distance = FrameTime() * DefaultSpeed * (1 + position.edge->transition.addMoveSpeed);
        if (distance <= 0) continue;
        const PlayerGraph::Step step = graph->GetShiftedPosition(position, distance, target, this, onNode);
        position = step.position;
        if (const Ref<Node> node = position.GetBaseNode()) Reach(*node);
        else reached = nullptr;
        // An order given by a hearer during this step must outlive the stop.
        if (step.stopped && !newOrder) wantsToWalk = false;
        if (step.stopped || step.specialEdge) co_return;
    } while (wantsToWalk && !NeedTurnAround() && position.edge->temp == onLanding);
}

// True if he has to stop there. Setting off from a node does not count as coming to it.
bool GraphTraveler::Reach(Node& node) {
    const Ref<Node> before = std::exchange(reached, node);
    node.visited = true;
    // The two ends of a tiny landing edge count as one place, so stepping over it to a finishing
    // node does not report the finish.
    const Edge* link = before ? before->GetEdge(node) : nullptr;
    if (!node.finish || before == reached || (link && link->temp)) return false;
    // Dropped before the event, so that a hearer can send him on at once.
    wantsToWalk = false;
    finished.Raise();
    return true;
}

Task<> GraphTraveler::Jump(Transition transition) {
    state = State::Jump;
    hero->Idle();
    const bool jumps = transition.heroAnimationKind == HeroAnimationKind::Jump;
    if (jumps && !transition.instantJump) co_await hero->Jump();
    else hero->Fall();
    if (jumps) tookOff.Raise(transition);

    hero->shadow->visible = false;
    hero->shadow->pinnedAt = hero->shadow->object->WorldPosition();
    co_await Fly(transition);
    hero->shadow->visible = true;
    hero->shadow->pinnedAt.reset();

    Node& node = *transition.nextStage;
    const bool rests = node.stopAfterJump || !transition.instantLand;
    const GraphDirection flown = position.GetDirection();
    // Through the whole flight `position` was still on the jump's edge. He lands looking the way
    // he flew, so that no turn follows.
    position = GraphPosition(node.defaultNextForJump, node, 0).LookTo(flown);
    state = State::Idle;
    hero->Idle();
    landed.Raise();
    Reach(node);
    if (rests) co_await Seconds(restAfterLanding);
}

Task<> GraphTraveler::Fly(Transition transition) {
    const Ref<Node> to = transition.nextStage;
    // The time is fixed at take-off, 3 units at speed 6 taking half a second, while the goal is
    // read anew as he flies, because the node may move.
    const Vector start = object->WorldPosition(), firstGoal = to->Position() + offset;
    const float startScale = position.a->scale;
    co_await AnimateShare(*this, Distance(start, firstGoal) / transition.jumpSpeed, Ease::Linear, [=, this](float share) {
        const Vector goal = to->Position() + offset, from = transition.LockJumpStartNode ? start + goal - firstGoal : start;
        object->SetWorldPosition(Between(from, goal, share) + Vector{0, ArcHeight(transition, share)});
        Resize(Between(startScale, to->scale, share));
    });
}

}
