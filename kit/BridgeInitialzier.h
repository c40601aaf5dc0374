// The module that shakes hands with the host and keeps the start record.
#pragma once
#include "kit/GameProtocol.h"
#include "kit/IntegrationModules.h"
#include "kit/MockText.h"

namespace kit {

// Where the start record comes from: the host through GameProtocol, or a local text.
class IBridgeInitializerClient {
public:
    virtual ~IBridgeInitializerClient() = default;
    virtual void InitializeBridge(InitializeCallback onComplete) = 0;
};

// The client's answer writes into this object, so it has to live until the answer has come.
class BridgeInitialzier : public IClientInjectable<IBridgeInitializerClient> {
public:
    void InjectClient(std::shared_ptr<IBridgeInitializerClient> client) override;
    void Initialize(Callback onComplete);
    // Does nothing before the record has come.
    void HideHTMLSplashScreen() const;

    // Empty until the client answers Initialize; check it before reading.
    std::optional<InitializeDto> Dto;

private:
    std::shared_ptr<IBridgeInitializerClient> client;
    // With BridgeInitializerClient this is GameProtocol::StartGame, so hiding the splash screen
    // also tells the host that the game has started. It is kept after use, so each further call
    // sends that again.
    Callback hideSplashScreen;
};

class BridgeInitializerClient : public IBridgeInitializerClient {
public:
    void InitializeBridge(InitializeCallback onComplete) override { GameProtocol::Initialize(std::move(onComplete)); }
};

class MockBridgeInitializerClient : public IBridgeInitializerClient {
public:
    explicit MockBridgeInitializerClient(MockText record) : record(std::move(record)) {}
    void InitializeBridge(InitializeCallback onComplete) override;

private:
    MockText record;
};

}
