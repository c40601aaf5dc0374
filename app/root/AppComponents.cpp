/*
 * Registers the component types of the app's rooms, and those of the common code, with the
 * engine's collection, by calling one function for each room and adding the remaining types
 * itself.
 */
#include "app/root/AppComponents.h"
#include "app/accounts/AccountsComponents.h"
#include "app/backend/RequestTracker.h"
#include "app/catalog/CatalogComponents.h"
#include "app/devlog/TelegramLogger.h"
#include "app/hosting/GameHosting.h"
#include "app/onboarding/OnboardingComponents.h"
#include "app/root/StartSceneController.h"
#include "app/root/StartSceneLoadingMonster.h"
#include "app/sound/AudioComponents.h"
#include "app/sound/AudioSessionManager.h"
#include "app/sound/VolumeManager.h"
#include "app/ui/UIComponents.h"
#include "app/webview/WebComponents.h"
#include "common/CommonComponents.h"
#include "engine/scene/Components.h"

namespace app {

void AddAppComponents(engine::Components& components) {
    common::AddCommonComponents(components);
    AddDevLogComponents(components);
    AddAudioComponents(components);
    AddUIComponents(components);
    AddAccountsComponents(components);
    AddOnboardingComponents(components);
    AddWebComponents(components);
    AddHostingComponents(components);
    catalog::AddCatalogComponents(components);
    // These five are added by none of the calls above. A new component must join this list or one
    // of those functions before a scene file can name it.
    components.Add<AudioSessionController, RequestTracker, StartSceneController, StartSceneLoadingMonster, VolumeController>();
}

}
