#include "common/scene/Aspects.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"

namespace common {

void RectData::Settings(engine::SettingList& list) {
    list("Aspect", Aspect);
    list("Position", Position);
    list("Size", Size);
}

float CurrentAspect() {
    const engine::Vector size = engine::Engine::Current().screenSize;
    return size.x / size.y;
}

Aspects AspectClassOf(float aspect) {
    if (aspect >= 2) return Aspects::Landscape_22_10;
    return aspect > 1.5f ? Aspects::Landscape_16_9 : Aspects::Landscape_4_3;
}

}
