/*
 * Keeps the current host in a static pointer: making a host puts it in front, and destroying it
 * brings back the one before.
 */
#include "app/messages/PageHost.h"
#include "app/backend/PersistedResponses.h"
#include "app/config/ConfigService.h"
#include "app/messages/CindralMessagesBroadcaster.h"
#include "app/messages/Loops.h"
#include "app/messages/Needed.h"
#include "app/network/ConnectionStatusManager.h"

namespace app {

static const PageHost* current = nullptr;

const PageHost& PageHost::Current() {
    // The constructor sets the pointer, so the return below finds it filled.
    if (!current) static const PageHost empty; // which becomes the current one
    return *current;
}

PageHost::PageHost() : before(std::exchange(current, this)) {}

PageHost::~PageHost() {
    // Right only if hosts are destroyed in the reverse order of their making.
    current = before;
}

void PageHost::ForgetExperiments() const {
    PersistedResponses::SaveAbtest("");
    Needed(config).UpdateFromGenerated("Logout");
    Loops::App().setFeatureFlags({});
    // Comes last, as the record is read from the app's state at this moment.
    CindralMessagesBroadcaster::Instance().BroadcastReinitializeMessage();
}

bool PageHost::IsOffline() const {
    return connection && connection->Status() == GameConnectionStatus::Offline;
}

}
