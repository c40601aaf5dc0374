/*
 * Adds the five component types of the sound service to the given registry in one call; a new type
 * that scenes should name has to join this list.
 */
#include "app/sound/AudioComponents.h"
#include "app/sound/AudioContentManager.h"
#include "app/sound/AudioSystem.h"
#include "app/sound/bundles/BundleLoaderController.h"
#include "app/sound/views/AudioSettingsView.h"
#include "app/sound/views/AudioView.h"
#include "engine/scene/Components.h"

namespace app {

void AddAudioComponents(engine::Components& components) {
    components.Add<AudioSystem, AudioContentManager, BundleLoaderController, AudioSettingsView, AudioView>();
}

}
