/*
 * A new host becomes the current one and its destructor restores the one before, so hosts must be
 * destroyed in reverse order of creation.
 */
#include "app/webview/PageHost.h"
#include "app/network/ConnectionStatusManager.h"

namespace app {

static const PageHost* current = nullptr;

const PageHost& PageHost::Current() {
    if (!current) static const PageHost empty; // which becomes the current one
    return *current;
}

PageHost::PageHost() : before(std::exchange(current, this)) {}

PageHost::~PageHost() {
    current = before;
}

bool PageHost::IsOffline() const {
    return connection && connection->Status() == GameConnectionStatus::Offline;
}

}
