// What the two ends of the protocol share. Neither games nor hosts include this.
#pragma once
#include "kit/CindralBridge.h"
#include "kit/GameProtocol.h"

namespace kit {

struct ProtocolSession {
    // Each is called once, when the host answers.
    struct Pending {
        InitializeCallback Initialized;
        TextCallback ProgressLoaded;
        Callback ProgressSaved;
        std::function<void(bool, const std::string&)> ProgressMigrated;
    };

    static ProtocolSession& Current();
    void Send(std::string_view id, engine::Json::Members fields = {}) const;
    void SendReadyIfBothAre() const;
    void Disconnect();

    Pending pending;
    engine::Ref<IPlatformMessageHandler> platformMessageHandler;
    bool isReady = false, tryToInitialize = false, isInitialized = false;
    bool swallowing = false;
};

}
