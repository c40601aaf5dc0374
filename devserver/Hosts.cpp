#include "devserver/Hosts.h"
#include "engine/storage/Folders.h"

namespace devserver {

std::filesystem::path HostsFolder() {
    return engine::PackagedRoot() / "devserver/hosts";
}

void ServeAllHosts(DevServer& server, PretendBackEnd& backEnd) {
    backEnd.ServeOn(server);
}

}
