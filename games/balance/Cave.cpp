#include "games/balance/Cave.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"

using namespace engine;
using shared::Friend;

namespace balance {

void Cave::Settings(SettingList& list) {
    list("level", levelTemplate)("friend", friendTemplate)("camera", camera)("hero", hero)("path", path)("birds", birds)(
        "top", top)("bottom", bottom);
    list("levelDistance", levelDistance)("switchLevelDelay", switchLevelDelay)("levelScrollTime", levelScrollTime);
    list("goingToStartDelay", goingToStartDelay)("lastView", lastView);
}

void Cave::Started() {
    birds->Play();
}

void Cave::LateUpdate() {
    top->position.y = camera->size;
    bottom->position.y = -camera->size;
}

Level& Cave::AddLevel(const LevelInfo& info) {
    previous = level;
    level = object->Add(levelTemplate, Vector{previous ? previous->object->position.x + levelDistance : 0, 0});
    level->Prepare(info);
    level->AllPlatformsBalanced.Subscribe(*this, [this] { hero->Rejoice(); });
    friends.push_back(object->Add(friendTemplate));
    friends.back()->object->position += level->object->position;
    return *level;
}

Task<> Cave::GoOn() {
    if (previous) {
        co_await goingToStart;
        const Tween scroll =
            camera->object->MoveTo(level->object->position, levelScrollTime, Ease::InOutQuart).After(switchLevelDelay);
        co_await AllOf(*this, PassBy(friends[friends.size() - 2]), scroll);
        previous->object->Destroy();
        if (friends.size() > 2) {
            friends.front()->object->Destroy();
            friends.erase(friends.begin());
        }
        path->Shift({levelDistance, 0});
        birds->SetBoundOffset(levelDistance);
    }
    path->hero = hero;
    goingToStart = path->GoToStart();
    co_await Seconds(goingToStartDelay);
}

Task<> Cave::GoToFinish() {
    co_await goingToStart;
    const Vector both = level->object->position + Vector{lastView, 0};
    const Tween glide = camera->object->MoveTo(both, levelScrollTime, Ease::InOutSine).After(switchLevelDelay / 2);
    co_await AllOf(*this, Meet(friends.back(), 1.6f), glide);
    hero->Rejoice();
    co_await Seconds(1.2);
}

// The friend leaps back over him as he goes on.
Task<> Cave::PassBy(Ref<Friend> whoWaits) {
    const Vector edge = whoWaits->object->position;
    co_await Meet(whoWaits, 1.15f);
    whoWaits->object->JumpTo(edge, 2.2f, 0.6f);
    co_await path->GoToFinish();
}

// The friend makes so much room for him, and thanks him.
Task<> Cave::Meet(Ref<Friend> whoWaits, float room) {
    co_await path->GoToGap();
    Object& waiting = *whoWaits->object;
    waiting.JumpTo(waiting.position + Vector{room, 0}, 0.5f, 0.4f);
    whoWaits->Thank();
    co_await path->LeapOver();
}

}
