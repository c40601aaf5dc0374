#include "games/shared/visit/SceneSwap.h"
#include "common/scene/TouchLock.h"
#include "common/widgets/Iris.h"
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared {

void SceneSwap::Settings(SettingList& list) {
    list("iris", iris);
}

Task<> SceneSwap::Swap(std::string path, std::optional<Vector> centre) {
    while (swapping.Locked()) co_await NextFrame();
    TaskLock::Token lock = swapping.Take();
    co_await Cover(centre);
    lock.reset();
    Replace(path);
    Uncover();
}

Task<> SceneSwap::Cover(std::optional<Vector> centre) {
    return iris ? iris->Close(centre) : Ready();
}

Object& SceneSwap::Replace(std::string_view path) {
    if (scene) scene->Destroy();
    scene = GetScope().AddScene(path);
    common::TouchLock::Of(*this).Settle(); // until an iris that covers it says more
    return *scene;
}

Task<> SceneSwap::Uncover() {
    return iris ? iris->Open() : Ready();
}

}
