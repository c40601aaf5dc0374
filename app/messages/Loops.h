// The app's two loops, for what pages ask of them. A page may ask at any time, so each throws while its loop does not exist.
#pragma once
#include "app/config/RemoteConfig.h"
#include "app/loop/AppUpdater.h"
#include "app/loop/session/GameIterator.h"

namespace app::Loops {

const Msgs& App();
const mvu::Msgs& Session();
// These two never throw: without the loop, or before it has a configuration, they are empty.
IGlobalModel& Global();
SharedRemoteConfig Config();

}
