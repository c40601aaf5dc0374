// Secrets, logs, crash reports, and what the app learns of the device.
#include "app/crash/CrashLog.h"
#include "app/crash/CrashlyticsEventsHandler.h"
#include "app/crash/CrashlyticsHelper.h"
#include "app/device/AppDetectorWrapper.h"
#include "app/records/AppIdentity.h"
#include "app/root/steps/Steps.h"
#include "common/log/DebugMask.h"
#include "common/runtime/ApplicationMemoryUsageManager.h"
#include "common/settings/AdminData.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

// Each way out sends one message. On a failure the reason goes to the log, since the message
// carries none, and from the SecretsInitializeFailed state TryAgain in Restart.cpp issues
// initializeSecrets alone instead of a whole restart.
void InitializeSecrets(AppManager& app) {
    const Result<> read = app.services->secrets.Init(app.GetScope().resources, AdminData::IS_DEV);
    if (read) return app.msgs().secretsInitialized();
    Log(LogLevel::Fault, "The app cannot start without its secrets: " + read.Why());
    app.msgs().secretsInitializeFailed();
}

void InitializeCrashlytics(AppManager&) {
    // On AppGallery no reporter is set here. On the other stores CrashLog is put behind the
    // wrapper before the helper is pointed at the wrapper's SetCustomKey.
    if (AppUtils::Store != StoreType::AppGallery) CrashlyticsWrapper::SetReporter(std::make_shared<CrashLog>());
    CrashlyticsHelper::SetReporter(CrashlyticsWrapper::SetCustomKey);
    CrashlyticsEventsHandler::Init();
}

// Polls once a frame and goes on at whatever status follows NotInitialized. No message answers
// this command, so the loop does not learn from here when the id was set.
Task<> SetCrashlyticsUserId(AppManager& app, Cmd::SetCrashlyticsUserId command) {
    while (app.services->firebase.Status() == FirebaseServiceStatus::NotInitialized) co_await NextFrame();
    CrashlyticsWrapper::SetUserId(command.userId);
}

void CheckAnotherApps(AppManager& app) {
    const AppIdentity& identity = AppIdentity::Instance();
    const AppDetectorWrapper detector(
        [&](const std::string& package) { return std::ranges::count(identity.InstalledApps, package) > 0; });
    // Both events are raised with true or false, so subscribers hear of an absent app as well.
    app.services->events.OlminuInstalled.Raise(detector.IsAppInstalled(identity.OlminuPackage));
    app.services->events.TrevaskInstalled.Raise(detector.IsAppInstalled(identity.TrevaskPackage));
    app.msgs().anotherAppsChecked();
}

// The language is read once, so the event and the message carry the same value even if the option
// changes during the frame between them.
Task<> FetchLanguage(AppManager& app) {
    const Language language = app.services->options.language;
    app.services->events.DeviceLanguageFetched.Raise(language);
    co_await NextFrame();
    app.msgs().languageFetched(language);
}

}

// InitializeAppUtils and InitializeThreadManager need no executor: StartApp and the engine have done their work by then.
void ConnectDevice(AppManager& app) {
    app.On<Cmd::InitializeSecrets>(InitializeSecrets);
    app.On<Cmd::InitializeHardwareAnalytics>([](AppManager&) { ApplicationMemoryUsageManager::Subscribe(); });
    app.On<Cmd::InitializeDebugMask>([](AppManager&) { DebugMask::Init(); });
    app.On<Cmd::InitializeCrashlytics>(InitializeCrashlytics);
    app.On<Cmd::SetCrashlyticsUserId>(SetCrashlyticsUserId);
    app.On<Cmd::CheckAnotherApps>(CheckAnotherApps);
    app.On<Cmd::FetchLanguage>(FetchLanguage);
}

}
