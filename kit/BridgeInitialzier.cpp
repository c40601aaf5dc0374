/*
 * Runs the handshake through an injected client and keeps what it brings: the start record and the
 * callback that finishes loading. InjectClient comes before Initialize, which uses client
 * unchecked.
 */
#include "kit/BridgeInitialzier.h"
#include "common/log/Logger.h"
#include "engine/base/Log.h"
#include "kit/LocalJsonLoader.h"

namespace kit {

void BridgeInitialzier::InjectClient(std::shared_ptr<IBridgeInitializerClient> given) {
    client = given ? given : std::make_shared<BridgeInitializerClient>();
}

void BridgeInitialzier::Initialize(Callback onComplete) {
    client->InitializeBridge([this, onComplete](const InitializeDto& dto, Callback finish) {
        // Record and splash callback are stored before onComplete runs, so that the game can
        // already use both in it.
        Dto = dto;
        common::Logger::SetSilent(!dto.dev);
        hideSplashScreen = std::move(finish);
        if (onComplete) onComplete();
    });
}

void BridgeInitialzier::HideHTMLSplashScreen() const {
    if (hideSplashScreen) hideSplashScreen();
}

void MockBridgeInitializerClient::InitializeBridge(InitializeCallback onComplete) {
    const auto dto = LocalJsonLoader::LoadFromAsset<InitializeDto>(record.Get("InitializeDDto"));
    // Answers before InitializeBridge returns, unlike a host, which may take its time.
    if (onComplete) onComplete(dto, [] { engine::LogWarning("Hide loader callback is not supported"); });
}

}
