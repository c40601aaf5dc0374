/*
 * Starts the linked modules one after the other, each step handing the next one on as its
 * callback, and passes calls on to the bridge. A module that is not linked is skipped, so the
 * chain reaches Finish with any selection.
 */
#include "kit/IntegrationFramework.h"
#include "common/log/Logger.h"
#include "kit/GameProgress.h"
#include "kit/MetaProgress.h"
#include "kit/WebDownloader.h"

namespace kit {

void CommonInitializationStrategy::Initialize(Callback onComplete) {
    // The steps capture `this`, and the callback waits in a member until Finish: the strategy must
    // outlive the whole chain.
    common::Logger::Log("[integration][strategy] initialize");
    onInitializationComplete = std::move(onComplete);
    auto* bridge = modules.TryGet<BridgeInitialzier>();
    if (!bridge) return LoadProgress();
    common::Logger::Log("[integration][strategy] bridgeInitializer.Initialize");
    bridge->Initialize([this] { LoadProgress(); });
}

void CommonInitializationStrategy::LoadProgress() {
    if (auto* progress = modules.TryGet<IGameProgress>()) progress->Load([this] { LoadMetaProgress(); });
    else LoadMetaProgress();
}

void CommonInitializationStrategy::LoadMetaProgress() {
    if (auto* meta = modules.TryGet<MetaProgress>()) meta->Load([this](const MetaInfo&) { Finish(); });
    else Finish();
}

void CommonInitializationStrategy::Finish() {
    if (auto* downloader = modules.TryGet<IWebDownloader>()) {
        const auto* bridge = modules.TryGet<BridgeInitialzier>();
        // The URL roots come from the start record, which the bridge holds; a downloader linked
        // without a bridge ends the start here, before the completion callback.
        if (!bridge)
            throw common::Exception("Failed to initialize " + engine::FullNameOf(typeid(*downloader)) +
                                    ": bridge initializer is required");
        // Dto is read unchecked: Finish runs after the bridge has reported back. A record without
        // remoteConfig gives an empty map.
        downloader->Configure(bridge->Dto->remoteConfig.value_or(InitializeDto::RemoteConfig{}).protocols);
    }
    if (onInitializationComplete) onInitializationComplete();
}

// `linked` is moved from first, so the default strategy copies the member `modules`, which is
// declared before it.
IntegrationFramework::IntegrationFramework(IntegrationModules linked, std::shared_ptr<IRuntimeContext> ownContext,
                                           std::shared_ptr<IInitializationStrategy> ownStrategy)
    : modules(std::move(linked)), context(ownContext ? ownContext : std::make_shared<RuntimeContext>()),
      strategy(ownStrategy ? ownStrategy : std::make_shared<CommonInitializationStrategy>(modules)) {
    if (modules.Count() == 0) throw common::ArgumentNullException("modules");
}

void IntegrationFramework::HideHTMLSplashScreen() const {
    if (const auto* bridge = modules.TryGet<BridgeInitialzier>()) bridge->HideHTMLSplashScreen();
}

void IntegrationFramework::HideHTMLBackButton() const {
    if (context->IsCindralBridgeAvailable()) GameProtocol::HideHTMLBackButton();
}

const InitializeDto* IntegrationFramework::GetDto() const {
    // GetModule throws if no bridge is linked, whereas HideHTMLSplashScreen then does nothing;
    // null means that the record has not come.
    const auto& dto = GetModule<BridgeInitialzier>().Dto;
    return dto ? &*dto : nullptr;
}

}
