/*
 * Forwards commands to the proxy given to Initialize, through one instance made at first use.
 * Without a proxy, Send fails the command and the other calls do nothing. Only the proxy's address
 * is kept; its owner must keep it alive.
 */
#include "app/backend/sending/MainSender.h"

namespace app {

MainSender& MainSender::Instance() {
    static MainSender instance;
    return instance;
}

void MainSender::Initialize(std::string apiHost, IProxy& newProxy) {
    ApiHost = std::move(apiHost);
    proxy = &newProxy;
}

void MainSender::Send(const SharedCommand& command) const {
    if (proxy) proxy->Send(command);
    else command->RaiseNetworkError("there is no back-end service");
}

void MainSender::Abort(const IWebCommand& command) const {
    if (proxy) proxy->Abort(command);
}

void MainSender::CancelAllCommands() const {
    if (proxy) proxy->CancelAllCommands();
}

void MainSender::ForgetAllCommands() const {
    if (proxy) proxy->ForgetAllCommands();
}

}
