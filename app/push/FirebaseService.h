// Starts the messaging service once, asks for the permission to notify, and hands out the device's push token. Main thread only.
#pragma once
#include "app/records/AppSettings.h"
#include "common/services/IAnalyticsDelegate.h"
#include "engine/flow/Event.h"
#include "engine/flow/Task.h"

namespace app {

NAMED_ENUM(FirebaseServiceStatus, NotInitialized, Available, NotAvailable);
NAMED_ENUM(PermissionRequestResult, Granted, Denied);

// What the device offers. This is a desktop's: it needs no permission, and makes itself a token once.
class MessagingPlatform {
public:
    virtual ~MessagingPlatform() = default;

    engine::Event<const std::string&> TokenReceived;
    // The failure names the state that they are in.
    virtual engine::Task<engine::Result<>> CheckAndFixDependencies();
    virtual engine::Result<int> SdkLevel() const { return 0; }
    virtual bool MayNotify() const { return true; }
    virtual engine::Task<bool> AskToNotify() { return engine::Ready(true); }
};

class FirebaseService : public engine::Owner {
public:
    FirebaseService(MessagingPlatform& platform, common::IAnalyticsDelegate& analytics, StoreType store = AppUtils::Store)
        : platform(platform), analytics(analytics), store(store) {}

    engine::Event<> Initialized;
    engine::Event<const std::string&> PushTokenReceived;
    FirebaseServiceStatus Status() const { return status; }

    // It never fails; the status tells. Later calls share the first one's work.
    engine::Task<> Initialize();
    engine::Task<PermissionRequestResult> RequestPermission();
    // Waits for the first token without a limit. Empty if the service is not available.
    engine::Task<std::string> GetToken();

private:
    engine::Task<> StartUp();
    void SetStatus(FirebaseServiceStatus newStatus, const std::string& reason);
    void ReportPermission(const char* action, const char* reason = nullptr) const;

    MessagingPlatform& platform;
    common::IAnalyticsDelegate& analytics;
    const StoreType store;
    FirebaseServiceStatus status = FirebaseServiceStatus::NotInitialized;
    engine::Task<> starting;
    engine::Completion<> firstToken;
    std::string token;
};

}
