// A devserver in this process, at which the app's settings point for as long as it lives.
#pragma once
#include "common/settings/AdminData.h"
#include "devserver/Hosts.h"

namespace app {

class LocalHosts {
public:
    explicit LocalHosts(int port = 0) : server(devserver::HostsFolder(), port) {
        devserver::ServeAllHosts(server, backEnd);
        const std::string url = server.Url();
        common::AdminData::Instance().connectionsData = {url, url, url, url, url};
    }
    ~LocalHosts() { common::AdminData::Instance().connectionsData = before; }

    devserver::PretendBackEnd backEnd;
    devserver::DevServer server;

private:
    const common::ConnectionsData before = common::AdminData::Instance().connectionsData;
};

}
