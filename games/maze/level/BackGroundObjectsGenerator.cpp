/*
 * Sends an animal across the view after every delay, for as long as the timer's task runs. Each
 * one starts on a circle around the camera's middle, grows, swims to the opposite point, shrinks
 * and is destroyed.
 */
#include "games/maze/level/BackGroundObjectsGenerator.h"
#include "engine/base/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace maze {

void BackGroundObjectsGenerator::Settings(SettingList& list) {
    list("prototype", prototype)("animations", animations)("spawnDelay", spawnDelay)("radius", radius);
}

void BackGroundObjectsGenerator::StartTimer() {
    timer.Stop();
    timer = Spawn();
}

Task<> BackGroundObjectsGenerator::Spawn() {
    while (true) {
        co_await Seconds(spawnDelay);
        const Vector middle = Camera::Main()->object->position, out = Vector::Towards(float(RandomInteger(0, 36) * 10)) * radius;
        // Not awaited, so the next delay runs while this animal still swims. With middle (3, 0)
        // and out (10, 0) it goes from (13, 0) to (-7, 0).
        Cross(object->Add(prototype, middle + out), middle - out);
    }
}

Task<> BackGroundObjectsGenerator::Cross(Ref<Figure> fish, Vector target) {
    const Ref<Object> body = fish->object;
    const Vector way = target - body->position;
    fish->Loop(Random(animations));
    body->rotation = way.Angle();
    body->scale = {};
    co_await body->ScaleTo({1, way.x < 0 ? -1.f : 1.f}, 0.3f); // never belly up
    co_await body->MoveTo(target, float(RandomInteger(10, 15)), Ease::Linear);
    co_await body->ScaleTo({}, 0.5f);
    body->Destroy();
}

}
