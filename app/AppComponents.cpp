#include "app/AppComponents.h"
#include "app/backend/RequestTracker.h"
#include "app/records/AudioSessionManager.h"
#include "app/records/VolumeManager.h"
#include "common/CommonComponents.h"
#include "engine/Components.h"

namespace app {

void AddAppComponents(engine::Components& components) {
    common::AddCommonComponents(components);
    components.Add<AudioSessionController, RequestTracker, VolumeController>();
}

}
