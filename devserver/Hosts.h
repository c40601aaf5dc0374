// All that the app talks to, behind one port: the back end, the push service, and the content hosts of devserver/hosts/.
#pragma once
#include "devserver/PretendBackEnd.h"

namespace devserver {

std::filesystem::path HostsFolder();
// The server stands on that folder. The back end must outlast it.
void ServeAllHosts(DevServer& server, PretendBackEnd& backEnd);

}
