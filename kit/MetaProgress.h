// The gifts of the meta-game, for the games that show them. The host applies each change; the next Load shows it.
#pragma once
#include "kit/GameProtocol.h"
#include "kit/IntegrationModules.h"

namespace kit {

using MetaInfoCallback = std::function<void(const MetaInfo&)>;

class IMetaProgressClient {
public:
    virtual ~IMetaProgressClient() = default;
    virtual void Load(MetaInfoCallback onComplete) = 0;
    virtual void TakeGift() = 0;
    virtual void UnlockNextGift() = 0;
    virtual void ResetAvailableGift() = 0;
};

// Passes gift requests to whichever client was injected. InjectClient must come first, since the
// calls use the client without a check; Link does this when it adds the module.
class MetaProgress : public IClientInjectable<IMetaProgressClient> {
public:
    void InjectClient(std::shared_ptr<IMetaProgressClient> client) override;
    void Load(MetaInfoCallback onComplete);
    void TakeGift() { client->TakeGift(); }
    void UnlockNextGift() { client->UnlockNextGift(); }
    void ResetAvailableGift() { client->ResetAvailableGift(); }

    // The last loaded answer, and default values before the first. Taking or unlocking a gift
    // leaves it as it was until Load completes again.
    MetaInfo Data;

private:
    std::shared_ptr<IMetaProgressClient> client;
};

class MetaProgressClient : public IMetaProgressClient {
public:
    void Load(MetaInfoCallback onComplete) override;
    void TakeGift() override { GameProtocol::TakeGift(); }
    void UnlockNextGift() override { GameProtocol::UnlockNextGift(); }
    void ResetAvailableGift() override { GameProtocol::ResetAvailableGift(); }

private:
    // A member and not a local, because the answer may come after Load has returned and the
    // handler must reach it to end it.
    engine::Subscription answer;
};

}
