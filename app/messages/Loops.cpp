/*
 * Looks the loops up through their Instance pointers on each call, so the answers follow their
 * start and end.
 */
#include "app/messages/Loops.h"
#include "app/messages/Needed.h"

namespace app::Loops {

const Msgs& App() {
    return Needed(AppUpdater::Instance).msgs;
}

const mvu::Msgs& Session() {
    return Needed(GameIterator::Instance).msgs;
}

IGlobalModel& Global() {
    static IGlobalModel empty;
    return AppUpdater::Instance ? AppUpdater::Instance->GlobalModel() : empty;
}

SharedRemoteConfig Config() {
    // The empty one is new on each call and belongs to the caller alone.
    return Global().RemoteConfig ? Global().RemoteConfig : std::make_shared<RemoteConfig>(RemoteConfig::CreateEmpty());
}

}
