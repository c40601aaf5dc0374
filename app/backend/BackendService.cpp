/*
 * Builds the way that commands take to the server and reacts to what comes back. The constructor
 * picks a proxy, gives it to the shared MainSender and then starts it; the destructor undoes this
 * before the members go. With the queue proxy, answers return through the applier, which updates
 * the version flag and starts a delayed second look after a save. A change of account reaches the
 * storage and the sender together.
 */
#include "app/backend/BackendService.h"
#include "app/backend/Commands.h"
#include "app/backend/IBackendPersistentStorageImpl.h"
#include "app/backend/ProgressCopies.h"
#include "app/backend/StepOutcome.h"
#include "app/backend/sending/DefaultProxy.h"
#include "app/backend/sending/QueueProxy.h"
#include "common/settings/AdminData.h"
#include "engine/flow/Clock.h"

using namespace engine;

namespace app {

std::string ApiHost(bool isProd) {
    const common::ConnectionsData& hosts = common::AdminData::Instance().connectionsData;
    return isProd ? hosts.ApiHost : hosts.TestApiHost;
}

BackendService::BackendService(const BackendOptions& options, const SendingServices& services, IResponseApplier& responseApplier,
                               IBackendPersistentStorageImpl& records)
    : appId(options.appId), clientVersion(common::ApplicationUtils::Version()), services(services), records(records),
      applier(
          responseApplier, [this](bool isSupported) { ApplyVersionSupportedChanged(isSupported); },
          [this](const ComSaveGameData& save) {
              // A save sent by the second look must not ask for another one, or the looks would
              // follow each other without end.
              if (!save.IsSecondLook) LookAgain(save.UserId);
          }) {
    if (options.useQueueProxy) proxy = std::make_unique<QueueProxy>(services, storage, applier);
    else proxy = std::make_unique<DefaultProxy>(services);
    // The sender gets its host and proxy before the start, so whatever the proxy sets going finds
    // both in place.
    MainSender::Instance().Initialize(options.host, *proxy);
    proxy->Start();
}

BackendService::~BackendService() {
    // MainSender is shared and was given a reference to our proxy, so it is reset while the proxy
    // still exists. The members are destroyed only after this body.
    MainSender::Instance().Reset();
    EndAll();
}

void BackendService::SetAuthToken(AuthToken token) {
    MainSender::Instance().SetAuthToken(std::move(token));
}

AuthToken BackendService::GetAuthToken() const {
    return MainSender::Instance().GetAuthToken();
}

// The new id is in place before the old commands are cancelled. Going from 7 to 8 or from 7 to -1
// cancels; from 0 or -1 to 7, or from 7 to 7 again, does not, so a command sent before anyone
// signed in survives the sign-in.
void BackendService::SetPuid(std::int64_t puid) {
    storage.SetPuid(puid);
    MainSender::Instance().Puid = puid;
    // Answers to the user before would be taken for this one's, or sign them in again.
    if (const std::int64_t before = std::exchange(lastUser, puid); before > 0 && before != puid) proxy->CancelAllCommands();
}

Task<> BackendService::CheckVersionSupported() {
    const auto checked = co_await SendAndWait(std::make_shared<ComCheckVersionSupported>(appId, clientVersion));
    // Sets the flag without raising the event, which belongs to answers that come through the
    // applier.
    isVersionSupported = !checked.value || checked.value->Available;
}

void BackendService::ApplyVersionSupportedChanged(bool isSupported) {
    // The flag starts as false, so the answers true, true, false raise two events: true, then
    // false.
    if (std::exchange(isVersionSupported, isSupported) != isSupported) VersionSupportedChanged.Raise(isSupported);
}

// Another device may have read the server's copy before our save arrived, and then replaced it. Besides, only a copy that we have
// seen on the server counts as one that other devices go on from.
Task<> BackendService::LookAgain(std::int64_t accountId) {
    // The number is this call's ticket. If three saves are answered within two seconds they hold
    // 1, 2 and 3, and after the wait only the third still matches the counter.
    const int save = ++savesAnswered;
    co_await RealSeconds(2);
    if (save == savesAnswered) ProgressCopies::SendWhatWaits(accountId, true); // once after many
}

Task<CreateServerUserFlowV2::Answer> BackendService::FetchServerUserV2(std::string language) {
    return CreateServerUserFlowV2::Start(*this, std::move(language));
}

Task<FetchExperimentsFlow::Answer> BackendService::FetchExperiments() {
    return FetchExperimentsFlow::Start(*this, clientVersion, GetPlatform());
}

void BackendService::SendEventInDaily(const common::EventParameters& data) const {
    if (data.empty()) return services.logger.Error("[BackendService.SendEventInDaily] raw data is empty");
    services.analytics.LogEvent("SendEventInDaily", data);
    // The data travels as a text inside the command, so a day of 3 is stored as an escaped string
    // and not as a nested object.
    std::make_shared<ComSendDailyEvent>(appId, Json(data).Compact())->SendAsync();
}

void BackendService::SendPromoInteraction(const std::string& promoId) const {
    if (promoId.empty()) return services.logger.Error("[BackendService.SendPromoInteraction] promoId is null or empty string");
    std::make_shared<ComSendPromoInteraction>(promoId)->SendAsync();
}

}
