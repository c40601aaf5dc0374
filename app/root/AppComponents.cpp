#include "app/root/AppComponents.h"
#include "app/backend/RequestTracker.h"
#include "app/sound/AudioSessionManager.h"
#include "app/sound/VolumeManager.h"
#include "common/CommonComponents.h"
#include "engine/scene/Components.h"

namespace app {

void AddAppComponents(engine::Components& components) {
    common::AddCommonComponents(components);
    components.Add<AudioSessionController, RequestTracker, VolumeController>();
}

}
