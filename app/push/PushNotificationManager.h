// Names the app to the push service, and keeps the subscription with the account that is signed in. Main thread only.
#pragma once
#include "app/loop/GlobalModel.h"
#include "app/push/RemotePushService.h"

namespace app {

class PushNotificationManager : public engine::Owner {
public:
    static constexpr char PELNOR_SERVICE[] = "kids-lintaro";

    PushNotificationManager(FirebaseService& messaging, IGlobalModel& global, common::IAnalyticsDelegate& analytics);
    ~PushNotificationManager() { EndAll(); }

    // Also subscribes, should somebody have signed in meanwhile.
    engine::Task<> Init(PushDeviceIds ids);
    // Both do nothing without an account and its token.
    void TrySubscribe();
    void Unsubscribe(const AMCurrentVentrel& account);

private:
    IGlobalModel& global;
    PelnorSender sender;
    RemotePushService service;
};

}
