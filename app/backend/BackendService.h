// The app's one gate to the game back end (see docs/backend.md). While it lives, any command can be sent with SendAsync.
#pragma once
#include "app/backend/BackendPersistentStorage.h"
#include "app/backend/BackendResponseApplier.h"
#include "app/backend/Flows.h"
#include "app/backend/sending/AuthToken.h"
#include "app/backend/sending/IProxy.h"
#include "app/backend/sending/RequestSender.h"
#include "engine/flow/Event.h"

namespace app {

// From the admin settings.
std::string ApiHost(bool isProd);

struct BackendOptions {
    std::string appId = "lintaro";
    std::string host = ApiHost(true);
    // Without the queues each command goes out at once, and nothing is stored, applied or tried again.
    bool useQueueProxy = true;
};

class BackendService : public engine::Owner {
public:
    // Restores the stored queues. Whatever is handed in outlasts the service.
    BackendService(const BackendOptions& options, const SendingServices& services, IResponseApplier& responseApplier,
                   IBackendPersistentStorageImpl& records);
    ~BackendService();

    // Once a frame.
    void Update() { proxy->Update(); }

    // The two come together, in one frame, whenever the account changes.
    void SetAuthToken(AuthToken token);
    // What another user still has in the queues waits there for them.
    void SetPuid(std::int64_t puid);
    AuthToken GetAuthToken() const;

    // Any failure counts as supported.
    engine::Task<> CheckVersionSupported();
    bool IsVersionSupported() const { return isVersionSupported; }
    // When an answer of the server changes the flag.
    engine::Event<bool> VersionSupportedChanged;

    engine::Task<CreateServerUserFlowV2::Answer> FetchServerUserV2(std::string language);
    engine::Task<FetchExperimentsFlow::Answer> FetchExperiments();
    void SendEventInDaily(const common::EventParameters& data) const;
    void SendPromoInteraction(const std::string& promoId) const;

    void AddResponseHandler(IResponseHandler& handler) { proxy->AddResponseHandler(handler); }
    void CancelAllCommands() { proxy->CancelAllCommands(); }
    const ResponseCounts& ResponsesStatistic() const { return proxy->SuccessResponsesStatistic(); }
    const std::string& AppId() const { return appId; }
    static std::string GetPlatform() { return "Android"; }

private:
    void ApplyVersionSupportedChanged(bool isSupported);
    engine::Task<> LookAgain(std::int64_t accountId);

    const std::string appId, clientVersion;
    const SendingServices services;
    IBackendPersistentStorageImpl& records;
    BackendPersistentStorage storage{records};
    BackendResponseApplier applier;
    std::unique_ptr<IProxy> proxy;
    std::int64_t lastUser = 0;
    int savesAnswered = 0;
    bool isVersionSupported = false;
};

}
