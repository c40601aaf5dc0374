/*
 * Reaches the running app and game through their instances. App and Session throw while theirs is
 * missing; Global and Config fall back to empty values.
 */
#include "app/webview/Loops.h"
#include "common/Exception.h"

namespace app::Loops {

const Msgs& App() {
    if (!AppUpdater::Instance) throw common::InvalidOperationException("the app has not started");
    return AppUpdater::Instance->msgs;
}

const mvu::Msgs& Session() {
    if (!GameIterator::Instance) throw common::InvalidOperationException("no game can be played yet");
    return GameIterator::Instance->msgs;
}

IGlobalModel& Global() {
    // One object for all callers, so the reference stays valid.
    static IGlobalModel empty;
    return AppUpdater::Instance ? AppUpdater::Instance->GlobalModel() : empty;
}

SharedRemoteConfig Config() {
    return Global().RemoteConfig ? Global().RemoteConfig : std::make_shared<RemoteConfig>(RemoteConfig::CreateEmpty());
}

}
