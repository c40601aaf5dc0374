// The app's loading scene, with nothing to load.
#include "app/loading/LoadingSceneController.h"
#include "app/ui/controls/Faders.h"
#include "engine/scene/Components.h"

namespace gallery {

class EndlessLoading : public engine::Component {
public:
    // The controller is looked up on this same object, so the scene must put both there; nothing
    // in this class ends the mini-game again.
    void Started() override { object->Get<app::LoadingSceneController>().StartMiniGame(); }
};

void AddLoadingExhibit(engine::Components& components) {
    app::AddLoadingComponents(components);
    components.Add<app::ImagesFader, EndlessLoading>();
}

}
