#include "games/shared/Shared.h"
#include "engine/scene/Components.h"
#include "games/shared/tuning/TuningPanel.h"
#include "games/shared/view/CameraFit.h"
#include "games/shared/view/CoverView.h"

namespace shared {

std::vector<std::string> Folders(const std::string& game) {
    return {"games/" + game + "/resources", "games/shared/resources"};
}

void AddSharedComponents(engine::Components& components) {
    components.Add<CameraFit, CoverView>();
    components.Add<TuningPanel>();
}

}
