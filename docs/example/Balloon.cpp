/*
 * Bobs a balloon's skin for ever; a tap swells it, destroys the object and tells the listeners.
 */
#include "docs/example/Balloon.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace example {

void Balloon::Settings(SettingList& list) {
    list("skin", skin);
    list("swellTime", swellTime);
}

void Balloon::Started() {
    skin->MoveTo({0, 0.3f}, 1, Ease::InOutSine).PingPong().Times(forEver);
}

Task<> Balloon::Pop() {
    SetEnabled(false); // it takes no second tap
    co_await skin->ScaleTo({1.5f, 1.5f}, swellTime, Ease::InBack);
    object->Destroy();
    // Listeners hear of it only after Destroy() was called.
    popped.Raise();
}

}
