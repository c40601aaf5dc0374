/*
 * Brings messaging up through a MessagingPlatform and keeps the outcome in `status`, which both
 * Initialize and GetToken consult. StartUp listens for tokens, then checks the dependencies, and
 * each new status is also sent to analytics. The first token completes `firstToken`, which
 * releases whoever waits in GetToken. Permission is a separate path that neither reads nor changes
 * the status.
 */
#include "app/push/FirebaseService.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/storage/Preferences.h"
#include <random>

using namespace engine;

namespace app {

namespace {

constexpr char tokenPreference[] = "DesktopPushToken";
// Android 13, the first version where an app must ask the user before it may notify.
constexpr int firstLevelThatAsks = 33;

}

Task<Result<>> MessagingPlatform::CheckAndFixDependencies() {
    // The token is made only when none is stored, so the device keeps the same one from run to
    // run.
    if (!Preferences::HasKey(tokenPreference)) {
        std::random_device chance;
        Preferences::SetString(tokenPreference, Format("{0}-{1}-{2}-{3}", chance(), chance(), chance(), chance()));
    }
    // Raised before the result is returned, so a listener must have subscribed before this call.
    TokenReceived.Raise(Preferences::GetString(tokenPreference));
    return Ready(Result<>());
}

// Once the status is settled, a call only logs and hands back the finished task. While a start is
// under way, it returns that same task.
Task<> FirebaseService::Initialize() {
    if (status == FirebaseServiceStatus::Available) Log("FirebaseService.Initialize: already initialized");
    else if (status == FirebaseServiceStatus::NotAvailable) Log("FirebaseService.Initialize: NotAvailable");
    else if (starting.Done()) starting = StartUp();
    return starting;
}

Task<> FirebaseService::StartUp() {
    if (store == StoreType::AppGallery) {
        LogWarning("FirebaseService.Initialize: Shouldn't be initialized for AppGallery");
        co_return SetStatus(FirebaseServiceStatus::NotAvailable, "Not available for AppGallery");
    }
    // Has to come before the dependency check, as the platform may raise the token from within it.
    platform.TokenReceived.Subscribe(*this, [this](const std::string& received) {
        // Stored before the waiters are released, since GetToken reads it right after its wait. A
        // later token simply replaces it.
        token = received;
        firstToken.Complete();
        PushTokenReceived.Raise(received);
    });
    try {
        const Result<> dependencies = co_await platform.CheckAndFixDependencies();
        if (!dependencies) {
            LogWarning("FirebaseService.Initialize: Could not resolve all Firebase dependencies: " + dependencies.Why());
            co_return SetStatus(FirebaseServiceStatus::NotAvailable, "CheckAndFixDependenciesAsync return " + dependencies.Why());
        }
        SetStatus(FirebaseServiceStatus::Available, "");
        Initialized.Raise();
    } catch (const std::exception& error) {
        LogWarning(Format("FirebaseService.Initialize: InitializationException: {0}", error.what()));
        SetStatus(FirebaseServiceStatus::NotAvailable, "Exception on initialize");
    }
}

void FirebaseService::SetStatus(FirebaseServiceStatus newStatus, const std::string& reason) {
    status = newStatus;
    analytics.LogEvent("FirebaseService", {{"Status", NameOf(status)}, {"Reason", reason}});
}

Task<PermissionRequestResult> FirebaseService::RequestPermission() {
    const Result<int> level = platform.SdkLevel();
    if (!level) {
        ReportPermission("VersionCheckFailed");
        LogError("Failed to get Android version: " + level.Why());
    }
    // A level that could not be read counts as 0, so nobody is asked and the answer is Granted.
    // With 32 it is the same; from 33 on MayNotify decides.
    const bool tooOldToAsk = level.Or(0) < firstLevelThatAsks;
    if (tooOldToAsk || platform.MayNotify()) {
        ReportPermission("NotRequired", tooOldToAsk ? "Android version less than 13" : "User has authorized permission");
        co_return PermissionRequestResult::Granted;
    }
    ReportPermission("Request");
    const bool granted = co_await platform.AskToNotify();
    ReportPermission(granted ? "Granted" : "Denied");
    co_return granted ? PermissionRequestResult::Granted : PermissionRequestResult::Denied;
}

void FirebaseService::ReportPermission(const char* action, const char* reason) const {
    common::EventParameters parameters{{"Platform", "Android"}, {"Action", action}};
    if (reason) parameters.emplace_back("Reason", reason);
    analytics.LogEvent("PushPermission", parameters);
}

Task<std::string> FirebaseService::GetToken() {
    // Looked at before the wait, because without the service a first token may never come.
    if (status == FirebaseServiceStatus::NotAvailable) {
        LogWarning("FirebaseService.GetToken: service not supported");
        co_return "";
    }
    co_await firstToken;
    co_return token;
}

}
