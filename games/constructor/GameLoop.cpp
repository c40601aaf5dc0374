#include "games/constructor/GameLoop.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include "games/constructor/ColorMushroom.h"
#include "games/constructor/EndAnimation.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;

namespace constructor {

void GameLoop::Settings(SettingList& list) {
    list("board", board)("mushroom", mushroom)("endAnimation", endAnimation)("hand", hand)("hintDelay", hintDelay);
    list("danceOrigin", danceOrigin)("danceRadius", danceRadius)("danceSpeed", danceSpeed);
    list("maxFliesOnScreen", maxFliesOnScreen)("tutorialPhrases", tutorialPhrases);
}

Task<> GameLoop::Play(ConstuctorConfig picture, int level, ConstructorAnalytics* given) {
    analytics = given;
    levelId = level;
    mushroom->Initialize(picture.ChangingColors);
    board->Build(picture);
    board->partLit.Subscribe(*this, &GameLoop::OnPartLit);
    CreateFlies(picture.FirefliesColors);
    hinting = KeepHinting();
    const auto tutorial = tutorialPhrases.find(std::to_string(level));
    Voice::Of(*this).Say(tutorial != tutorialPhrases.end() ? tutorial->second : "start");
    return complete;
}

void GameLoop::CreateFlies(const std::vector<std::string>& colors) {
    for (const std::string& color : colors) {
        Firefly& fly = board->Hatch(color);
        fly.grabbed.Subscribe(*this, &GameLoop::OnGrab);
        fly.dropped.Subscribe(*this, [this, &fly] { OnDrop(fly); });
        queue.push_back(fly);
    }
    ActivateFlies();
}

void GameLoop::ActivateFlies() {
    for (; int(activeFlies.size()) < maxFliesOnScreen && !queue.empty(); queue.pop_front()) {
        activeFlies.push_back(queue.front());
        queue.front()->FlyHome();
    }
}

void GameLoop::OnGrab() {
    hand->Hide();
    if (!std::exchange(grabbedAny, true)) Reach(200);
}

void GameLoop::OnDrop(Firefly& fly) {
    const Vector at = fly.object->WorldPosition();
    const Ref<FireflySlot> slot = board->FreeSlotAt(at, fly.ColorName());
    if (slot && board->Takes(*slot, fly.ColorName())) {
        std::erase(activeFlies, Ref(fly));
        ActivateFlies();
        board->Place(fly, *slot);
    } else if (slot) {
        ++analytics->Properties.WrongSlot;
        fly.FailColorConnection();
    } else if (const auto color = mushroom->Recolor(fly.ColorName(), at)) fly.ChangeColor(*color, mushroom->ConnectionPosition());
    else if (fly.TouchesScreenEdge()) fly.FlyHome();
    else fly.Wander();
}

void GameLoop::OnPartLit() {
    if (board->LitParts() == 1) Reach(300);
    if (board->UnlitParts() == 1) Reach(400);
    hinting.Stop();
    hand->Hide();
    if (board->UnlitParts() > 0) hinting = KeepHinting();
    else complete.Complete();
}

void GameLoop::Reach(int checkpoint) {
    analytics->Properties.Checkpoint = checkpoint;
    analytics->Achieved(checkpoint, true);
}

Task<> GameLoop::KeepHinting() {
    while (true) {
        co_await Seconds(hintDelay);
        const auto wanders = [](const Ref<Firefly>& fly) { return fly->State() == FlyState::Neutral; };
        if (!activeFlies.empty() && std::ranges::all_of(activeFlies, wanders)) ShowHint(); // not over a child at work
    }
}

void GameLoop::ShowHint() {
    const Firefly& fly = *Random(activeFlies);
    if (const Ref<FireflySlot> slot = board->NearestSlotFor(fly)) hand->Drag(*fly.object, *slot->object);
    else if (mushroom->Active()) hand->Drag({fly.object->WorldPosition(), mushroom->ConnectionPosition()});
}

Task<> GameLoop::Celebrate() {
    Voice::Of(*this).Say(levelId == 0 ? "constr_final_01" : "final");
    endAnimation->Play();
    co_await Seconds(1);
    for (const Ref<FireflyLine>& line : board->Lines()) line->Shine();
    GatherForDance();
    co_await Seconds(12);
}

// Each takes the nearest place on the circle that is still free.
void GameLoop::GatherForDance() {
    const int count = int(board->Flies().size());
    std::vector<Object*> points;
    for (int i = 0; i < count; ++i)
        points.push_back(&danceOrigin->Add("dance point", Vector::Towards(float(i * (360 / count))) * danceRadius));
    for (const Ref<Firefly>& fly : board->Flies()) {
        const auto away = [&](const Object* point) { return Distance(point->WorldPosition(), fly->object->WorldPosition()); };
        const auto nearest = std::ranges::min_element(points, {}, away);
        fly->Dance(*nearest);
        points.erase(nearest);
    }
}

void GameLoop::Stop() {
    EndWaitingTasks();
    board->EndDrags();
    Voice::Of(*this).Stop();
}

}
