// Sends each command at once, with or without token and connection, and never a second time.
#pragma once
#include "app/backend/sending/ProxyBase.h"

namespace app {

// Keeps no queue, so each exchange ends in the command's callbacks: Send hands the command to the
// inherited sender, which reports back through the private hooks. A command of a guest or of a
// user who is not signed in fails before that.
class DefaultProxy : public ProxyBase {
public:
    using ProxyBase::ProxyBase;

    void Send(const SharedCommand& command) override {
        if (command->IsOfAnAbsentUser()) command->RaiseNetworkError("its user is not signed in");
        else sender.SendCommand(command);
    }
    void Update() override {}
    void CancelAllCommands() override {}
    void ForgetAllCommands() override {}

private:
    void OnSuccess(IWebCommand& command) override {
        UpdateSuccessResponsesStatistic(command);
        command.RaiseSuccess();
    }
    void OnHttpError(IWebCommand& command) override { command.RaiseError(); }
    // The wait is ignored, since nothing here tries again.
    void OnPutOff(IWebCommand& command, double) override { command.RaiseNetworkError(); }
    void OnNetworkError(IWebCommand& command) override { command.RaiseNetworkError(); }
};

}
