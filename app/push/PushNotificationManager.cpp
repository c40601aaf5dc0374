/*
 * Connects the push service to the account in the global model. Init has to get a push token
 * before it tries to subscribe, and the later calls pass on the account's id and token.
 */
#include "app/push/PushNotificationManager.h"
#include "app/network/WebProxyProvider.h"
#include "app/records/AppIdentity.h"
#include "common/settings/AdminData.h"
#include "engine/base/Strings.h"

using namespace engine;
using common::AdminData;

namespace app {

PushNotificationManager::PushNotificationManager(FirebaseService& messaging, IGlobalModel& global,
                                                 common::IAnalyticsDelegate& analytics)
    : global(global), sender(AdminData::Instance().connectionsData.PushHost, WebProxyProvider(!AdminData::IS_DEV).GetWebProxy()),
      service(messaging, AppIdentity::Instance().ApplicationId, PELNOR_SERVICE, sender, analytics) {}

Task<> PushNotificationManager::Init(PushDeviceIds ids) {
    // The account is read only after the wait, so a sign-in during it is included.
    if (co_await service.Initialize(std::move(ids))) TrySubscribe();
}

void PushNotificationManager::TrySubscribe() {
    const AMCurrentVentrel& account = global.CurrentVentrel;
    if (account.Exists && !IsNullOrEmpty(account.Token))
        service.TrySubscribeToPushNotification(ToText(account.Uid), *account.Token);
}

// Uses the account passed in, not the current one, so it still works for an account that has been
// replaced in the model.
void PushNotificationManager::Unsubscribe(const AMCurrentVentrel& account) {
    if (account.Exists && !IsNullOrEmpty(account.Token))
        service.UnsubscribeFromPushNotifications(ToText(account.Uid), *account.Token);
}

}
