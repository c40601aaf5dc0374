#include "devserver/Hosts.h"
#include "engine/storage/Folders.h"

namespace devserver {

std::filesystem::path HostsFolder() {
    return engine::PackagedRoot() / "devserver/hosts";
}

void ServeAllHosts(DevServer& server, PretendBackEnd& backEnd) {
    // What tools/package has published, beside the folder of the programs.
    server.AlsoServe(std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "published");
    backEnd.ServeOn(server);
}

}
