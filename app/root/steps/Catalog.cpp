// The catalog and its gifts.
#include "app/root/steps/Steps.h"

using namespace engine;

namespace app {

bool Services::IsMetaGameOnMap() const {
    return false; // NEUTRAL (catalog)
}

void ConnectCatalog(AppManager&) {
    // NEUTRAL (catalog): InitializeMeta
}

}
