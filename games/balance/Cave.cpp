#include "games/balance/Cave.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace balance {

void Cave::Settings(SettingList& list) {
    list("level", levelTemplate)("camera", camera)("hero", hero)("path", path)("birds", birds)("top", top)("bottom", bottom);
    list("levelDistance", levelDistance)("switchLevelDelay", switchLevelDelay)("levelScrollTime", levelScrollTime);
    list("goingToStartDelay", goingToStartDelay);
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
    return *level;
}

Task<> Cave::GoOn() {
    if (previous) {
        co_await goingToStart;
        const Tween scroll =
            camera->object->MoveTo(level->object->position, levelScrollTime, Ease::InOutQuart).After(switchLevelDelay);
        co_await AllOf(*this, path->GoToFinish(), scroll);
        previous->object->Destroy();
        path->Shift({levelDistance, 0});
        birds->SetBoundOffset(levelDistance);
    }
    path->hero = hero;
    goingToStart = path->GoToStart();
    co_await Seconds(goingToStartDelay);
}

Task<> Cave::GoToFinish() {
    co_await goingToStart;
    co_await path->GoToFinish();
}

}
