#include "games/memory/BackgroundScaler.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"
#include "kit/GameUtils.h"

using namespace engine;
using namespace kit::GameUtils;

namespace memory {

void BackgroundScaler::Settings(SettingList& list) {
    list("mainCamera", mainCamera);
    list("pictures", pictures);
}

void BackgroundScaler::Created() {
    object->Get<SpriteRenderer>().sprite = RandomOf(pictures);
}

void BackgroundScaler::sizeToFit(const Camera& camera) {
    object->scale = SizeToFitRect(object->Get<SpriteRenderer>(), ScreenBoundsUnits(camera));
}

}
