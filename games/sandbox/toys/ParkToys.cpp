/*
 * Park toys built on Grip, on MovableAttraction or on attachment points. Drifters float by
 * themselves in Update and follow the finger while held; the bubble stick makes more of them and
 * limits their number. The stick and the pinwheel sit beside a MovableAttraction on the same
 * object and live on its events, above all the distances it reports while dragged. The basket and
 * the food cart work the other way round: one empties its point, the other keeps its slots filled.
 */
#include "games/sandbox/toys/ParkToys.h"
#include "common/scene/Placing.h"
#include "engine/base/Random.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Settings.h"
#include "games/sandbox/GameLoop.h"
#include "kit/GameUtils.h"

using namespace engine;

namespace sandbox {

// Where a drifter stays in reach of a finger, above the ground.
static Box SkyOf(const GameLoop& loop) {
    // The sides and the bottom keep 1 away from the playground's edges, while the top depends on
    // the camera: a size of 5 puts it at 9.2.
    return {loop.area.min + Vector{1, 1}, {loop.area.max.x - 1, 2 * loop.camera->size - 0.8f}};
}

void Drifter::Settings(SettingList& list) {
    list("figure", figure)("point", point)("popSound", popSound)("burst", burst);
}

void Drifter::Created() {
    ChangeDrift();
    onTap.Subscribe(*this, &Drifter::Pop);
    if (point) point->onAttached.Subscribe(*this, [this](Draggable&) { Loop().Play("bubbleAttach"); });
}

void Drifter::ChangeDrift() {
    driftSpeed = Random(-0.4f, 0.4f);
    sinceChange = 0;
}

void Drifter::Update() {
    Grip::Update();
    if (Held()) return;
    if ((sinceChange += FrameTime()) > 10) ChangeDrift();
    // A positive drift goes left. At the edge the drifter waits until the next change happens to
    // send it back.
    object->position = common::Clamp(object->position - Vector{driftSpeed * FrameTime(), 0}, SkyOf(Loop()));
}

void Drifter::Grab() {
    Squash(*figure->object, 0.1f);
}

void Drifter::Follow(Vector goal) {
    // The step is measured to the unclamped goal, so the figure goes on leaning while it is pushed
    // against the edge. Steps up to 0.1 leave the animation as it is, and a popped drifter keeps
    // its "boom".
    const float step = goal.x - object->position.x;
    object->position = common::Clamp(goal, SkyOf(Loop()));
    const char* animation = step < 0 ? "left" : "right";
    if (std::abs(step) > 0.1f && !popped && figure->Playing() != animation) figure->Loop(animation);
}

void Drifter::LetGo() {
    if (!popped) figure->Loop("idle");
    ChangeDrift();
}

Task<> Drifter::Pop() {
    // A tap and the stick's limit can both ask for this; only the first call gets through.
    if (std::exchange(popped, true)) co_return;
    if (point) {
        // What sits inside is let go before its seat is destroyed. With the seat gone, nothing new
        // can be put in during the "boom".
        point->Release({});
        point->object->Destroy();
    }
    Loop().Play(popSound);
    // The burst hangs on the playground, not on the drifter, and so outlasts it.
    Loop().object->Add(burst, object->position);
    figure->flipX = kit::GameUtils::RandomBool();
    co_await figure->Play("boom");
    object->Destroy();
}

void Basket::Settings(SettingList& list) {
    list("point", point)("above", above)("inside", inside)("particles", particles);
}

void Basket::Created() {
    point->onAttached.Subscribe(*this, [this](Draggable& thing) { Swallow(thing); });
}

Task<> Basket::Swallow(Ref<Draggable> thing) {
    // The point itself makes the journey with the thing on it, so its place is noted before the
    // first move and restored for the next thing.
    const Vector rest = point->object->position;
    co_await point->object->MoveTo(above, 0.3f, Ease::InOutQuad);
    particles->Play();
    GameLoop::Of(*this).Play("trashObject");
    thing->object->ScaleTo({0.4f, 0.4f}, 0.2f);
    co_await point->object->MoveTo(inside, 0.2f, Ease::InOutQuad);
    thing->object->Destroy();
    point->object->position = rest;
}

void BubbleStick::Settings(SettingList& list) {
    list("bubble", bubble)("bubbleSpawn", bubbleSpawn);
}

void BubbleStick::Created() {
    MovableAttraction& stick = object->Get<MovableAttraction>();
    stick.onTap.Subscribe(*this, &BubbleStick::Blow);
    stick.onPointerUp.Subscribe(*this, [this] { waved = 0; });
    stick.onDragged.Subscribe(*this, [this](float distance) {
        // With reports of 0.8 the sum is 3.2 at the fourth, which blows a bubble. The surplus is
        // dropped, and letting go starts the count again.
        if ((waved += distance) <= 3) return;
        waved = 0;
        Blow();
    });
}

void BubbleStick::Blow() {
    constexpr std::size_t mostBubbles = 5;
    GameLoop& loop = GameLoop::Of(*this);
    loop.Play("bubbleAppear");
    const Vector from = bubbleSpawn->WorldPosition();
    Drifter& made = loop.object->Add(bubble, from);
    made.object->scale = {};
    made.object->ScaleTo({1.2f, 1.2f}, 0.5f, Ease::OutBounce);
    made.object->MoveTo(common::Clamp(from + Vector{Random(-3, 3), Random(-1, 2.5f)}, SkyOf(loop)), 1);

    // Bubbles that are gone or popping are forgotten first, so that the limit counts live ones and
    // the front is the oldest of them. The sixth makes that one pop; it stays in the list until
    // the next Blow clears it out.
    std::erase_if(blown, [](const Ref<Drifter>& one) { return !one || one->Popped(); });
    blown.push_back(made);
    if (blown.size() > mostBubbles) blown.front()->Pop();
}

void PinWheel::Settings(SettingList& list) {
    list("paper", paper);
}

void PinWheel::Created() {
    MovableAttraction& stick = object->Get<MovableAttraction>();
    // Waving over a distance of 1 adds 60 degrees a second, and a tap adds 120.
    stick.onDragged.Subscribe(*this, [this](float distance) { spinSpeed += 60 * distance; });
    stick.onTap.Subscribe(*this, [this] { spinSpeed = std::min(spinSpeed + 120, 2400.f); });
}

void PinWheel::Update() {
    // The power makes the slowing independent of the frame rate: 55 % of the speed is left after
    // one second and about 30 % after two.
    spinSpeed *= std::pow(0.55f, FrameTime());
    paper->rotation += spinSpeed * FrameTime();
}

void FoodCart::Settings(SettingList& list) {
    list("slots", slots)("foods", foods);
}

void FoodCart::Update() {
    GameLoop& loop = GameLoop::Of(*this);
    // While something is dragged no slot is filled, so the one it came from stays free until it is
    // let go. Slot i takes template i, so the order of both lists must agree.
    for (int i = 0; i < std::ssize(slots) && !loop.dragged; ++i) {
        if (slots[i]->attached) continue;
        foods.Spawn(loop, {}, slots[i], i).PopIn();
        loop.PlayIfSeen(*object, "newObject");
    }
}

}
